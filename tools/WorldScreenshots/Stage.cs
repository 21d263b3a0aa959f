/*
 * Turns local coordinates into world cells and sends each edit through the private Set, which
 * passes it to NetworkManager. The constructor fixes the origin and moves the session there, and
 * later calls are measured from that cell. Local y 1 is the first layer above the ground. Clear
 * empties that space, so call it before building in the same area.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Builds a scene with ordinary block edits. Coordinates are relative to the origin, whose y is the ground layer.</summary>
sealed class Stage
{
    /// <summary>The state of a torch that stands on the floor.</summary>
    const byte StandingTorch = 4;

    const int CrownRadius = 4;

    readonly Vector3Int origin;

    public Stage(ScreenshotSession session, Vector3 position)
    {
        origin = Vector3Int.CellOf(position);
        session.MoveTo(position + new Vector3(0, 2, 0));
    }

    public Vector3 At(float x, float y, float z) => (Vector3)origin + new Vector3(x, y, z);

    public void Set(int x, int y, int z, string block, byte state = 0) =>
        Set(origin + new Vector3Int(x, y, z), block == "air" ? (ushort)BlockDataBase.EmptyID : (ushort)DriveArguments.FindBlock(block).GetID(), state);

    public void Box(int x, int y, int z, int width, int height, int depth, string block)
    {
        for (var i = 0; i < width; i++)
            for (var j = height - 1; j >= 0; j--)
                for (var k = 0; k < depth; k++)
                    Set(x + i, y + j, z + k, block);
    }

    /// <summary>Removes the trees from a round area and levels it with the origin's block. Water, and plants on ground of the right height, stay.</summary>
    public void Clear(int centerX, int centerZ, int radius)
    {
        const int TreeHeight = 26;
        var ground = BlockProvider.Get(origin);
        for (var x = centerX - radius; x <= centerX + radius; x++)
            for (var z = centerZ - radius; z <= centerZ + radius; z++)
            {
                var column = origin + new Vector3Int(x, 0, z);
                var height = (int)ViewpointFinder.Ground(column.X, column.Z).Y;
                if (new Vector2(x - centerX, z - centerZ).Length() > radius)
                    continue;
                // A plant directly above the ground survives only where the column already has the
                // origin's height; elsewhere its cell is emptied before the levelling.
                for (var y = TreeHeight; y > 0; y--)
                    if (y > 1 || height != origin.Y || BlockProvider.GetData(column.X, column.Y + 1, column.Z) is not { shape: BlockShape.Plant })
                        Set(x, y, z, "air");
                // A column two too low gets three blocks, from its old surface up to the origin's
                // layer. One that is too high gets only the origin's layer, since the loop above
                // has emptied the cells over it.
                if (height >= PerlinNoise.WaterLevel && height != origin.Y)
                    for (var y = Math.Min(height, origin.Y); y <= origin.Y; y++)
                        Set(new Vector3Int(column.X, y, column.Z), ground, 0);
            }
        RemoveLooseCrowns(centerX, centerZ, radius + CrownRadius, TreeHeight);
    }

    /// <summary>Places a structure from assets/Data/Structures, centred on x and z.</summary>
    public void Place(string name, int x, int z, int y = 0) => Place(StructureLibrary.All.First(structure => structure.Name == name), x, z, y);

    public void Place(StructureData structure, int x, int z, int y = 0)
    {
        // Integer halves put a width of 5 at -2 to 2 and a width of 4 at -2 to 1. With y 0, a
        // pivotY of 1 puts the lowest layer level with the ground.
        var corner = origin + new Vector3Int(x - structure.sizeX / 2, y + 1 - structure.pivotY, z - structure.sizeZ / 2);
        for (var j = 0; j < structure.sizeY; j++)
            for (var i = 0; i < structure.sizeX; i++)
                for (var k = 0; k < structure.sizeZ; k++)
                    if (structure.IndexOf(i, j, k) is var index && structure.dataV2[index] != BlockDataBase.EmptyID)
                        Set(corner + new Vector3Int(i, j, k), structure.dataV2[index], structure.rotation.Length > 0 ? structure.rotation[index] : (byte)0);
    }

    public void Torch(int x, int y, int z) => Set(x, y, z, "torch", StandingTorch);

    /// <summary>A torch on a post.</summary>
    public void Lamp(int x, int z, int y = 1)
    {
        Set(x, y, z, "fenceWood");
        Torch(x, y + 1, z);
    }

    /// <summary>Removes the leaves and branches that are left hanging where a trunk was cleared.</summary>
    void RemoveLooseCrowns(int centerX, int centerZ, int radius, int height)
    {
        // The scan reaches CrownRadius beyond the area to be emptied, so a trunk just outside can
        // still hold its leaves. For a cleared radius of 10, crowns are removed up to 14 and cells
        // are read up to 18.
        var cells = (from x in ViewpointFinder.Steps(centerX - radius - CrownRadius, centerX + radius + CrownRadius, 1)
                     from z in ViewpointFinder.Steps(centerZ - radius - CrownRadius, centerZ + radius + CrownRadius, 1)
                     from y in ViewpointFinder.Steps(-8, height, 1)
                     select origin + new Vector3Int(x, y, z)).ToArray();
        var loose = cells.Where(static cell => IsNamed(cell, "leaf") || IsNamed(cell, "wood")).ToHashSet();
        // Wood resting on wood counts as a standing trunk; a lone wood block does not, and stays
        // only if the search below reaches it.
        var supports = new Queue<Vector3Int>(cells.Where(static cell => IsNamed(cell, "wood") && IsNamed(cell + Vector3Int.Down, "wood")));
        loose.ExceptWith(supports);
        // Spreads from the trunks to all 26 neighbours, diagonals included. Remove succeeds once
        // per cell, so none is queued twice, and what is left in loose has no chain of leaves or
        // wood to a trunk.
        while (supports.TryDequeue(out var cell))
            for (var i = 0; i < 27; i++)
                if (cell + new Vector3Int(i % 3 - 1, i / 3 % 3 - 1, i / 9 - 1) is var next && loose.Remove(next))
                    supports.Enqueue(next);
        foreach (var cell in loose.Where(cell => Math.Abs(cell.X - origin.X - centerX) <= radius && Math.Abs(cell.Z - origin.Z - centerZ) <= radius))
            Set(cell, BlockDataBase.EmptyID, 0);

        static bool IsNamed(Vector3Int cell, string prefix) => BlockProvider.GetData(cell.X, cell.Y, cell.Z)?.Name.StartsWith(prefix, StringComparison.Ordinal) == true;
    }

    static void Set(Vector3Int cell, ushort id, byte state)
    {
        // Air over air is skipped, so emptying open space sends no updates.
        if (!BlockUtil.IsAir(id) || !BlockUtil.IsAir(BlockProvider.Get(cell)))
            NetworkManager.SendUpdateBlockOthers(cell, state, BlockUtil.IsAir(id) ? (ushort)BlockDataBase.EmptyID : id, dropReplaced: false);
    }
}
