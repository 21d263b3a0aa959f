/*
 * Wraps a linked OpenGL program together with what drawing code needs to know about it. Compile
 * builds both stages, links them and only then calls the private constructor, which lists the
 * uniforms and fixes the binding points shared by all programs. GpuMaterial reads the uniform list
 * to sort a material's values, and notes in LastMaterial and LastVersion what it last uploaded.
 * Uniform values live in the program, so that note holds across program switches.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A compiled variant of a shader.</summary>
sealed class GlProgram
{
    const uint CameraBinding = 0;
    const string SceneDepthName = "SceneDepth";
    readonly GL gl;
    readonly uint handle;

    /// <summary>
    /// The handle must be linked already, since locations and block indices don't exist before
    /// that. May leave this program in use, because SetTextureUnit binds it.
    /// </summary>
    GlProgram(GL gl, uint handle)
    {
        this.gl = gl;
        this.handle = handle;
        Uniforms = ReadUniforms();
        var camera = gl.GetUniformBlockIndex(handle, "Camera");
        // The maximum value is OpenGL's invalid index: this variant has no active Camera block.
        if (camera != uint.MaxValue)
            gl.UniformBlockBinding(handle, camera, CameraBinding);
        SetTextureUnit("ShadowMap", ShadowMap.TextureUnit);
        SetTextureUnit("BoneMatrices", BoneBuffer.TextureUnit);
        SetTextureUnit(SceneDepthName, SceneDepth.TextureUnit);
        // A location is negative when the compiler removed the sampler or the shader never
        // declared it, so such variants don't ask for a depth copy.
        ReadsSceneDepth = GetUniformLocation(SceneDepthName) >= 0;
    }

    /// <summary>The active uniforms, excluding members of uniform blocks.</summary>
    public IReadOnlyList<Uniform> Uniforms { get; }

    /// <summary>Needs a copy of the view's depth buffer.</summary>
    public bool ReadsSceneDepth { get; }

    /// <summary>The material whose uniforms were last uploaded; <see cref="LastVersion"/> is their version.</summary>
    public GpuMaterial? LastMaterial { get; set; }

    /// <summary>
    /// A hash made by GpuMaterial.Apply, to be compared only for equality.
    /// </summary>
    public int LastVersion { get; set; }

    /// <summary>Location of the post-processing shaders' Params uniform.</summary>
    public int ParamsLocation { get; set; }

    /// <summary>Compiles and links a variant. On failure, logs the error and returns null.</summary>
    public static GlProgram? Compile(GL gl, ShaderFile source, string[] keywords)
    {
        // Used in error messages only. Keywords A and B on a shader named S give "S (A, B)".
        var title = keywords.Length == 0 ? source.Name : $"{source.Name} ({string.Join(", ", keywords)})";
        // Both stages are compiled before either is checked, so errors in both are logged at once.
        var vertex = CompileStage(gl, ShaderType.VertexShader, source.GetVertexSource(keywords), title);
        var fragment = CompileStage(gl, ShaderType.FragmentShader, source.GetFragmentSource(keywords), title);
        if (vertex == 0 || fragment == 0)
            return null;
        var program = gl.CreateProgram();
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        gl.LinkProgram(program);
        // The stages are still attached, so OpenGL only marks them and frees them along with the
        // program.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0)
            return new GlProgram(gl, program);
        Log.Error($"The shader {title} can't be linked: {gl.GetProgramInfoLog(program).Trim()}");
        gl.DeleteProgram(program);
        return null;
    }

    public void Use() => gl.UseProgram(handle);

    public int GetUniformLocation(string uniform) => gl.GetUniformLocation(handle, uniform);

    public void Delete() => gl.DeleteProgram(handle);

    /// <summary>
    /// Returns 0 on failure, which OpenGL never uses as the name of a shader.
    /// </summary>
    static uint CompileStage(GL gl, ShaderType stage, string text, string title)
    {
        var shader = gl.CreateShader(stage);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0)
            return shader;
        Log.Error($"The {stage} of {title} can't be compiled: {gl.GetShaderInfoLog(shader).Trim()}");
        gl.DeleteShader(shader);
        return 0;
    }

    void SetTextureUnit(string sampler, int unit)
    {
        if (GetUniformLocation(sampler) is not (>= 0 and var location))
            return;
        // Uniform1 writes to the program in use, so this one must be bound first.
        Use();
        gl.Uniform1(location, unit);
    }

    /// <summary>
    /// Keeps the order in which OpenGL reports the uniforms. GpuMaterial numbers its texture units
    /// in that order.
    /// </summary>
    List<Uniform> ReadUniforms()
    {
        var found = new List<Uniform>();
        var count = gl.GetProgram(handle, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            var uniform = gl.GetActiveUniform(handle, i, out _, out UniformType type);
            // Members of a block have no location of their own.
            if (gl.GetUniformLocation(handle, uniform) is >= 0 and var location)
                found.Add(new Uniform(uniform, location, type));
        }
        return found;
    }

    internal readonly record struct Uniform(string Name, int Location, UniformType Type)
    {
        /// <summary>A texture of the material, not one that the device binds.</summary>
        public bool IsTexture => Type is UniformType.Sampler2D or UniformType.Sampler2DArray && Name != SceneDepthName;

        /// <summary>
        /// Passes on as many components as the type holds, so a float takes only X. Other types,
        /// such as matrices and samplers, are skipped. The program must be in use.
        /// </summary>
        public void Set(GL gl, Vector4 value)
        {
            switch (Type)
            {
                case UniformType.Float:
                    gl.Uniform1(Location, value.X);
                    break;
                case UniformType.FloatVec2:
                    gl.Uniform2(Location, value.X, value.Y);
                    break;
                case UniformType.FloatVec3:
                    gl.Uniform3(Location, value.X, value.Y, value.Z);
                    break;
                case UniformType.FloatVec4:
                    gl.Uniform4(Location, value.X, value.Y, value.Z, value.W);
                    break;
            }
        }
    }
}
