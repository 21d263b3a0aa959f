namespace Tamberlyn.Game;

/// <summary>A villager, owned by the chunk it stands in.</summary>
public sealed partial class Character
{
    public Chunk? chunk;

    public Vector3 Position { get; set; }

    // Bounds of the area it may walk in.
    public Vector3Int minAreaSize;
    public Vector3Int maxAreaSize;
}
