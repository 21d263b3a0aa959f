namespace Tamberlyn.Game;

/// <summary>An animal or monster, owned by the chunk it stands in.</summary>
public sealed partial class Creature
{
    public Chunk? chunk;
    public CreatureStats stats = new();

    public Vector3 Position { get => stats.position; set => stats.position = value; }
}
