namespace Tamberlyn.Game;

/// <summary>The current stats and movement flags of a player or bot.</summary>
public sealed class PlayerStateData
{
    /// <summary>Full hunger, thirst and air. All three count down.</summary>
    public const int Full = 100;

    /// <summary>Health after a spawn or revival.</summary>
    public const int StartHealth = 20;

    public int health;
    public int armor;
    public int thirst;
    public int hunger;
    public int level;
    public int exp;
    public int air;

    /// <summary>Sprinting.</summary>
    public bool isAccelerated;
    public bool isCrouched;
    public bool isJumping;
    public bool isGrounded;

    /// <summary>Swimming, also while floating at the surface.</summary>
    public bool isSwim;

    /// <summary>The eyes are in water or lava.</summary>
    public bool isUnderwater;
    public bool visible;
    public bool turnedIntoMob;

    public bool IsAlive => health > 0;
    public bool IsDead => health < 1;

    public void Refill() => (health, air, thirst, hunger) = (StartHealth, Full, Full, Full);
}
