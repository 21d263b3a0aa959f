namespace Tamberlyn.Game;

/// <summary>Simplifies the buildings for greater distances.</summary>
sealed partial class BuildingCells
{
    /// <summary>Lower ones that carry nothing, such as the fence of a field, are left out.</summary>
    const int MinPostHeight = 2;

    /// <summary>Of poles that are built from fences.</summary>
    const float PoleWidth = 0.375f;

    readonly List<Post> posts = [];

    /// <summary>What is too thin for wide cells but high or carrying something, such as the trunks of trees and the poles of flags.</summary>
    public IReadOnlyList<Post> Posts => posts;

    /// <summary>The same buildings with cells of twice the width. Their height stays, because it would spoil floors and roofs.</summary>
    public BuildingCells Widen(ushort[] cubes)
    {
        var wide = new BuildingCells(Origin, new(Size.X / 2, Size.Y, Size.Z / 2), CellWidth * 2);
        Span<ushort> parts = stackalloc ushort[4];
        for (var x = 0; x < wide.Size.X; x++)
            for (var y = 0; y < Size.Y; y++)
                for (var z = 0; z < wide.Size.Z; z++)
                {
                    var (light, lamp, filling, isGround) = (0, 0, Ground, false);
                    for (var i = 0; i < parts.Length; i++)
                    {
                        var index = (2 * x + i / 2) * StepX + y * StepY + 2 * z + i % 2;
                        parts[i] = blocks[index] == Ground ? Ground : IsThin(blocks[index]) ? (ushort)BlockDataBase.AirID : cubes[blocks[index]];
                        isGround |= IsGround(index);
                        // The walls of a room hide what fills it.
                        if (Has(index, Traits.IsFilled))
                            (filling, parts[i]) = (parts[i], Ground);
                        (light, lamp) = (Math.Max(light, lights[index] & 15), Math.Max(lamp, lights[index] & 0xF0));
                    }
                    var target = x * wide.StepX + y * wide.StepY + z;
                    wide.blocks[target] = ChooseBlock(parts) is not Ground and var block ? block : filling;
                    wide.lights[target] = (byte)(light | lamp);
                    wide.traits[target] = isGround ? (byte)Traits.IsGround : (byte)0;
                }
        for (var x = 0; x < wide.Size.X * 2; x++)
            for (var z = 0; z < wide.Size.Z * 2; z++)
                AddPosts(wide, x, z, cubes);
        return wide;
    }

    /// <summary>The most frequent block that can be seen, or air if less than half of the cells are filled.</summary>
    static ushort ChooseBlock(ReadOnlySpan<ushort> parts)
    {
        if (parts.Count((ushort)BlockDataBase.AirID) > 2)
            return BlockDataBase.AirID;
        var (best, bestCount) = (Ground, 0);
        foreach (var part in parts)
            if (part is not (BlockDataBase.AirID or Ground) && parts.Count(part) is var count && count > bestCount)
                (best, bestCount) = (part, count);
        return best;
    }

    static bool IsThin(ushort block) => BlockDataBase.Get(block) is { shape: BlockShape.Custom, collider: BlockCollider.Fence };

    /// <summary>Finds the parts of a column that the wide cells lost. Nobody misses single leaves.</summary>
    void AddPosts(BuildingCells wide, int x, int z, ushort[] cubes)
    {
        for (var y = 0; y < Size.Y; y++)
        {
            var (start, block) = (y, GetLost(y));
            if (block == BlockDataBase.AirID)
                continue;
            while (y + 1 < Size.Y && GetLost(y + 1) == block)
                y++;
            var isCarrying = y + 1 < Size.Y && cubes[blocks[x * StepX + (y + 1) * StepY + z]] != BlockDataBase.AirID;
            if (!BlockDataBase.IsLeaf(block) && (isCarrying || y + 1 - start >= MinPostHeight))
                wide.posts.Add(new(new(x, start, z), y + 1 - start, cubes[block], IsThin(block) ? PoleWidth : 1));
        }

        ushort GetLost(int y)
        {
            var block = blocks[x * StepX + y * StepY + z];
            return cubes[block] == BlockDataBase.AirID || wide.blocks[x / 2 * wide.StepX + y * wide.StepY + z / 2] != BlockDataBase.AirID ? (ushort)BlockDataBase.AirID : block;
        }
    }

    /// <param name="Position">Of its lowest block, in blocks from the first cell.</param>
    /// <param name="Height">In blocks.</param>
    /// <param name="Block">The cube that stands for its blocks.</param>
    /// <param name="Width">In blocks.</param>
    public readonly record struct Post(Vector3Int Position, int Height, ushort Block, float Width);
}
