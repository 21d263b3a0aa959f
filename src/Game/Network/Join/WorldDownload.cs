namespace Tamberlyn.Game;

/// <summary>A copy of the state that generation can't give a joining player, taken at one moment so that it matches the announced sizes.</summary>
sealed record WorldDownload(
    KeyValuePair<int, ushort>[] Blocks,
    KeyValuePair<int, byte>[] Rotations,
    KeyValuePair<Vector3Int, ChestSave>[] Chests,
    KeyValuePair<Vector3Int, string>[] Scripts);

/// <summary>The master's answer to the size request.</summary>
/// <param name="Blocks">Elements of the block array, two per cell.</param>
/// <param name="Rotations">Elements of the state array, two per cell.</param>
/// <param name="Chests">The number of chests.</param>
/// <param name="Scripts">The number of command block scripts.</param>
public readonly record struct WorldDownloadSize(int Blocks, int Rotations, int Chests, int Scripts)
{
    /// <summary>An estimate in bytes, for the loading screen.</summary>
    public int PropertySize => (int)((Blocks + Rotations) * 2.5f + 4);
}
