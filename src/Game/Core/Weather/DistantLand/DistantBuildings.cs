namespace Tamberlyn.Game;

/// <summary>
/// The outlines of all that stood in the world when it was loaded: ready-made towns and islands, generated villages, and the players' houses.
/// The land's grid has a few boxes for each cell.
/// </summary>
sealed class DistantBuildings
{
    /// <summary>This many blocks at one height of a cell are a wall, a roof or a floor. A lamp post has fewer.</summary>
    const int MinBlocks = 4;

    /// <summary>Parts with more air than this between them get boxes of their own, such as a bridge or an island in the sky.</summary>
    const int MaxRoomHeight = 6;

    /// <summary>Lower buildings have a single box.</summary>
    const int MinHeightWithRoof = 6;

    const float PostWidth = 1.2f, BottomShade = 0.8f;

    readonly int cellSize;
    readonly float sink;
    readonly Dictionary<(int X, int Z), Layer[]> cells = [];

    /// <summary>Blocks that replaced the generated ground in the middle of a grid cell, such as a road or a moat.</summary>
    readonly Dictionary<(int X, int Z), ushort> ground = [];

    /// <param name="cellSize">The width of a grid cell, in blocks.</param>
    /// <param name="sink">All boxes are lowered by this much, to stay under the blocks of a loaded chunk.</param>
    public DistantBuildings(int cellSize, float sink)
    {
        (this.cellSize, this.sink) = (cellSize, sink);
        if (VillageSystemStandard.Instance is { } villages)
            foreach (var house in villages.villageSystem.villages.SelectMany(static village => village.structures))
                Add(house);
        WorldHost.Edits.ForEachEdit((index, block) => Add(BlockUtil.GetWorldPositionByIndex(index), block));
    }

    public bool IsBuilt(int x, int z) => cells.ContainsKey((x, z));

    /// <summary>Returns null where the generated ground is unchanged.</summary>
    public ushort? GetGround(int x, int z) => ground.TryGetValue((x, z), out var block) ? block : null;

    /// <summary>Returns the boxes of a grid cell from bottom to top, with absolute heights.</summary>
    public IEnumerable<DistantTree.Box> GetBoxes(int x, int z)
    {
        if (!cells.TryGetValue((x, z), out var layers))
            yield break;
        for (var start = 0; start < layers.Length; start++)
        {
            if (layers[start].Count < MinBlocks)
                continue;
            var top = start;
            for (var y = start + 1; y < layers.Length && y <= top + MaxRoomHeight + 1; y++)
                if (layers[y].Count >= MinBlocks)
                    top = y;
            // The trunk of a tree, or the post below a platform.
            var foot = start;
            while (foot > 0 && layers[foot - 1].Count > 0)
                foot--;
            if (foot < start)
                yield return CreateBox(layers, foot, start, PostWidth);
            // Towers and houses have roofs of another colour.
            var middle = top - start < MinHeightWithRoof ? top + 1 : (start + top + 1) / 2;
            yield return CreateBox(layers, start, middle, cellSize);
            if (middle <= top)
                yield return CreateBox(layers, middle, top + 1, cellSize);
            start = top;
        }
    }

    /// <summary>Below its top, the box has the average colour of its layers.</summary>
    DistantTree.Box CreateBox(Layer[] layers, int start, int end, float width)
    {
        var (sum, count) = (Vector4.Zero, 0);
        for (var y = start; y < end; y++)
            if (layers[y].Count > 0)
                (sum, count) = (sum + DistantTree.GetBlockColor(layers[y].Block).ToVector(), count + 1);
        sum /= count;
        var color = new Color(sum.X, sum.Y, sum.Z);
        var topColor = layers[end - 1] is { Count: > 0 } top ? DistantTree.GetBlockColor(top.Block) : color;
        return new(width / 2, width / 2, start - sink, end - sink, DistantTree.Shade(color, BottomShade), topColor);
    }

    void Add(VillageStructure house)
    {
        var data = house._data;
        var origin = house.Corner + Vector3Int.Up * (1 - data.pivotY);
        for (var x = 0; x < data.sizeX; x++)
            for (var y = 0; y < data.sizeY; y++)
                for (var z = 0; z < data.sizeZ; z++)
                    if (data.dataV2[data.IndexOf(x, y, z)] is not BlockDataBase.EmptyID and var block)
                        Add(origin + new Vector3Int(x, y, z), block);
    }

    void Add(Vector3Int cell, ushort block)
    {
        if (BlockUtil.IsOutsideWorld(cell))
            return;
        int height = PerlinNoise.GetHeightMap(cell.X, cell.Z);
        if (cell.Y < height || BlockUtil.IsAir(block) || BlockDataBase.Get(block) is not { isPresentedOnMap: true } data)
            return;
        var key = (cell.X / cellSize, cell.Z / cellSize);
        if (cell.Y == height && cell.X % cellSize == cellSize / 2 && cell.Z % cellSize == cellSize / 2)
            ground[key] = block;
        if (cell.Y == height || data.type == BlockType.Liquid)
            return;
        if (!cells.TryGetValue(key, out var layers))
            cells[key] = layers = new Layer[WorldConstants.WorldBlockSizeY];
        layers[cell.Y] = new(layers[cell.Y].Count + 1, block);
    }

    readonly record struct Layer(int Count, ushort Block);
}
