namespace Tamberlyn.Game;

/// <summary>What a spike trap does.</summary>
public sealed class SpikeTrapData
{
    public int damage;
}

/// <summary>What an arrow trap shoots.</summary>
public sealed class ArrowTrapData
{
    public int damage;
    public float speed;

    /// <summary>The projectile's place in the item table; its item id is 512 more.</summary>
    public int ammoID;
    public float kickForce;
}
