using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Compiles shader variants on first use and caches them.</summary>
sealed class ProgramCache(GL gl)
{
    readonly Dictionary<(Shader Shader, ulong Keywords), GlProgram> programs = [];
    GlProgram? placeholder;

    /// <summary>The variant for the enabled material and global keywords.</summary>
    public GlProgram GetOrCompile(Material material)
    {
        var shader = material.Shader;
        var declared = shader.Source.Keywords;
        var mask = 0ul;
        for (var i = 0; i < declared.Count; i++)
            if (material.HasKeyword(declared[i]) || ShaderGlobals.HasKeyword(declared[i]))
                mask |= 1ul << i;
        return GetOrCompile(shader, mask);
    }

    public GlProgram GetOrCompile(Shader shader, ulong mask = 0) => programs.TryGetValue((shader, mask), out var program) ? program : Compile(shader, mask);

    public void Delete()
    {
        foreach (var program in programs.Values.Distinct())
            program.Delete();
        programs.Clear();
        placeholder = null;
    }

    // A separate method, so that a cache hit does not allocate the closure.
    GlProgram Compile(Shader shader, ulong mask)
    {
        var keywords = shader.Source.Keywords.Where((_, i) => (mask >> i & 1) != 0).ToArray();
        var program = GlProgram.Compile(gl, shader.Source, keywords) ?? (placeholder ??= GlProgram.Compile(gl, Shader.Placeholder.Source, []))
            ?? throw new InvalidOperationException("The graphics driver compiles no shaders");
        programs.Add((shader, mask), program);
        return program;
    }
}
