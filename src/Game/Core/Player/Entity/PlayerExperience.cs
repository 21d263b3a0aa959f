namespace Tamberlyn.Game;

/// <summary>Adds up a player's experience and derives the level from it.</summary>
public sealed class PlayerExperience(PlayerStateData stats)
{
    /// <summary>Called with the new stored level, once per award.</summary>
    public required Action<int> LeveledUp { private get; init; }

    /// <summary>Multiplies earned experience.</summary>
    public float Coefficient { get; set; } = 1;

    /// <summary>The level that players see, which starts at 1.</summary>
    public int Level => stats.level + 1;

    public void Add(int exp)
    {
        if (exp <= 0)
            return;
        stats.exp = (int)Math.Min((long)stats.exp + exp, int.MaxValue);
        var previousLevel = stats.level;
        UpdateLevel();
        if (stats.level != previousLevel)
            LeveledUp(stats.level);
    }

    /// <summary>Raises the level to match the experience, without an event. It never lowers it.</summary>
    public void UpdateLevel()
    {
        var thresholds = LevelDatabase.Instance?.expToLevel ?? [];
        while (stats.level < thresholds.Length && stats.exp >= thresholds[stats.level])
            stats.level++;
    }
}
