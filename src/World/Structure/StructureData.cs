namespace Tamberlyn.World;

/// <summary>
/// A box of blocks with its pivot: trees, houses, ruins, clouds, templates. Cells are stored with z fastest, then y, then x;
/// block id 255 leaves the world as it is, 0 carves.
/// </summary>
public sealed partial class StructureData : EngineObject
{
    /// <summary>Placement requirement of a cave structure.</summary>
    public enum CaveRequirment : byte { NONE, RequireNode, RequireCave, ConnectedToCave, InCaveCenter }

    /// <summary>Block ids in the legacy (v1) format, one byte per cell.</summary>
    public byte[]? _dataBacking;
    public ushort[] dataV2 = [];
    public bool dataWasGenerated;

    /// <summary>The state byte of each cell; empty when all are 0.</summary>
    public byte[] rotation = [];
    public int sizeX;
    public int sizeY;
    public int sizeZ;
    public int pivotX;
    public int pivotY;
    public int pivotZ;

    /// <summary>A ship's lowest layers, which are under water when it floats.</summary>
    public int draught;
    public bool useLegacyIDs = true;
    public bool forced;

    /// <summary>World generation flattens the terrain under the structure.</summary>
    public bool requireGroundFlattening;

    /// <summary>Drawn as one box instead of block by block.</summary>
    public bool useSimpleStructureMesher;

    /// <summary>Loot for each chest in it.</summary>
    public DropData[] chestItems = [];
    public InhabitantData.CharacterProbability[] characterList = [];
    public InhabitantData[] creatureList = [];
    public CaveRequirment caveRequirment;
    public Vector3Int gridSize;

    /// <summary>In a village, the cells of market stalls, counted from the corner. Traders stand there and face -z.</summary>
    public Vector3Int[] stalls = [];

    /// <summary>In the former version of a structure: the name of its successor, and the first <see cref="GenerationSettings.version"/> that builds that one.</summary>
    public string replacedBy = "";
    public int replacedIn;

    /// <summary>What older worlds have in its place.</summary>
    internal StructureData? predecessor;

    public ushort[] data { get => dataV2; set => dataV2 = value; }

    public Vector3Int SizeXYZ => new(sizeX, sizeY, sizeZ);

    public Vector3Int PivotXYZ => new(pivotX, pivotY, pivotZ);

    /// <summary>In the order of the block data.</summary>
    public CellBox Cells => CellBox.OfSize(SizeXYZ);

    public int IndexOf(int x, int y, int z) => (x * sizeY + y) * sizeZ + z;

    public int IndexOf(Vector3Int cell) => IndexOf(cell.X, cell.Y, cell.Z);

    /// <summary>The structure as worlds of this <see cref="GenerationSettings.version"/> have it.</summary>
    public StructureData ForVersion(int version) => predecessor is { } former && version < former.replacedIn ? former.ForVersion(version) : this;

    /// <summary>The state of the cell at an index of the block data.</summary>
    public byte GetState(int index) => rotation.Length > 0 ? rotation[index] : (byte)0;

    /// <summary>Puts the pivot in the middle of the floor.</summary>
    public void FixOffsets() => (pivotX, pivotY, pivotZ) = (sizeX / 2, 0, sizeZ / 2);
}
