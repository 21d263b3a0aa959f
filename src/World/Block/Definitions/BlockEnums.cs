namespace Tamberlyn.World;

/// <summary>How many face textures a block has.</summary>
public enum BlockSideCount { One, Three, Six, None, Custom }

/// <summary>The physical kind of a block.</summary>
public enum BlockType { Solid, Liquid, Gaseous, Plasma, SeaPlant }

/// <summary>Determines a block's sounds and which tools are effective on it.</summary>
public enum BlockMaterial { Air, Water, Ice, Snow, Dirt, Grass, Wood, Stone, Glass, Metal }

public enum BlockPassability { Passable, NotPassable }

/// <summary>How a block affects lighting and face culling.</summary>
public enum BlockTransparency { Transparent, SemiTransparent, NotTransparent }

/// <summary>How a block becomes a mesh.</summary>
public enum BlockShape { Cube, Water, Plant, Half, Custom, Fire, SeaPlant }

/// <summary>Which facings a placed block may take.</summary>
public enum BlockRotation { None, XZ, XYZ, Y }

/// <summary>Which neighbors a fence-like block connects to.</summary>
public enum RuledCategory : byte { None, Mechanisms, Fence, Everything, VeticalPipe }

/// <summary>The tile to use when a connection pattern has no mesh of its own.</summary>
public enum RuledMeshFallback : byte { Base, None, One, TwoAdjacent, TwoOpposite, Three, Four }

/// <summary>The collision shape of a block. The gaps in the numbers are the variants of <see cref="BlockColliderInternal"/>.</summary>
public enum BlockCollider
{
    Block = 0,
    Step = 1,
    Wall = 3,
    Fence = 4,
    None = 5,
    Chair = 6,
    HalfBlock = 8,
    Eight = 10,
    Gate = 13,
    Hatch = 15,
    Door = 18,
    Stair = 20,
    Torch = 21,
    Lamp = 23,
    DoubleBlock = 24,
    DoubleBlockDoubleWidght = 25,
}

/// <summary>Collider variants selected by the cell state: opened, upside down or wall-mounted.</summary>
public static class BlockColliderInternal
{
    public const int STEP_INVERSE = 2;
    public const int CHAIR_INVERSE = 7;
    public const int HALF_BLOCK_INVERSE = 9;
    public const int EIGHT_UP = 11;
    public const int GATE_OPENED = 12;
    public const int HATCH_DOWN_OPENED = 14;
    public const int HATCH_UP_OPENED = 16;
    public const int HATCH_UP_CLOSED = 17;
    public const int DOOR_OPENED = 19;
    public const int TORCH_ATTACHED = 22;
}
