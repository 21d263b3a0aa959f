/*
 * Caches what a material needs for drawing, so that unchanged materials cost little per draw.
 * Prepare finds or creates the cached object and refreshes it when the material or the set of
 * global bindings has changed. Apply then binds the textures and uploads uniforms, unless the
 * program already holds this material's current values. Call Prepare first and bind Program before
 * Apply.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A material resolved for drawing: its program, render state and uniform values.</summary>
sealed class GpuMaterial(ProgramCache programs)
{
    readonly List<(GlProgram.Uniform Uniform, Vector4 Value)> materialUniforms = [];
    /// <summary>
    /// Only the uniforms are stored. Their values are read at upload, so a changed global needs no
    /// refresh.
    /// </summary>
    readonly List<GlProgram.Uniform> globalUniforms = [];
    readonly List<(GlProgram.Uniform Uniform, Texture? Texture)> textures = [];
    int materialVersion, bindingsVersion, refreshCount;

    public ProgramCache Programs => programs;

    public GlProgram Program { get; private set; } = null!;

    public ShaderState State { get; private set; }

    public int Queue { get; private set; }

    /// <summary>Returns the material's resolved state, rebuilding it if it is out of date.</summary>
    public static GpuMaterial Prepare(Material material, ProgramCache programs)
    {
        // Uniform locations belong to the programs of one cache, so data made with another cache
        // is replaced.
        if (material.GpuData is not { } gpuMaterial || gpuMaterial.Programs != programs)
            material.GpuData = gpuMaterial = new GpuMaterial(programs);
        gpuMaterial.Refresh(material);
        return gpuMaterial;
    }

    /// <summary>Binds the textures and uploads the uniforms if they have changed. The program must be bound.</summary>
    public void Apply(GL gl, TextureCache textureCache)
    {
        // Bound on every call, because other materials use the same units. The list index is the
        // unit, and the sampler uniforms below must be given the same numbers.
        for (var i = 0; i < textures.Count; i++)
            textureCache.Bind(i, textures[i].Texture, textures[i].Uniform.Type == UniformType.Sampler2DArray);
        // Changes when this material is refreshed or a global gets a new version.
        var version = HashCode.Combine(refreshCount, ShaderGlobals.Version);
        // Materials can share a program and overwrite each other's values. Drawing A, B, then A
        // uploads three times, while A, A uploads once.
        if (Program.LastMaterial == this && Program.LastVersion == version)
            return;
        Program.LastMaterial = this;
        Program.LastVersion = version;
        for (var i = 0; i < textures.Count; i++)
            gl.Uniform1(textures[i].Uniform.Location, i);
        foreach (var (uniform, value) in materialUniforms)
            uniform.Set(gl, value);
        foreach (var uniform in globalUniforms)
            uniform.Set(gl, ShaderGlobals.GetVector(uniform.Name));
    }

    void Refresh(Material material)
    {
        if (materialVersion == material.Version && bindingsVersion == ShaderGlobals.BindingsVersion)
            return;
        materialVersion = material.Version;
        bindingsVersion = ShaderGlobals.BindingsVersion;
        // Makes the hash in Apply differ, so the rebuilt values are uploaded even if the program
        // stays the same.
        refreshCount++;
        Program = programs.GetOrCompile(material);
        Queue = material.RenderQueue;
        State = material.Shader.Source.State;
        if (material.HasProperty("_Cull"))
            State = State with { Cull = (CullMode)Math.Clamp((int)material.GetFloat("_Cull"), 0, 2) };
        materialUniforms.Clear();
        globalUniforms.Clear();
        textures.Clear();
        foreach (var uniform in Program.Uniforms)
        {
            if (uniform.IsTexture)
                textures.Add((uniform, material.GetTexture(uniform.Name)));
            else if (uniform.Name.EndsWith("_ST", StringComparison.Ordinal))
                materialUniforms.Add((uniform, material.GetTiling(uniform.Name[..^3])));
            else if (material.HasProperty(uniform.Name) || !ShaderGlobals.TryGetVector(uniform.Name, out _))
                materialUniforms.Add((uniform, material.GetVector(uniform.Name)));
            else
                globalUniforms.Add(uniform);
        }
    }
}
