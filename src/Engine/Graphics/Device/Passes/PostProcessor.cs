using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// Captures a view in an offscreen buffer, then composites it to its target with the bloom, ambient occlusion
/// and depth of field enabled in <see cref="RenderSettings"/>.
/// </summary>
sealed unsafe class PostProcessor(GL gl, ProgramStore programs, TextureStore textures)
{
    const int BlurDivisor = 4;
    readonly Shader shrink = Shader.Find("PostDownsample");
    readonly Shader blur = Shader.Find("PostBlur");
    readonly Shader occlusion = Shader.Find("PostOcclusion");
    readonly Shader combine = Shader.Find("PostCombine");
    readonly HashSet<GlProgram> prepared = [];
    readonly uint vertexArray = gl.GenVertexArray();
    Target scene, blurred, halfBlurred, corners;
    (int Width, int Height, bool HighRange) made;
    Matrix4x4 projection;

    /// <summary>True between <see cref="Begin"/> and <see cref="Finish"/>.</summary>
    public bool IsOpen { get; private set; }

    public uint SceneBuffer => scene.FrameBuffer;

    public static bool IsWanted(in View view) =>
        view.PostProcessing && (RenderSettings.Bloom || RenderSettings.AmbientOcclusion || RenderSettings.DepthOfField);

    public void Begin(in View view, int width, int height)
    {
        IsOpen = true;
        projection = view.Projection;
        if (made == (width, height, RenderSettings.HighRange))
            return;
        DeleteTargets();
        made = (width, height, RenderSettings.HighRange);
        scene = Make(width, height, hasDepth: true);
        blurred = Make(width / BlurDivisor, height / BlurDivisor);
        halfBlurred = Make(width / BlurDivisor, height / BlurDivisor);
        corners = Make(width / 2, height / 2);
    }

    /// <summary>Runs the passes. The caller must have disabled depth testing, blending and culling.</summary>
    public void Finish(uint frameBuffer)
    {
        IsOpen = false;
        gl.BindVertexArray(vertexArray);
        if (RenderSettings.Bloom || RenderSettings.DepthOfField)
        {
            Draw(shrink, 0, blurred, scene.Color);
            Draw(blur, 0, halfBlurred, blurred.Color, new Vector4(1f / blurred.Width, 0, 0, 0));
            Draw(blur, 0, blurred, halfBlurred.Color, new Vector4(0, 1f / blurred.Height, 0, 0));
        }
        if (RenderSettings.AmbientOcclusion)
            Draw(occlusion, 0, corners, scene.Depth, DepthValues);
        var effects = (RenderSettings.Bloom ? 1ul : 0) | (RenderSettings.AmbientOcclusion ? 2ul : 0) | (RenderSettings.DepthOfField ? 4ul : 0);
        textures.Bind(1, TextureTarget.Texture2D, blurred.Color);
        textures.Bind(2, TextureTarget.Texture2D, corners.Color);
        textures.Bind(3, TextureTarget.Texture2D, scene.Depth);
        Draw(combine, effects, new Target { FrameBuffer = frameBuffer, Width = made.Width, Height = made.Height }, scene.Color, DepthValues);
        gl.BindVertexArray(0);
    }

    public void Delete()
    {
        DeleteTargets();
        gl.DeleteVertexArray(vertexArray);
    }

    /// <summary>xy: projection terms that linearize depth. zw: the size in UV space of one world unit at distance 1.</summary>
    Vector4 DepthValues => new(projection.M33, projection.M43, projection.M11 / 2, projection.M22 / 2);

    void Draw(Shader shader, ulong keywords, in Target target, uint source, Vector4 values = default)
    {
        var program = programs.Find(shader, keywords);
        program.Use();
        if (prepared.Add(program))
        {
            gl.Uniform1(program.Locate("Source"), 0);
            gl.Uniform1(program.Locate("Blurred"), 1);
            gl.Uniform1(program.Locate("Occlusion"), 2);
            gl.Uniform1(program.Locate("Depth"), 3);
            program.ValuesLocation = program.Locate("Params");
        }
        gl.Uniform4(program.ValuesLocation, values.X, values.Y, values.Z, values.W);
        textures.Bind(0, TextureTarget.Texture2D, source);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.FrameBuffer);
        gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    Target Make(int width, int height, bool hasDepth = false)
    {
        var target = new Target { Width = Math.Max(width, 1), Height = Math.Max(height, 1), FrameBuffer = gl.GenFramebuffer() };
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.FrameBuffer);
        var format = RenderSettings.HighRange ? InternalFormat.Rgba16f : InternalFormat.Rgba8;
        target.Color = MakeTexture(target, format, PixelFormat.Rgba, PixelType.UnsignedByte, FramebufferAttachment.ColorAttachment0);
        if (hasDepth)
            target.Depth = MakeTexture(target, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt, FramebufferAttachment.DepthAttachment);
        return target;
    }

    uint MakeTexture(in Target target, InternalFormat format, PixelFormat layout, PixelType type, FramebufferAttachment place)
    {
        var texture = gl.GenTexture();
        textures.Bind(0, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)target.Width, (uint)target.Height, 0, layout, type, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, texture, 0);
        return texture;
    }

    void DeleteTargets()
    {
        foreach (var target in (ReadOnlySpan<Target>)[scene, blurred, halfBlurred, corners])
        {
            textures.Forget(target.Color);
            textures.Forget(target.Depth);
            gl.DeleteFramebuffer(target.FrameBuffer);
            gl.DeleteTexture(target.Color);
            gl.DeleteTexture(target.Depth);
        }
    }

    struct Target
    {
        public uint FrameBuffer, Color, Depth;
        public int Width, Height;
    }
}
