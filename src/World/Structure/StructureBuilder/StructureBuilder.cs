namespace Tamberlyn.World;

/// <summary>
/// Decorates the surface. Placement is decided per chunk from the terrain alone; each chunk then builds everything that overlaps it,
/// including its neighbors' trees. The result is therefore independent of chunk generation order.
/// </summary>
public static partial class StructureBuilder
{
    /// <summary>Max horizontal extent of a structure from its position, including the terrain that it flattens.</summary>
    public const int MaxHorizontalExtent = 16;

    /// <summary>Max extent upwards and downwards.</summary>
    public const int MaxUpwardExtent = 48;
    public const int MaxDownwardExtent = 16;

    /// <summary>The offsets, in chunks, of those whose structures can reach into a chunk.</summary>
    static readonly CellBox reachingChunks =
        new(new(-MaxHorizontalExtent / 16, -MaxUpwardExtent / 16, -MaxHorizontalExtent / 16), new(MaxHorizontalExtent / 16, MaxDownwardExtent / 16, MaxHorizontalExtent / 16));

    /// <summary>Only the master spawns the inhabitants of structures.</summary>
    public static bool IsHost => WorldHost.Peer.IsMaster;

    /// <summary>The structures that overlap the chunk being built on this thread.</summary>
    [ThreadStatic] static List<PlacedStructure>? overlappingStructures;

    /// <summary>
    /// Places a structure and adds its bounds to <paramref name="blockers"/>. Returns null in no-structure zones, on steep ground,
    /// near a village, or if it would overlap another structure of the chunk.
    /// </summary>
    internal static PlacedStructure? TryBuild(Vector3Int position, StructureData structure, List<BoxShapeStruct> blockers)
    {
        if (CheckPregeneratedSurfaceBlockers(position) || !structure.requireGroundFlattening && !CheckTerrain(position, structure))
            return null;
        var box = new BoxShapeStruct();
        box.FromStructure(position, structure.SizeXYZ, structure.pivotX, structure.pivotY, structure.pivotZ);
        if (IsBlockedByAnotherStructure(box, blockers))
            return null;
        if (IsNearVillage(box))
            return null;
        var raise = -1;
        if (structure.requireGroundFlattening)
        {
            if (AnalizeTerrain(position, structure, out raise) > MaxHeightDifference)
                return null;
            var margin = GetSmoothRadius(structure);
            box.AddSizeRelativeCenter(margin, structure.sizeY, margin);
        }
        blockers.Add(box);
        return new PlacedStructure(structure, position, raise, IsMeadow: raise < 0 && HasPlantsOnGround(structure));
    }

    /// <summary>Whether a tree or another structure would stand too close to a house.</summary>
    public static bool IsNearVillage(BoxShapeStruct structure)
    {
        structure.AddSizeRelativeCenter(32, 32, 32);
        return VillageSystemStandard.IsIntersectsAnyVillageStructure(structure);
    }

    /// <summary>Builds the chunk's part of its own and neighboring structures, and spawns the inhabitants of its own.</summary>
    public static void Build(Chunk chunk)
    {
        var own = GetPlacedStructures(chunk);
        WritePlants(chunk, chunk);
        if (chunk.neighbors[2] is { } below)
        {
            GetPlacedStructures(below);
            WritePlants(chunk, below);
        }
        BuildOverlappingStructures(chunk, isUndergroundOnly: false);
        if (IsHost)
            foreach (var placed in own)
                WorldHost.Inhabitants.AddInhabitants(chunk, placed.Data, placed.Position);
    }

    /// <summary>Rebuilds cellars, wells and roots after the underground is regenerated. Leaves the surface alone, as it may have changed since.</summary>
    internal static void BuildUnderground(Chunk chunk) => BuildOverlappingStructures(chunk, isUndergroundOnly: true);

    static void WritePlants(Chunk chunk, Chunk owner)
    {
        foreach (var (localPosition, plant) in owner.plants ?? [])
            if (localPosition.Y > 15 == (owner != chunk) && owner.position + localPosition is var cell)
                BlockProvider.SetAsBuilding(chunk, cell.X, cell.Y, cell.Z, plant, false);
    }

    static void BuildOverlappingStructures(Chunk chunk, bool isUndergroundOnly)
    {
        var near = overlappingStructures ??= [];
        near.Clear();
        foreach (var offset in reachingChunks)
            if (chunk.position + offset * 16 is var (x, y, z) && ChunkProvider.SafeGet(x, y, z) is { } owner)
                foreach (var placed in GetPlacedStructures(owner))
                    if (placed.Overlaps(chunk))
                        near.Add(placed);
        foreach (var placed in near)
            if (placed.GroundRaise >= 0)
                RaiseAndSmoothGround(chunk, placed, isUndergroundOnly);
        // Meadows first, so that trees and walls overwrite flowers and not the reverse.
        foreach (var placed in near)
            if (placed.IsMeadow)
                Build(chunk, placed, isUndergroundOnly);
        foreach (var placed in near)
            if (!placed.IsMeadow)
                Build(chunk, placed, isUndergroundOnly);
    }

    static void Build(Chunk chunk, PlacedStructure placed, bool isUndergroundOnly)
    {
        var structure = placed.Data;
        var corner = placed.Position - structure.PivotXYZ;
        var (firstX, lastX) = ClipToChunk(corner.X - chunk.position.X, structure.sizeX);
        var (firstZ, lastZ) = ClipToChunk(corner.Z - chunk.position.Z, structure.sizeZ);
        var root = placed.GroundRaise < 0 && !placed.IsMeadow ? GetRootBlock(structure) : (ushort)BlockDataBase.EmptyID;
        for (var x = firstX; x <= lastX; x++)
            for (var z = firstZ; z <= lastZ; z++)
                if (!placed.IsMeadow)
                {
                    if (!isUndergroundOnly)
                        RemovePlantOverHole(chunk, structure, corner, x, z);
                    BuildColumn(chunk, structure, corner, x, z, isUndergroundOnly);
                    if (root != BlockDataBase.EmptyID)
                        BuildRoot(chunk, structure, corner, x, z, root, isUndergroundOnly);
                }
                else if (GetPlantHeightOffset(placed, corner, x, z) is { } rise)
                    BuildColumn(chunk, structure, corner with { Y = corner.Y + rise }, x, z, isUndergroundOnly);
    }

    /// <summary>Writes the part of a structure's column that lies in the chunk.</summary>
    static void BuildColumn(Chunk chunk, StructureData structure, Vector3Int corner, int x, int z, bool isUndergroundOnly)
    {
        var (firstY, lastY) = ClipToChunk(corner.Y - chunk.position.Y, structure.sizeY);
        for (var y = firstY; y <= lastY; y++)
        {
            var index = structure.IndexOf(x, y, z);
            var block = structure.dataV2[index];
            if (block == BlockDataBase.EmptyID)
                continue;
            var cell = corner + new Vector3Int(x, y, z);
            if (!TryWriteBlock(chunk, cell, block, isUndergroundOnly))
                continue;
            SetState(chunk, cell, block, structure.GetState(index));
            if (block == BlockDataBase.Instance.chest.id)
                WorldHost.Effects.FillChest(cell, structure);
        }
    }

    /// <summary>Overwrites the cell's state, so that a block replacing water does not inherit the water's. Sea plants keep it.</summary>
    internal static void SetState(Chunk chunk, Vector3Int cell, ushort block, byte state)
    {
        if (state == 0 && chunk.Rotations is null || BlockDataBase.Get(block) is { type: BlockType.SeaPlant })
            return;
        chunk.InitRotationArray();
        var local = new Vector3Int(cell.X & 15, cell.Y & 15, cell.Z & 15);
        chunk.Rotations![ChunkCells.IndexOf(local)] = 0;
        if (state != 0)
            chunk.SetRotation(local.X, local.Y, local.Z, state);
    }

    /// <summary>The index range of a span that lies inside a chunk, given the span's offset from the chunk origin.</summary>
    static (int First, int Last) ClipToChunk(int first, int length) => (Math.Max(-first, 0), Math.Min(15 - first, length - 1));

    static bool TryWriteBlock(Chunk chunk, Vector3Int cell, ushort block, bool isUndergroundOnly)
    {
        var height = PerlinNoise.GetHeightMap(cell.X, cell.Z);
        // The ore step replaces one layer more on the sea bed.
        if (isUndergroundOnly && cell.Y > height - (height < PerlinNoise.WaterLevel ? 1 : 2))
            return false;
        // Sea plants are rendered with water around them, so they must not extend above the water level.
        if (cell.Y >= PerlinNoise.WaterLevel && BlockDataBase.Get(block) is { shape: BlockShape.SeaPlant })
            return false;
        BlockProvider.SetAsBuilding(chunk, cell.X, cell.Y, cell.Z, block, false);
        return true;
    }

    static bool CheckPregeneratedSurfaceBlockers(Vector3Int position)
    {
        if (MapZones.NoStructures.IsEmpty)
            return false;
        foreach (var zone in MapZones.NoStructures)
            if (new Vector2Int(position.X, position.Z) - zone.Point is var offset && offset.X * offset.X + offset.Y * offset.Y <= zone.Radius * zone.Radius)
                return true;
        return false;
    }

    /// <summary>Whether the terrain under the corners is flat enough: at most one block of height per block of length.</summary>
    static bool CheckTerrain(Vector3Int position, StructureData structure)
    {
        var (x, z) = (position.X - structure.pivotX, position.Z - structure.pivotZ);
        var near = HeightAt(x, z);
        var right = HeightAt(x + structure.sizeX, z);
        var far = HeightAt(x, z + structure.sizeZ);
        var across = HeightAt(x + structure.sizeX, z + structure.sizeZ);
        return Math.Abs(near - right) <= structure.sizeX && Math.Abs(far - across) <= structure.sizeX
            && Math.Abs(near - far) <= structure.sizeZ && Math.Abs(right - across) <= structure.sizeZ;

        int HeightAt(int x, int z) => BlockUtil.IsOutsideWorld(x, z) ? PerlinNoise.GetHeightMap(position.X, position.Z) : PerlinNoise.GetHeightMap(x, z);
    }

    static bool IsBlockedByAnotherStructure(BoxShapeStruct box, List<BoxShapeStruct> blockers)
    {
        foreach (var blocker in blockers)
            if (blocker.IsIntersects(box))
                return true;
        return false;
    }
}
