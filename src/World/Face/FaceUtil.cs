namespace Tamberlyn.World;

/// <summary>Block side data shared by all meshers: directions, masks, face geometry and culling rules.</summary>
public static partial class FaceUtil
{
    /// <summary>A set of sides: bit 1 &lt;&lt; side.</summary>
    [Flags]
    public enum DirectionBitMask : byte { Left = 1, Right = 2, Bottom = 4, Top = 8, Back = 16, Front = 32 }

    public static readonly Vector3Int V3Left = Vector3Int.Left;
    public static readonly Vector3Int V3Right = Vector3Int.Right;
    public static readonly Vector3Int V3Down = Vector3Int.Down;
    public static readonly Vector3Int V3Top = Vector3Int.Up;
    public static readonly Vector3Int V3Back = Vector3Int.Back;
    public static readonly Vector3Int V3Forward = Vector3Int.Forward;

    /// <summary>Offset to the neighboring cell, indexed by side.</summary>
    public static readonly Vector3Int[] DirectionFaces = [V3Left, V3Right, V3Down, V3Top, V3Back, V3Forward];

    /// <summary>Offsets to a cell itself and to its six neighbors.</summary>
    internal static readonly Vector3Int[] CellAndNeighbors = [default, .. DirectionFaces];

    public static readonly Vector3Int[] DirectionFacesInverse = Array.ConvertAll(DirectionFaces, direction => -direction);

    /// <summary>Neighbour offsets for <see cref="SeaPlantFaces"/>.</summary>
    public static readonly Vector3Int[] SeaPlantDirectionFaces = [V3Left, V3Back, .. DirectionFaces];

    public static readonly Vector3Int[] SeaPlantDirectionFacesInverse = Array.ConvertAll(SeaPlantDirectionFaces, direction => -direction);

    public static readonly byte[] DirectionBitMaskFaces = [1, 2, 4, 8, 16, 32];

    /// <summary>Offset to the neighboring chunk in blocks, indexed by side.</summary>
    public static readonly Vector3Int[] DirectionChunks = Array.ConvertAll(DirectionFaces, direction => direction * 16);

    /// <summary>The four horizontal neighbors.</summary>
    public static readonly Vector3Int[] SideOffsets = [V3Back, V3Left, V3Forward, V3Right];

    public static readonly int SideOffsetsCount = SideOffsets.Length;

    public static readonly Vector3 NormalLeft = V3Left;
    public static readonly Vector3 NormalRight = V3Right;
    public static readonly Vector3 NormalBottom = V3Down;
    public static readonly Vector3 NormalTop = V3Top;
    public static readonly Vector3 NormalBack = V3Back;
    public static readonly Vector3 NormalFront = V3Forward;

    /// <summary>For each cell of a chunk: the sides whose neighbor lies in the same chunk.</summary>
    public static readonly int[] DirectSideFilter = MakeSideFilter();

    /// <summary>For each cell of a chunk: whether all its neighbors are in the same chunk.</summary>
    public static readonly bool[] InsideLocalBlockIds = Array.ConvertAll(DirectSideFilter, sides => sides == 63);

    /// <summary>The cells on the boundary of the current world.</summary>
    public static WorldBoundaryCells WorldEdgedBlockIds { get; private set; } = new(0, 0, 0);

    [ModuleInitializer]
    internal static void ResetBoundaryOnWorldEnd() => WorldLifetime.Ended += static () => WorldEdgedBlockIds = new(0, 0, 0);

    /// <summary>Call it whenever the world size changes.</summary>
    public static void InitWorldEdgedBlockIds() =>
        WorldEdgedBlockIds = new(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ);

    static int[] MakeSideFilter()
    {
        var filter = new int[4096];
        for (var cell = 0; cell < filter.Length; cell++)
            filter[cell] = GetInteriorSides(cell >> 8, 0) | GetInteriorSides(cell >> 4 & 15, 2) | GetInteriorSides(cell & 15, 4);
        return filter;

        static int GetInteriorSides(int coordinate, int side) => (coordinate > 0 ? 1 << side : 0) | (coordinate < 15 ? 2 << side : 0);
    }
}
