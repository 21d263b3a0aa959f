using System.Buffers;

namespace Tamberlyn.Game;

/// <summary>
/// The ground and buildings in a part of the world, as they will be once its chunks are loaded, with their light. Rooms that can't be seen into are filled,
/// so that only the outside is left to draw.
/// </summary>
sealed class BuildingCells : IDisposable
{
    /// <summary>Solid ground that is never drawn.</summary>
    public const ushort Ground = ushort.MaxValue;

    /// <summary>Only so many layers of the ground can be seen.</summary>
    public const int GroundLayers = 3;

    /// <summary>The bed of waters and lava is lower than the ground that is drawn beside it.</summary>
    const int LowerGround = 2;

    /// <summary>Towards the border of the drawn ground, lamplight on it is at most this level for each block. The distant land has none.</summary>
    const int LampFade = 3;

    const int FullLight = 15;

    /// <summary>What is higher isn't a room, but the air below a platform in the sky.</summary>
    const int MaxRoomHeight = 32;

    [ThreadStatic] static List<int>? threadQueue;

    readonly ushort[] blocks;
    readonly byte[] states, lights, traits;

    /// <summary>Only used during <see cref="Complete"/>, so all cells of a thread share it.</summary>
    List<int> queue = null!;

    /// <summary>For each column, the height of the cell on the natural ground; 0 without ground.</summary>
    readonly int[] surfaces;

    /// <summary>For each column, whether its ground is drawn.</summary>
    readonly bool[] hasGround;

    readonly int[] steps;

    /// <param name="origin">The position of the first cell.</param>
    /// <param name="size">The number of cells along each axis.</param>
    public BuildingCells(Vector3Int origin, Vector3Int size)
    {
        (Origin, Size) = (origin, size);
        var count = size.X * size.Y * size.Z;
        blocks = ArrayPool<ushort>.Shared.Rent(count);
        (states, lights, traits) = (RentBytes(), RentBytes(), RentBytes());
        blocks.AsSpan(0, count).Clear();
        (surfaces, hasGround) = (new int[size.X * size.Z], new bool[size.X * size.Z]);
        steps = [StepX, -StepX, StepY, -StepY, 1, -1];

        byte[] RentBytes()
        {
            var array = ArrayPool<byte>.Shared.Rent(count);
            array.AsSpan(0, count).Clear();
            return array;
        }
    }

    /// <summary>What light and sight do in a cell. The outermost cells have none of these, so that nothing leaves the box.</summary>
    [Flags]
    enum Traits : byte { PassesLight = 1, IsOpen = 2, IsOutside = 4, IsGround = 8, IsRoom = 16 }

    public Vector3Int Origin { get; }

    public Vector3Int Size { get; }

    /// <summary>The step from a cell's index to that of its neighbor. Along z it is 1.</summary>
    public int StepX => Size.Y * Size.Z;

    public int StepY => Size.Z;

    public int IndexOf(Vector3Int cell) => cell.X * StepX + cell.Y * StepY + cell.Z;

    public ushort GetBlock(int index) => blocks[index];

    public byte GetState(int index) => states[index];

    /// <summary>Sunlight in the low four bits, block light in the high ones.</summary>
    public byte GetLight(int index) => lights[index];

    /// <summary>Whether the cell is the surface of the natural ground.</summary>
    public bool IsGround(int index) => Has(index, Traits.IsGround);

    /// <summary>Whether the cell is in a room and was filled.</summary>
    public bool IsRoom(int index) => Has(index, Traits.IsRoom);

    public void Dispose()
    {
        ArrayPool<ushort>.Shared.Return(blocks);
        ArrayPool<byte>.Shared.Return(states);
        ArrayPool<byte>.Shared.Return(lights);
        ArrayPool<byte>.Shared.Return(traits);
    }

    /// <summary>Fills a column of cells with the natural ground.</summary>
    /// <param name="x">The column within the box.</param>
    /// <param name="z">The column within the box.</param>
    /// <param name="isBuilt">Whether the ground is drawn.</param>
    /// <param name="lowestVisible">The height down to which it can be seen, if that is deeper than <see cref="GroundLayers"/>.</param>
    public void AddGround(int x, int z, bool isBuilt, int lowestVisible = int.MaxValue)
    {
        var (worldX, worldZ) = (Origin.X + x, Origin.Z + z);
        if (BlockUtil.IsOutsideWorld(worldX, worldZ))
            return;
        int height = PerlinNoise.GetHeightMap(worldX, worldZ);
        var isShown = isBuilt && height >= PerlinNoise.WaterLevel;
        var top = (isShown ? height : height < PerlinNoise.WaterLevel ? height - LowerGround : Math.Min(height, DistantLandMesher.SampleHeight(worldX, worldZ))) - Origin.Y;
        (surfaces[x * Size.Z + z], hasGround[x * Size.Z + z]) = (Math.Clamp(top + 1, 0, Size.Y - 1), isShown);
        for (var y = 0; y <= Math.Min(top, Size.Y - 1); y++)
            blocks[x * StepX + y * StepY + z] = isShown && y > Math.Min(top, lowestVisible - Origin.Y) - GroundLayers ? GetGroundBlock(worldX, Origin.Y + y, worldZ, height) : Ground;
    }

    static ushort GetGroundBlock(int x, int y, int z, int height) =>
        BlockProvider.GetGenerated(x, y, z) is not BlockDataBase.AirID and var surface ? surface : (ushort)(BlockProvider.FindLayer(y, height, sandWidth: 0)?.blockData?.id ?? Ground);

    public void AddHouse(VillageStructure house, VillageData? village) => house.WriteTo(Origin, Size, village, (cell, block, state) =>
    {
        var index = IndexOf(cell - Origin);
        (blocks[index], states[index]) = (block, state);
    });

    public void SetBlock(int x, int y, int z, ushort block, byte state)
    {
        var index = x * StepX + y * StepY + z;
        (blocks[index], states[index]) = (block, state);
    }

    /// <summary>Lights all cells and fills the closed rooms. Call this after the last change.</summary>
    public void Complete()
    {
        queue = threadQueue ??= [];
        for (var x = 1; x < Size.X - 1; x++)
            for (var y = 1; y < Size.Y - 1; y++)
                for (var z = 1; z < Size.Z - 1; z++)
                {
                    var index = x * StepX + y * StepY + z;
                    traits[index] = (byte)GetTraits(blocks[index], states[index]);
                    if (y == surfaces[x * Size.Z + z] - 1 && hasGround[x * Size.Z + z] && blocks[index] == BlockProvider.GetGenerated(Origin.X + x, Origin.Y + y, Origin.Z + z))
                        traits[index] |= (byte)Traits.IsGround;
                }
        CoverGroundEdges();
        AddLamps();
        Spread(shift: 4);
        FadeLamps();
        AddSun();
        Spread(shift: 0);
        FindOutside();
        FillRooms();
    }

    /// <summary>Where the ground ends above the distant land, its side looks like that land: without deeper layers such as dirt.</summary>
    void CoverGroundEdges()
    {
        for (var x = 1; x < Size.X - 1; x++)
            for (var z = 1; z < Size.Z - 1; z++)
            {
                var column = x * Size.Z + z;
                var top = x * StepX + (surfaces[column] - 1) * StepY + z;
                if (!hasGround[column] || hasGround[column - 1] && hasGround[column + 1] && hasGround[column - Size.Z] && hasGround[column + Size.Z] || !IsGround(top))
                    continue;
                for (var y = Math.Max(surfaces[column] - GroundLayers, 0); y < surfaces[column] - 1; y++)
                    if (x * StepX + y * StepY + z is var index && blocks[index] != BlockDataBase.AirID)
                        blocks[index] = blocks[top];
            }
    }

    static Traits GetTraits(ushort block, byte state)
    {
        if (block == Ground || !LightGeneration.IsLightPassOrHalf(block, state))
            return 0;
        var isOpen = BlockDataBase.Get(block) is not { } data || data.shape is BlockShape.Plant or BlockShape.Fire
            || data is { shape: BlockShape.Custom, collider: BlockCollider.None or BlockCollider.Fence or BlockCollider.Gate or BlockCollider.Torch or BlockCollider.Lamp or BlockCollider.Chair };
        return isOpen || block == BlockDataBase.AirID ? Traits.PassesLight | Traits.IsOpen : Traits.PassesLight;
    }

    bool Has(int index, Traits trait) => (traits[index] & (int)trait) != 0;

    bool HasNeighbor(int index, Traits trait, Traits without = 0)
    {
        foreach (var step in steps)
            if (Has(index + step, trait) && !Has(index + step, without))
                return true;
        return false;
    }

    void AddLamps()
    {
        queue.Clear();
        for (var index = 0; index < StepX * Size.X; index++)
            if (blocks[index] is not (BlockDataBase.AirID or Ground) and var block && BlockDataBase.Get(block) is { light: not 0 } lamp && (!lamp.isMechanism || states[index] >= CellState.LevelMask))
            {
                lights[index] = (byte)(lamp.light << 4);
                queue.Add(index);
            }
    }

    void FadeLamps()
    {
        for (var x = 0; x < Size.X; x++)
            for (var z = 0; z < Size.Z; z++)
                if (surfaces[x * Size.Z + z] is > 0 and var y && x * StepX + y * StepY + z is var index && lights[index] >> 4 is > 0 and var level)
                    lights[index] = (byte)(Math.Min(level, GetBorderDistance(x, z) * LampFade) << 4);
    }

    /// <summary>The distance from a column to the nearest one whose ground isn't drawn, if it is near enough for <see cref="LampFade"/>.</summary>
    int GetBorderDistance(int x, int z)
    {
        for (var distance = 0; distance < FullLight / LampFade; distance++)
            for (var i = Math.Max(x - distance, 0); i <= Math.Min(x + distance, Size.X - 1); i++)
                if (hasGround.AsSpan(i * Size.Z + Math.Max(z - distance, 0), Math.Min(z + distance, Size.Z - 1) - Math.Max(z - distance, 0) + 1).Contains(false))
                    return distance;
        return FullLight / LampFade;
    }

    void AddSun()
    {
        queue.Clear();
        for (var x = 0; x < Size.X; x++)
            for (var z = 0; z < Size.Z; z++)
            {
                var isFalling = true;
                for (var y = Size.Y - 1; y >= 0 && isFalling; y--)
                {
                    var index = x * StepX + y * StepY + z;
                    if (blocks[index] == Ground || !LightGeneration.IsLightPassOrHalf(blocks[index], states[index]))
                        break;
                    lights[index] |= FullLight;
                    traits[index] |= (byte)Traits.IsOutside;
                    isFalling = LightGeneration.IsSunPass(blocks[index]);
                }
            }
        // Only cells beside a shaded one spread their light.
        for (var index = StepX; index < StepX * (Size.X - 1); index++)
            if ((lights[index] & FullLight) == FullLight && (IsShaded(index - StepX) || IsShaded(index + StepX) || IsShaded(index - 1) || IsShaded(index + 1) || IsShaded(index - StepY)))
                queue.Add(index);

        bool IsShaded(int index) => Has(index, Traits.PassesLight) && (lights[index] & FullLight) != FullLight;
    }

    void Spread(int shift)
    {
        for (var next = 0; next < queue.Count; next++)
        {
            var level = (lights[queue[next]] >> shift & FullLight) - 1;
            if (level <= 0)
                continue;
            foreach (var step in steps)
            {
                var index = queue[next] + step;
                if ((uint)index >= (uint)(StepX * Size.X) || !Has(index, Traits.PassesLight) || (lights[index] >> shift & FullLight) >= level)
                    continue;
                lights[index] = (byte)(lights[index] & FullLight << 4 - shift | level << shift);
                queue.Add(index);
            }
        }
    }

    /// <summary>Marks all cells that can be reached from the open air without passing a door or a window.</summary>
    void FindOutside()
    {
        for (var x = 1; x < Size.X - 1; x++)
            for (var z = 1; z < Size.Z - 1; z++)
                for (int y = 1, height = 0; y < Size.Y - 1; y++)
                {
                    var index = x * StepX + y * StepY + z;
                    height = Has(index, Traits.IsOpen) ? height + 1 : 0;
                    if (height == MaxRoomHeight)
                        traits[index] |= (byte)Traits.IsOutside;
                }
        queue.Clear();
        for (var index = StepX; index < StepX * (Size.X - 1); index++)
            if (Has(index, Traits.IsOutside) && HasNeighbor(index, Traits.IsOpen, without: Traits.IsOutside))
                queue.Add(index);
        for (var next = 0; next < queue.Count; next++)
            foreach (var step in steps)
                if (queue[next] + step is var index && (uint)index < (uint)(StepX * Size.X) && Has(index, Traits.IsOpen) && !Has(index, Traits.IsOutside))
                {
                    traits[index] |= (byte)Traits.IsOutside;
                    queue.Add(index);
                }
    }

    /// <summary>The block of the floor fills the room. It is seen through the windows, in the light of the room.</summary>
    void FillRooms()
    {
        for (var x = 1; x < Size.X - 1; x++)
            for (var z = 1; z < Size.Z - 1; z++)
            {
                var floor = Ground;
                for (var y = 1; y < Size.Y - 1; y++)
                {
                    var index = x * StepX + y * StepY + z;
                    if (!Has(index, Traits.PassesLight))
                        floor = blocks[index];
                    else if (!Has(index, Traits.IsOutside) && !HasNeighbor(index, Traits.IsOutside))
                        (blocks[index], states[index], traits[index]) = (floor, 0, (byte)(traits[index] | (int)Traits.IsRoom));
                }
            }
    }
}
