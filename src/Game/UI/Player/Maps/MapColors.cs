namespace Tamberlyn.Game;

/// <summary>The color of a block column on each of the two maps. It reads blocks without unpacking distant chunks.</summary>
public sealed class MapColors(WorldEntity world)
{
    /// <summary>The depth at which water is black on the mini map.</summary>
    const int WaterContrast = 28;
    const float ShadingContrast = 0.3f;

    // The world map is unshaded at this height above the water level, and white or black this many blocks above or below it.
    const int ZeroLevelOffset = 4;
    const float AboveDepthMultiplier = 110;
    const float BelowDepthMultiplier = 60;

    static readonly Pixel black = new(0, 0, 0);

    readonly int waterLevel = world.biome.Name switch { "DesertBiome" => 185, "SavannahBiome" => 195, _ => PerlinNoise.WaterLevel };

    readonly Dictionary<Vector2Int, ushort> plannedFloors = FindPlannedFloors();

    /// <summary>The direction in which the ground falls: Ns towards +z, Sn towards -z, We towards -x, Ew towards +x.</summary>
    public enum CliffType : byte { None, Ns, Sn, We, Ew }

    /// <summary>The neighbor with the largest height difference decides; ties go to the earlier parameter.</summary>
    public static CliffType CheckCliff(int height, int plusZ, int minusZ, int minusX, int plusX)
    {
        var (steepest, cliff) = (0, CliffType.None);
        Compare(plusZ, CliffType.Ns, CliffType.Sn);
        Compare(minusZ, CliffType.Sn, CliffType.Ns);
        Compare(minusX, CliffType.We, CliffType.Ew);
        Compare(plusX, CliffType.Ew, CliffType.We);
        return cliff;

        void Compare(int neighbor, CliffType ifLower, CliffType ifHigher)
        {
            if (Math.Abs(height - neighbor) > steepest)
                (steepest, cliff) = (Math.Abs(height - neighbor), height > neighbor ? ifLower : ifHigher);
        }
    }

    /// <summary>Shows trees, buildings and the players' changes, with shaded slopes and darker deep water. Transparent outside the world.</summary>
    public Pixel GetMiniMapColor(int x, int z)
    {
        if (IsOutsideWorld(x, z))
            return default;
        int height = PerlinNoise.GetHeightMap(x, z);
        if (FindOverride(x, height, z) is { } placed)
            return GetColor(placed);
        var liquid = GetLiquid(x, height + 1, z);
        if ((liquid ?? GetBlock(x, height, z)) is not { isPresentedOnMap: true } block)
            return black;
        if (liquid is not null)
            return Darken(GetColor(block), (float)(waterLevel - height) / WaterContrast);
        // Dithering: every other column stays unshaded.
        if ((x + z & 1) != 0)
            return GetColor(block);
        return CheckCliff(height, GetHeight(x, z + 1), GetHeight(x, z - 1), GetHeight(x - 1, z), GetHeight(x + 1, z)) switch
        {
            CliffType.Ns or CliffType.We => Lighten(GetColor(block), ShadingContrast),
            CliffType.Sn or CliffType.Ew => Darken(GetColor(block), ShadingContrast),
            _ => GetColor(block),
        };
    }

    /// <summary>Shows the terrain only, shaded by height. The terrain of a ready-made world was built, not generated.</summary>
    public Pixel GetWorldMapColor(int x, int z)
    {
        if (world.IsBasedOnSnapshot && world.Edits.mapOverrideBlocks.TryGetValue(new(x, z), out var built))
            return ShadeByHeight(GetColor(BlockDataBase.Get(built.ShownBlockId)!), built.ShownHeight);
        int height = PerlinNoise.GetHeightMap(x, z);
        var block = GetLiquid(x, height + 1, z) ?? GetBlock(x, height, z);
        if (block is null || BlockUtil.IsAir((ushort)block.id))
            block = world.biome.surfaceBlock;
        if (block is not { isPresentedOnMap: true })
            return default;
        return ShadeByHeight(GetColor(block), height);
    }

    static bool IsOutsideWorld(int x, int z) => (uint)x >= WorldConstants.WorldBlockSizeX || (uint)z >= WorldConstants.WorldBlockSizeZ;

    static int GetHeight(int x, int z) => IsOutsideWorld(x, z) ? 0 : PerlinNoise.GetHeightMap(x, z);

    /// <summary>The floors and paths of the planned villages and portals, by column. Far from the player, their chunks don't exist.</summary>
    static Dictionary<Vector2Int, ushort> FindPlannedFloors()
    {
        var floors = new Dictionary<Vector2Int, ushort>();
        foreach (var house in VillageSystemStandard.Instance?.villageSystem.builtHouses ?? [])
            for (var x = 0; x < house._data.sizeX; x++)
                for (var z = 0; z < house._data.sizeZ; z++)
                {
                    var column = new Vector2Int(house.Corner.X + x, house.Corner.Z + z);
                    var ground = new Vector3Int(column.X, GetHeight(column.X, column.Y), column.Y);
                    if (house.FindBlock(ground + Vector3Int.Up) is BlockDataBase.WaterID and var water)
                        floors[column] = water;
                    else if (house.FindBlock(ground) is { } floor)
                        floors[column] = floor;
                }
        return floors;
    }

    /// <summary>A sea plant counts as water; it would otherwise leave a speck in the sea.</summary>
    BlockData? GetLiquid(int x, int y, int z) => GetBlock(x, y, z) switch
    {
        { type: BlockType.Liquid } liquid => liquid,
        { IsLiquidRelated: true } => BlockDataBase.Instance.water,
        _ => null,
    };

    static (int Height, ushort Block)? FindChunkOverride(int x, int y, int z) =>
        ChunkProvider.SafeGet(x, y, z) is { } chunk && chunk.TryGetMapOverride(new(x & 15, z & 15), out var found) ? (chunk.position.Y + found.Height, found.Block) : null;

    static Pixel GetColor(BlockData block) => (Pixel)block.mapColor with { A = byte.MaxValue };

    static Pixel Darken(Pixel color, float amount) => Blend(color, 0, amount);

    static Pixel Lighten(Pixel color, float amount) => Blend(color, byte.MaxValue, amount);

    static Pixel Blend(Pixel color, int target, float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        return new((byte)(color.R + amount * (target - color.R)), (byte)(color.G + amount * (target - color.G)), (byte)(color.B + amount * (target - color.B)));
    }

    Pixel ShadeByHeight(Pixel color, int height)
    {
        var elevation = height - waterLevel - ZeroLevelOffset;
        return elevation < 0 ? Darken(color, -elevation / BelowDepthMultiplier) : Lighten(color, elevation / AboveDepthMultiplier);
    }

    BlockData? GetBlock(int x, int y, int z)
    {
        if (BlockUtil.IsOutsideWorld(x, y, z))
            return null;
        if (ChunkProvider.Get(x, y, z) is { isFilledBlockData: true } chunk && chunk.TryPeekBlock(ChunkCells.IndexOf(x, y, z), out var id))
            return BlockDataBase.Get(id);
        return BlockDataBase.Get(y == PerlinNoise.GetHeightMap(x, z) && plannedFloors.TryGetValue(new(x, z), out var floor) ? floor : BlockProvider.GetGenerated(x, y, z));
    }

    BlockData? FindOverride(int x, int height, int z)
    {
        var generated = FindChunkOverride(x, height + 16, z) ?? FindChunkOverride(x, height, z);
        // The changed height counts, not the shown one, so that a felled tree disappears.
        if (world.Edits.mapOverrideBlocks.TryGetValue(new(x, z), out var changed) && !(changed.ChangedHeight < generated?.Height))
            return BlockDataBase.Get(changed.ShownBlockId);
        return generated is { } found ? BlockDataBase.Get(found.Block) : null;
    }
}
