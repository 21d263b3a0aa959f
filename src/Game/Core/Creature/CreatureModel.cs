namespace Tamberlyn.Game;

/// <summary>The visible model of a creature.</summary>
public sealed class CreatureModel : Component
{
    /// <summary>The seat of a rider; null if the creature can't be ridden.</summary>
    public Transform? riderHolder;
}
