using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Global shader properties and keywords. A material's own property overrides the global one.</summary>
public static class ShaderGlobals
{
    static readonly Dictionary<string, Vector4> values = [];
    static readonly HashSet<string> keywords = [];

    public static float GetFloat(string name) => GetVector(name).X;

    public static void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public static Vector4 GetVector(string name) => values.GetValueOrDefault(name);

    public static void SetVector(string name, Vector4 value)
    {
        if (values.TryGetValue(name, out var old) && old == value)
            return;
        if (!values.ContainsKey(name))
            BindingsVersion++;
        values[name] = value;
        Version++;
    }

    public static bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public static void SetKeyword(string keyword, bool enabled)
    {
        if (enabled ? keywords.Add(keyword) : keywords.Remove(keyword))
            BindingsVersion++;
    }

    /// <summary>Incremented when a float, color or vector changes.</summary>
    internal static int Version { get; private set; } = 1;

    /// <summary>Incremented when a keyword changes or a property is added, so that materials rebuild their bindings.</summary>
    internal static int BindingsVersion { get; private set; } = 1;

    internal static bool TryGetVector(string name, out Vector4 value) => values.TryGetValue(name, out value);
}
