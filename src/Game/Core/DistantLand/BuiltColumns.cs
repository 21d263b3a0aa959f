namespace Tamberlyn.Game;

/// <summary>Where houses, ready-made towns and the players' buildings stand, in columns of chunks. Thread-safe.</summary>
sealed class BuiltColumns
{
    /// <summary>The width of a column, and of a smaller cell that trees keep clear of. In blocks.</summary>
    public const int Width = 16, CellWidth = 4;

    /// <summary>In blocks. Deeper holes look as if they ended there.</summary>
    const int MaxHoleDepth = 24;

    readonly int size = WorldConstants.WorldBlockSizeX / Width;

    /// <summary>The highest built cell of each column; 0 without buildings.</summary>
    readonly byte[] tops;

    readonly bool[] hasEdits, occupied;

    public BuiltColumns()
    {
        (tops, hasEdits, occupied) = (new byte[size * size], new bool[size * size], new bool[size * size * Width * Width / (CellWidth * CellWidth)]);
        foreach (var house in VillageSystemStandard.Instance?.villageSystem.builtHouses ?? [])
            Add(house);
        WorldHost.Edits.ForEachEdit(OnBlockChanged);
    }

    public bool IsBuilt(int x, int z) => !BlockUtil.IsOutsideWorld(x, z) && tops[GetColumn(x, z)] > 0;

    public int GetTop(int x, int z) => BlockUtil.IsOutsideWorld(x, z) ? 0 : tops[GetColumn(x, z)];

    public bool HasEdits(int x, int z) => !BlockUtil.IsOutsideWorld(x, z) && hasEdits[GetColumn(x, z)];

    /// <summary>Whether something was built or cleared in the cell around a position.</summary>
    public bool IsOccupied(int x, int z) => !BlockUtil.IsOutsideWorld(x, z) && occupied[GetCell(x, z)];

    /// <summary>Whether the models of buildings include the ground there, which is the case in and around them.</summary>
    public bool HasGround(int x, int z)
    {
        if (!IsBuilt(x, z))
            return false;
        for (var i = -CellWidth; i <= CellWidth; i += CellWidth)
            for (var k = -CellWidth; k <= CellWidth; k += CellWidth)
                if (IsOccupied(x + i, z + k))
                    return true;
        return false;
    }

    /// <summary>The highest cell of the natural ground that players have not dug away.</summary>
    public int GetGround(int x, int z)
    {
        int height = PerlinNoise.GetHeightMap(x, z), ground = height;
        while (HasEdits(x, z) && ground > Math.Max(height - MaxHoleDepth, 0) && WorldEntity.Instance?.Edits.GetRecordedChange(new(x, ground, z)) is { } edit && BlockUtil.IsAir(edit.Block))
            ground--;
        return ground;
    }

    public void OnBlockChanged(int index, ushort block)
    {
        var cell = BlockUtil.GetWorldPositionByIndex(index);
        if (BlockUtil.IsOutsideWorld(cell) || cell.Y < PerlinNoise.GetHeightMap(cell.X, cell.Z))
            return;
        hasEdits[GetColumn(cell.X, cell.Z)] = occupied[GetCell(cell.X, cell.Z)] = true;
        if (!BlockUtil.IsAir(block) && BlockDataBase.Get(block) is { shape: not BlockShape.Plant, type: not BlockType.Liquid } || cell.Y == PerlinNoise.GetHeightMap(cell.X, cell.Z))
            Raise(cell);
    }

    void Add(VillageStructure house)
    {
        var (corner, data) = (house.Corner, house._data);
        for (var x = 0; x < data.sizeX; x++)
            for (var z = 0; z < data.sizeZ; z++)
                if (!BlockUtil.IsOutsideWorld(corner.X + x, corner.Z + z))
                {
                    occupied[GetCell(corner.X + x, corner.Z + z)] = true;
                    Raise(corner + new Vector3Int(x, data.sizeY - data.pivotY, z));
                }
    }

    void Raise(Vector3Int cell)
    {
        ref var top = ref tops[GetColumn(cell.X, cell.Z)];
        top = (byte)Math.Max(top, Math.Min(cell.Y, WorldConstants.WorldBlockSizeY - 1));
    }

    int GetColumn(int x, int z) => x / Width * size + z / Width;

    int GetCell(int x, int z) => x / CellWidth * (size * Width / CellWidth) + z / CellWidth;
}
