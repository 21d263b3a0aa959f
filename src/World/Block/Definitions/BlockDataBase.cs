using System.Reflection;

namespace Tamberlyn.World;

/// <summary>
/// The registry of all blocks. A new block needs no field here: its data file states its id.
/// Ids are part of save files and messages between players and never change.
/// </summary>
public sealed partial class BlockDataBase : EngineObject
{
    public const int MAX_BLOCK_ID = 512;

    public const int AirID = 0;
    public const int WaterID = 2;
    public const int LavaID = 5;
    public const int FireID = 6;
    public const int GateStoneID = 179;
    public const int GateWoodID = 180;
    public const int PortalID = 181;
    public const int TorchID = 188;
    public const int DoorID = 194;
    public const int HatchID = 195;
    public const int PressurePlateID = 197;
    public const int DynamiteID = 223;
    public const int WireID = 234;
    public const int AddonFurnaceID = 309;
    public const int LeverID = 235;
    public const int WireTrapID = 236;
    public const int ButtonID = 237;
    public const int ArrowTrapID = 238;
    public const int SpikeTrapID = 239;
    public const int FireWorkID = 240;
    public const int CommandBlockID = 241;
    public const int LuckyBlockId = 249;

    /// <summary>Left by a broken block, and returned for cells outside the world.</summary>
    public const int EmptyID = 255;

    /// <summary>A half block's id is this plus its full block's. Item ids lie below it.</summary>
    public const int FirstHalfBlockId = 1000;

    /// <summary>Indexed by id; null for unused ids. Valid once <see cref="Initialized"/> is true.</summary>
    public static BlockData?[] blockDb = new BlockData?[MAX_BLOCK_ID + 1];
    public static BlockData[] halfBlockDb = [];
    public static BlockShape[] blockShapes = new BlockShape[MAX_BLOCK_ID + 1];
    public static bool[] canBeHalfBlocks = new bool[MAX_BLOCK_ID + 1];

    /// <summary>The ids that code knows and the blocks that have them.</summary>
    internal static readonly (int Id, string Name)[] namedIds =
    [
        (AirID, nameof(air)), (WaterID, nameof(water)), (LavaID, nameof(lava)), (FireID, nameof(fire)), (GateStoneID, nameof(gateStone)), (GateWoodID, nameof(gateWood)),
        (PortalID, nameof(portal)), (TorchID, nameof(torch)), (DoorID, nameof(door)), (HatchID, nameof(hatch)), (PressurePlateID, nameof(plate)),
        (DynamiteID, nameof(dynamite)), (WireID, nameof(wire)), (LeverID, nameof(lever)), (WireTrapID, nameof(wireTrap)), (ButtonID, nameof(button)),
        (ArrowTrapID, nameof(arrowTrap)), (SpikeTrapID, nameof(spikeTrap)), (FireWorkID, nameof(fireworks)), (CommandBlockID, nameof(commandBlock)),
        (LuckyBlockId, nameof(luckyBlock)), (EmptyID, nameof(empty)),
    ];

    static BlockDataBase? instance;

    /// <summary>Every block by id. A block that took the place of others has several ids.</summary>
    public IReadOnlyDictionary<int, BlockData> blocks = new Dictionary<int, BlockData>();

    /// <summary>The half-block definitions.</summary>
    public BlockData[] halfBlocks = [];

    public static bool Initialized { get; private set; }

    public static BlockDataBase Instance => instance ??= Assets.Load<BlockDataBase>("DataBase/BlockDataBase")
        ?? throw new InvalidOperationException("The block registry DataBase/BlockDataBase is missing");

    public static void Initialize() => Instance.InitBlockData();

    /// <summary>The definition of a block or half block, or null.</summary>
    public static BlockData? Get(int id)
    {
        if (id < FirstHalfBlockId)
            return (uint)id < (uint)blockDb.Length ? blockDb[id] : null;
        foreach (var half in halfBlockDb)
            if (half.GetID() == id)
                return half;
        return null;
    }

    public static bool IsLeaf(int id) => id is >= 14 and <= 19;

    public static bool IsGlassCube(int id) => id is >= 89 and <= 98;

    /// <summary>Cobwebs, which are drawn after all other plants.</summary>
    public static bool IsWeb(BlockData block) => block.shape == BlockShape.Plant && block.Name.Contains("Web");

    /// <summary>Builds the tables from <see cref="blocks"/>.</summary>
    public void InitBlockData()
    {
        Initialized = false;
        var table = new BlockData?[MAX_BLOCK_ID + 1];
        foreach (var (id, block) in blocks)
            table[id] = block;
        table[MAX_BLOCK_ID] = table[EmptyID];
        blockDb = table;
        halfBlockDb = halfBlocks;
        foreach (var half in halfBlocks)
            half.id = half.originalBlock!.id + FirstHalfBlockId;
        blockShapes = Array.ConvertAll(table, block => block?.shape ?? BlockShape.Cube);
        canBeHalfBlocks = Array.ConvertAll(table, block => block?.isCanBeHalf ?? false);
        Initialized = true;
    }

    /// <summary>The fields of the blocks that code refers to by name.</summary>
    internal static IReadOnlyList<FieldInfo> BlockFields { get; } =
        [.. typeof(BlockDataBase).GetFields(BindingFlags.Public | BindingFlags.Instance).Where(static field => field.FieldType == typeof(BlockData))];
}
