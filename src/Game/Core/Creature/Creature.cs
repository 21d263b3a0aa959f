namespace Tamberlyn.Game;

/// <summary>One animal or monster. It belongs to the chunk that it stands in.</summary>
public sealed partial class Creature
{
    public Chunk? chunk;

    public Vector3 Position { get; set; }
}
