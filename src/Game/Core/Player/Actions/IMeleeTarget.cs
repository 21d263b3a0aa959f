namespace Tamberlyn.Game;

/// <summary>A villager or bot that the player can attack. The component sits on the object of its collider, or on a parent.</summary>
public interface IMeleeTarget
{
    /// <summary>The automatic attack strikes it.</summary>
    bool IsDangerous { get; }

    /// <summary>Called on the attacker's peer. Returns the experience for a kill, otherwise 0.</summary>
    /// <param name="direction">Yaw of the knock-back, in degrees.</param>
    int TakeMeleeHit(int damage, float direction, float force);
}
