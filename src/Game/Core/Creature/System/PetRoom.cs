namespace Tamberlyn.Game;

/// <summary>Tells narrow places, such as shafts, tunnels and small huts, where a pet would fill its owner's way and view.</summary>
static class PetRoom
{
    /// <summary>How far it looks around the cell, and how many cells must be free there. A corridor of two blocks' width has fewer.</summary>
    const int Radius = 2, MinFreeCells = 12;

    const int Width = 2 * Radius + 1;

    /// <summary>
    /// Whether there is room for the owner and the pet around the cell. Counts the cells that the pet could walk, fly or swim to if there were no
    /// fences, which hide nothing: it must follow into a small pen.
    /// </summary>
    public static bool IsEnoughAt(Vector3Int cell, Creature pet)
    {
        Span<bool> isFound = stackalloc bool[Width * Width];
        Span<Vector3Int> found = stackalloc Vector3Int[Width * Width];
        (found[0], isFound[Radius * Width + Radius]) = (cell, true);
        var count = 1;
        for (var i = 0; i < count && count < MinFreeCells; i++)
            foreach (var side in FaceUtil.SideOffsets)
            {
                var next = found[i] + side;
                var (x, z) = (next.X - cell.X + Radius, next.Z - cell.Z + Radius);
                if (x is < 0 or >= Width || z is < 0 or >= Width || isFound[x * Width + z])
                    continue;
                if (!IsFence(next) && !CharacterPathFinding.IsCanPass(next, pet) && !CharacterPathFinding.IsCanPass(next += Vector3Int.Up, pet))
                    continue;
                isFound[x * Width + z] = true;
                found[count++] = next;
            }
        return count >= MinFreeCells;
    }

    static bool IsFence(Vector3Int cell) => BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { collider: BlockCollider.Fence or BlockCollider.Gate };
}
