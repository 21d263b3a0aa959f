/*
 * Turns a material into a program and sorted lists of uniforms, then sends those to GL when they
 * are needed. Prepare keeps one result on the material and has Refresh rebuild it when the
 * material's version or ShaderGlobals.NamesVersion differs; Apply follows, with the program bound.
 * Global vectors are looked up in Apply, so a new value needs no rebuild.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A material resolved for drawing: its program, render state and uniform values.</summary>
sealed class MaterialValues(ProgramStore programs)
{
    readonly List<(GlProgram.Uniform Uniform, Vector4 Value)> own = [];
    readonly List<GlProgram.Uniform> global = [];
    readonly List<(GlProgram.Uniform Uniform, Texture? Texture)> textures = [];
    /// <summary>
    /// The first two record what the lists were built from; changes counts rebuilds and feeds the
    /// version in Apply.
    /// </summary>
    int materialVersion, namesVersion, changes;

    public ProgramStore Programs => programs;

    public GlProgram Program { get; private set; } = null!;

    public ShaderState State { get; private set; }

    public int Queue { get; private set; }

    /// <summary>Returns the material's resolved state, rebuilding it if it is out of date.</summary>
    public static MaterialValues Prepare(Material material, ProgramStore programs)
    {
        if (material.Prepared is not { } values || values.Programs != programs)
            material.Prepared = values = new MaterialValues(programs);
        values.Refresh(material);
        return values;
    }

    /// <summary>Binds the textures and uploads the uniforms if they have changed. The program must be bound.</summary>
    public void Apply(GL gl, TextureStore store)
    {
        // Done before the early return, since other materials may have taken these units in the
        // meantime.
        for (var i = 0; i < textures.Count; i++)
            store.Bind(i, textures[i].Texture, textures[i].Uniform.Type == UniformType.Sampler2DArray);
        var version = HashCode.Combine(changes, ShaderGlobals.Version);
        // GL keeps uniform values in the program, so they still hold if this object wrote them
        // last at the same version.
        if (Program.LastValues == this && Program.LastVersion == version)
            return;
        Program.LastValues = this;
        Program.LastVersion = version;
        for (var i = 0; i < textures.Count; i++)
            gl.Uniform1(textures[i].Uniform.Location, i);
        foreach (var (uniform, value) in own)
            uniform.Set(gl, value);
        foreach (var uniform in global)
            uniform.Set(gl, ShaderGlobals.GetVector(uniform.Name));
    }

    void Refresh(Material material)
    {
        if (materialVersion == material.Version && namesVersion == ShaderGlobals.NamesVersion)
            return;
        materialVersion = material.Version;
        namesVersion = ShaderGlobals.NamesVersion;
        changes++;
        Program = programs.Find(material);
        Queue = material.RenderQueue;
        State = material.Shader.Source.State;
        // The float is truncated, then clamped: 1.9 gives 1 and 7 gives 2.
        if (material.Has("_Cull"))
            State = State with { Cull = (CullMode)Math.Clamp((int)material.GetFloat("_Cull"), 0, 2) };
        own.Clear();
        global.Clear();
        textures.Clear();
        // The order of the tests matters: "_MainTex_ST" is cut to "_MainTex" and read as tiling
        // before any vector lookup. A material's own value beats a global one, and a name known to
        // neither goes to own.
        foreach (var uniform in Program.Uniforms)
        {
            if (uniform.IsTexture)
                textures.Add((uniform, material.GetTexture(uniform.Name) ?? ShaderGlobals.GetTexture(uniform.Name)));
            else if (uniform.Name.EndsWith("_ST", StringComparison.Ordinal))
                own.Add((uniform, material.GetTiling(uniform.Name[..^3])));
            else if (material.Has(uniform.Name) || !ShaderGlobals.TryGetVector(uniform.Name, out _))
                own.Add((uniform, material.GetVector(uniform.Name)));
            else
                global.Add(uniform);
        }
    }
}
