namespace Tamberlyn.Engine;

/// <summary>How much effort goes into the picture.</summary>
public static class Quality
{
    public static readonly IReadOnlyList<string> Names = ["Low", "Medium", "High"];

    static int level = 1;

    /// <summary>0 is the cheapest. Levels that don't exist count as the nearest one.</summary>
    public static int Level { get => level; set => level = Math.Clamp(value, 0, Names.Count - 1); }
}
