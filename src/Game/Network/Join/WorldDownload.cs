using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>A copy of the state that generation can't give a joining player, taken at one moment so that it matches the announced sizes.</summary>
sealed record WorldDownload(
    KeyValuePair<int, ushort>[] Blocks,
    KeyValuePair<int, byte>[] Rotations,
    ChestSave[] Chests,
    (int Index, string Text)[] Scripts);

/// <summary>The master's answer to the size request.</summary>
/// <param name="Blocks">Elements of the block array, two per cell.</param>
/// <param name="Rotations">Elements of the state array, two per cell.</param>
/// <param name="Chests">The number of chests.</param>
/// <param name="Scripts">The number of command block scripts.</param>
public readonly record struct WorldDownloadSize(int Blocks, int Rotations, int Chests, int Scripts) : ICallArgument
{
    public bool IsValid => Blocks >= 0 && Rotations >= 0 && Chests >= 0 && Scripts >= 0;

    /// <summary>An estimate in bytes, for the loading screen.</summary>
    public int PropertySize => (int)((Blocks + Rotations) * 2.5f + 4);
}
