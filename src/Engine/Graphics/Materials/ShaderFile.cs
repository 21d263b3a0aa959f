using System.Globalization;
using System.Numerics;
using System.Text;

namespace Tamberlyn.Engine;

/// <summary>
/// A parsed shader file: GLSL plus the following directives.
/// <code>
/// #pragma property color _Color 1 1 1 1     a material property (float, color, vector, texture, array)
/// #pragma keywords FOG_KEYWORD _TYPE_GRASS  keywords that select variants
/// #pragma queue 2000
/// #pragma state cull=off blend=alpha depth=off write=off
/// #include "Common.glsl"
/// #pragma stage vertex                      what follows is for one stage; lines before belong to both
/// </code>
/// </summary>
sealed class ShaderFile
{
    readonly StringBuilder common = new();
    readonly StringBuilder vertex = new();
    readonly StringBuilder fragment = new();
    readonly HashSet<string> included = [];
    StringBuilder stage;

    ShaderFile(string name)
    {
        Name = name;
        stage = common;
    }

    public string Name { get; }
    public List<ShaderProperty> Properties { get; } = [];
    public List<string> Keywords { get; } = [];
    public ShaderState State { get; private set; } = ShaderState.Default;
    public int Queue { get; private set; } = RenderQueue.Geometry;

    public static ShaderFile Load(string file) => Parse(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file), Path.GetDirectoryName(file)!);

    public static ShaderFile Parse(string name, string text, string folder = "")
    {
        var shader = new ShaderFile(name);
        shader.Read(text, name + ".glsl", folder);
        return shader;
    }

    /// <summary>The stage's complete GLSL source with the given keywords defined.</summary>
    public string GetVertexSource(IEnumerable<string> keywords) => Compose("VERTEX", vertex, keywords);

    public string GetFragmentSource(IEnumerable<string> keywords) => Compose("FRAGMENT", fragment, keywords);

    string Compose(string stageName, StringBuilder body, IEnumerable<string> keywords)
    {
        // GLSL wants #version first. The defines precede the common lines so that #if tests there
        // see them, and uniforms are declared before the code that uses them.
        var text = new StringBuilder("#version 330 core\n").Append("#define ").Append(stageName).Append(" 1\n");
        foreach (var keyword in keywords)
            text.Append("#define ").Append(keyword).Append(" 1\n");
        foreach (var property in Properties)
            text.Append(property.Declaration).Append('\n');
        return text.Append(common).Append(body).ToString();
    }

    void Read(string text, string file, string folder)
    {
        var number = 0;
        stage.Append("#line 1\n");
        foreach (var line in text.Split('\n'))
        {
            number++;
            // TrimEntries also drops the carriage return of Windows line endings, which would
            // otherwise stick to the last word.
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            try
            {
                if (words is ["#pragma", .. var pragma] && TryApplyPragma(pragma))
                {
                    // Keeps line numbers in compiler errors in step with the file.
                    stage.Append($"#line {number + 1}\n");
                }
                else if (words is ["#include", var target])
                {
                    Include(target.Trim('"'), folder);
                    // The included text restarted the count at 1, so this file's own count is
                    // restored.
                    stage.Append($"#line {number + 1}\n");
                }
                else
                    stage.Append(line).Append('\n');
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or ArgumentException)
            {
                // The parsing helpers throw plain exceptions; here they gain the file and line, in
                // the DataException that Shader.Load catches.
                throw new DataException(file, number, $"'{line.Trim()}' is not understood ({error.Message})");
            }
        }
    }

    bool TryApplyPragma(string[] pragma)
    {
        switch (pragma)
        {
            case ["property", var kind, var name, .. var values]:
                Properties.Add(new ShaderProperty(ReadKind(kind), name, ReadDefault(values)));
                return true;
            case ["keywords", .. var words]:
                Keywords.AddRange(words);
                return true;
            case ["queue", var number]:
                Queue = int.Parse(number, CultureInfo.InvariantCulture);
                return true;
            case ["stage", var name]:
                stage = name == "vertex" ? vertex : name == "fragment" ? fragment : throw new FormatException("the stages are vertex and fragment");
                return true;
            case ["state", .. var settings]:
                // Each setting builds on the current state, so several lines add up and a later
                // value for the same setting wins.
                foreach (var setting in settings)
                    State = ApplyStateSetting(State, setting);
                return true;
            default:
                return false;
        }
    }

    void Include(string target, string folder)
    {
        if (!included.Add(target))
            return;
        var file = Path.Combine(folder, target);
        if (!File.Exists(file))
            throw new FormatException($"there is no file {file}");
        // The folder stays that of the top file, so nested includes are resolved from there too.
        Read(File.ReadAllText(file), target, folder);
    }

    /// <summary>
    /// An unknown mode makes Enum.Parse throw an ArgumentException, which Read reports. For depth
    /// and write, only the exact word "on" gives true.
    /// </summary>
    static ShaderState ApplyStateSetting(ShaderState state, string setting) => setting.Split('=') switch
    {
        ["cull", var mode] => state with { Cull = Enum.Parse<CullMode>(mode, ignoreCase: true) },
        ["blend", var mode] => state with { Blend = Enum.Parse<BlendMode>(mode, ignoreCase: true) },
        ["depth", var on] => state with { TestsDepth = on == "on" },
        ["write", var on] => state with { WritesDepth = on == "on" },
        _ => throw new FormatException($"there is no state '{setting}'"),
    };

    static PropertyKind ReadKind(string kind) => kind switch
    {
        "float" => PropertyKind.Float,
        "color" or "vector" => PropertyKind.Color,
        "texture" => PropertyKind.Texture,
        "array" => PropertyKind.TextureArray,
        _ => throw new FormatException($"there is no kind '{kind}'"),
    };

    static Vector4 ReadDefault(string[] values)
    {
        Span<float> numbers = stackalloc float[4];
        // Values past the fourth are ignored: "1 2 3 4 5" gives (1, 2, 3, 4).
        for (var i = 0; i < Math.Min(values.Length, 4); i++)
            numbers[i] = float.Parse(values[i], CultureInfo.InvariantCulture);
        return new Vector4(numbers);
    }
}
