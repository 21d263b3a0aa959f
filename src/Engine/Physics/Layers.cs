namespace Tamberlyn.Engine;

/// <summary>The names of the 32 layers by which cameras and physics queries filter objects.</summary>
public static class Layers
{
    /// <summary>Queries with the default mask skip objects on this layer.</summary>
    public const int IgnoreRaycast = 2;

    /// <summary>Everything but <see cref="IgnoreRaycast"/>.</summary>
    public const int DefaultMask = ~(1 << IgnoreRaycast);

    static readonly string[] names = Build();

    /// <summary>The layer of that name, or -1.</summary>
    public static int Find(string name) => Array.IndexOf(names, name);

    public static string NameOf(int layer) => names[layer];

    public static void SetName(int layer, string name) => names[layer] = name;

    /// <summary>The bit mask of the named layers. Throws for an unknown name.</summary>
    public static int Mask(params ReadOnlySpan<string> layers)
    {
        var mask = 0;
        foreach (var name in layers)
            mask |= Find(name) is >= 0 and var layer ? 1 << layer : throw new ArgumentException($"There is no layer '{name}'");
        return mask;
    }

    static string[] Build()
    {
        var all = new string[32];
        Array.Fill(all, "");
        all[0] = "Default";
        all[IgnoreRaycast] = "Ignore Raycast";
        return all;
    }
}
