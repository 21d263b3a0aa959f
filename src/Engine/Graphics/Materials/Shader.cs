/*
 * Finds shaders by name and supplies a substitute when one is absent or can't be parsed. Find asks
 * Assets, which reaches Load through the registration in GraphicsAssets, and Load parses the .glsl
 * file into the ShaderFile kept as Source. Load returns Placeholder for a file with errors and
 * Find returns it when nothing was loaded, so Find never returns null.
 */
namespace Tamberlyn.Engine;

/// <summary>A shader from assets/Shaders. Its variants are compiled when a material first needs them.</summary>
public sealed class Shader : EngineObject
{
    static readonly HashSet<string> missing = [];

    internal Shader(ShaderFile source)
    {
        Source = source;
        Name = source.Name;
    }

    /// <summary>Loads a shader by name. If it is missing, logs one error and returns <see cref="Placeholder"/>.</summary>
    public static Shader Find(string name)
    {
        if (Assets.Load<Shader>("Shaders/" + name) is { } shader)
            return shader;
        // The lock guards the set against concurrent callers, and Add is true only the first time
        // a name is reported.
        lock (missing)
            if (missing.Add(name))
                Log.Error($"There is no shader '{name}' in {Path.Combine(Assets.Root, "Shaders")}; using a placeholder");
        return Placeholder;
    }

    /// <summary>An unlit magenta checkerboard, used for missing or broken shaders.</summary>
    public static Shader Placeholder { get; } = new(ShaderFile.Parse("Placeholder", PlaceholderSource));

    public bool HasProperty(string property)
    {
        foreach (var declared in Source.Properties)
            if (declared.Name == property)
                return true;
        return false;
    }

    internal ShaderFile Source { get; }

    internal static Shader? Load(string path)
    {
        if (Assets.FindFile(path, ".glsl") is not { } file)
            return null;
        try
        {
            return new Shader(ShaderFile.Load(file));
        }
        catch (DataException error)
        {
            // Returning the placeholder instead of null keeps Find from also reporting the shader
            // as missing.
            Log.Exception(error);
            return Placeholder;
        }
    }

    /// <summary>
    /// The squares are 8 pixels wide: at x = 8.5, y = 0.5 the sum is 1 + 0, which is not below 1,
    /// so the pixel is dark.
    /// </summary>
    const string PlaceholderSource = """
        #pragma state cull=off
        layout(std140) uniform Camera { mat4 ViewProjection; };
        #pragma stage vertex
        layout(location = 0) in vec4 Position;
        layout(location = 4) in vec4 ObjectX;
        layout(location = 5) in vec4 ObjectY;
        layout(location = 6) in vec4 ObjectZ;
        void main()
        {
            vec4 local = vec4(Position.xyz, 1.0);
            gl_Position = ViewProjection * vec4(dot(ObjectX, local), dot(ObjectY, local), dot(ObjectZ, local), 1.0);
        }
        #pragma stage fragment
        out vec4 Result;
        void main() { Result = mod(floor(gl_FragCoord.x / 8.0) + floor(gl_FragCoord.y / 8.0), 2.0) < 1.0 ? vec4(1.0, 0.0, 1.0, 1.0) : vec4(0.1, 0.0, 0.1, 1.0); }
        """;
}
