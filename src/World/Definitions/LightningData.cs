namespace Tamberlyn.World;

/// <summary>The lightning of a weather. Min and max values are inclusive.</summary>
public sealed class LightningData : EngineObject
{
    // Seconds between two strikes.
    public float lightningCooldownMin;
    public float lightningCooldownMax;

    // A bolt flickers through several phases, each with a new shape.
    public int lightningPhasesMin;
    public int lightningPhasesMax;
    public float lightningPhaseDuration;

    public int lightningSegmentsMin;
    public int lightningSegmentsMax;

    /// <summary>Max sideways jitter of a bolt's point, in blocks.</summary>
    public int lightningSegmentsDiviation;

    /// <summary>Accepted in data files but unused: the master picks every target, not the cloud.</summary>
    public int lightningStrikeDisplacement;

    /// <summary>Radius of fire and damage, in blocks.</summary>
    public int lightningStrikeArea;

    /// <summary>Chance that an empty cell in the radius catches fire, 0 to 1.</summary>
    public float airFireChance;

    public int lightningStrikeDamage;
    public bool canStrikeMountains;

    /// <summary>The first clip is played at each strike.</summary>
    public AudioClip[] lightningStrikeSound = [];
}
