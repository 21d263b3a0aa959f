namespace Tamberlyn.Game;

/// <summary>One villager. It belongs to the chunk that it stands in.</summary>
public sealed partial class Character
{
    public Chunk? chunk;

    public Vector3 Position { get; set; }

    // Where he may walk.
    public Vector3Int minAreaSize;
    public Vector3Int maxAreaSize;
}
