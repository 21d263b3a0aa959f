namespace Tamberlyn.Engine;

/// <summary>The graphics quality level.</summary>
public static class Quality
{
    public static readonly IReadOnlyList<string> Names = ["Low", "Medium", "High"];

    static int level = 1;

    /// <summary>0 is the lowest quality. Out-of-range values are clamped.</summary>
    public static int Level { get => level; set => level = Math.Clamp(value, 0, Names.Count - 1); }
}
