namespace Tamberlyn.World;

public sealed class SpikeTrapData
{
    public int damage;
}

public sealed class ArrowTrapData
{
    public int damage;
    public float speed;

    /// <summary>The projectile's index in the item table; its item id is this plus 512.</summary>
    public int ammoID;
    public float kickForce;
}
