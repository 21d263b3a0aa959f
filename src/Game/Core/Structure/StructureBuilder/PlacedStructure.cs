namespace Tamberlyn.Game;

/// <summary>A structure with its place in the world.</summary>
/// <param name="Anchor">The cell above the ground for which it was chosen.</param>
/// <param name="Raise">How far the ground at the anchor is raised below it; -1 for ground that stays as it is.</param>
/// <param name="IsMeadow">Whether there are plants in it that stand on the ground of their own column, however uneven that is.</param>
readonly record struct PlacedStructure(StructureData Data, Vector3Int Anchor, int Raise, bool IsMeadow)
{
    /// <summary>Where the pivot stands.</summary>
    public Vector3Int Position => Anchor with { Y = Anchor.Y + Math.Max(Raise, 0) };

    /// <summary>Whether any of its cells, or of the ground that it shapes, may lie in the chunk.</summary>
    public bool Touches(Chunk chunk)
    {
        var (first, size) = (Position - Data.PivotXYZ, Data.SizeXYZ);
        if (Raise >= 0)
        {
            // The slope around it reaches as far as it is long; the ground there may be anywhere near.
            var reach = StructureBuilder.GetSmoothRadius(Data);
            first -= new Vector3Int(reach, 2 * reach, reach);
            size += new Vector3Int(2 * reach, 4 * reach, 2 * reach);
        }
        else if (IsMeadow)
        {
            first += new Vector3Int(0, -StructureBuilder.LargestFall, 0);
            size += new Vector3Int(0, 2 * StructureBuilder.LargestFall, 0);
        }
        else
        {
            first += new Vector3Int(0, -StructureBuilder.LongestRoot, 0);
            size += new Vector3Int(0, StructureBuilder.LongestRoot, 0);
        }
        var way = first - chunk.position;
        return way.X < 16 && way.Y < 16 && way.Z < 16 && way.X + size.X > 0 && way.Y + size.Y > 0 && way.Z + size.Z > 0;
    }
}
