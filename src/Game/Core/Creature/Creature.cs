namespace Tamberlyn.Game;

/// <summary>An animal or monster, owned by the chunk it stands in.</summary>
public sealed partial class Creature
{
    public Chunk? chunk;
    public CreatureStats stats = new();

    public Vector3 Position { get => stats.position; set => stats.position = value; }

    public Vector3 Velocity { get; set; }

    public int Health { get; set; }

    public void TakeDamageLPC(int damage) => Health = Math.Max(Health - damage, 0);

    public void ThrowLPC(Vector3 velocity) => Velocity = velocity;
}
