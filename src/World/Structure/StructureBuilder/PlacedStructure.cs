namespace Tamberlyn.World;

/// <summary>A structure and its position in the world.</summary>
/// <param name="Anchor">The cell above the ground for which it was chosen.</param>
/// <param name="GroundRaise">How far the ground is raised at the anchor; -1 if the terrain is not flattened.</param>
/// <param name="IsMeadow">Whether it contains plants that follow the terrain height of their own column.</param>
readonly record struct PlacedStructure(StructureData Data, Vector3Int Anchor, int GroundRaise, bool IsMeadow)
{
    /// <summary>World position of the pivot.</summary>
    public Vector3Int Position => Anchor with { Y = Anchor.Y + Math.Max(GroundRaise, 0) };

    /// <summary>Whether the structure, or the terrain that it modifies, may overlap the chunk.</summary>
    public bool Overlaps(Chunk chunk)
    {
        var (first, size) = (Position - Data.PivotXYZ, Data.SizeXYZ);
        if (GroundRaise >= 0)
        {
            // The surrounding slope is as wide as the structure is long, and its height is unknown, so use generous bounds.
            var reach = StructureBuilder.GetSmoothRadius(Data);
            first -= new Vector3Int(reach, 2 * reach, reach);
            size += new Vector3Int(2 * reach, 4 * reach, 2 * reach);
        }
        else if (IsMeadow)
        {
            first += new Vector3Int(0, -StructureBuilder.MaxDownwardExtent, 0);
            size += new Vector3Int(0, 2 * StructureBuilder.MaxDownwardExtent, 0);
        }
        else
        {
            first += new Vector3Int(0, -StructureBuilder.MaxRootLength, 0);
            size += new Vector3Int(0, StructureBuilder.MaxRootLength, 0);
        }
        var offset = first - chunk.position;
        return offset.X < 16 && offset.Y < 16 && offset.Z < 16 && offset.X + size.X > 0 && offset.Y + size.Y > 0 && offset.Z + size.Z > 0;
    }
}
