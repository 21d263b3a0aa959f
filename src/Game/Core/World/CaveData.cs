namespace Tamberlyn.Game;

/// <summary>What caves are like.</summary>
public sealed partial class CaveData : EngineObject
{
    /// <summary>How often a cave is somebody's home, 0 to 1.</summary>
    public float creatureProbability;
    public List<ProbabilityObject<CreatureData>> creatures = [];
}
