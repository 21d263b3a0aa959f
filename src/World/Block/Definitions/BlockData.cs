namespace Tamberlyn.World;

/// <summary>The definition of a block type, loaded from assets/DataBase/Blocks.</summary>
public sealed partial class BlockData : BaseData
{
    /// <summary>Index in <see cref="BlockDataBase.blockDb"/>.</summary>
    public int id;
    public string title = "";
    public LocalizationString localizeTitle = new();
    public LocalizationString localizeDescription = new();
    public Currency currency = new();

    /// <summary>Emitted light level, 0 to 15.</summary>
    public byte light;

    /// <summary>How far a liquid of this kind flows.</summary>
    public byte liquidSpread;

    /// <summary>Seconds between the steps in which a liquid flows, fire burns, and a block without support falls.</summary>
    public float tickInterval = BlockTickSystemMK2.updateFreq;

    /// <summary>The damage it takes before it breaks.</summary>
    public float durability;
    public int expBuild;
    public int expDestruction;
    public bool isHideInInventory;
    public InventoryCategory category;
    public BlockType type;
    public BlockMaterial material;
    public BlockPassability passability;
    public BlockTransparency transparency;
    public BlockShape shape;
    public BlockRotation rotation;
    public BlockCollider collider;
    public Template? modelInHand;
    public Texture2D? textureInHand;

    /// <summary>Comes from a content pack and has its own model.</summary>
    public bool isAddonCustomBlock;

    /// <summary>Stays in place without support.</summary>
    public bool isCanFly;

    /// <summary>Blocks that need support may attach to this one.</summary>
    public bool isCanAttachBlocks;

    /// <summary>May stand in a liquid; liquids don't wash it away.</summary>
    public bool isCanExistUnderwater;
    public bool isUseSpecialWallAttachement;
    public bool isRotateObjectOnWallAttached;
    public bool isCanPlaceOnGround;

    /// <summary>Has a looping particle effect.</summary>
    public bool isHasParticles;

    /// <summary>Can fill half a cell, marked by <see cref="CellState.Half"/>.</summary>
    public bool isCanBeHalf;

    /// <summary>The half block that a half cell of this block drops.</summary>
    public DropData? halfDrop;

    /// <summary>Players can use it (doors, gates, hatches, chests). <see cref="CellState.Open"/> marks the opened state.</summary>
    public bool isInteractive;
    public bool isHalfBlock;

    /// <summary>For a half block, the full block it derives from.</summary>
    public BlockData? originalBlock;

    /// <summary>One part of a block that fills several cells.</summary>
    public bool isPartBlock;
    public bool isPartVertical;
    public Vector3Int[] additionalParts = [];

    /// <summary>For liquids: placing one creates a source cell.</summary>
    public bool isWaterSource;
    public DropData[] drops = [];
    public bool isPresentedOnMap;
    public Color mapColor;

    /// <summary>The colour of the block on distant land. Unlike <see cref="mapColor"/>, it follows the texture pack.</summary>
    internal Color distantColor;

    public bool IsLiquidRelated => type is BlockType.Liquid or BlockType.SeaPlant;

    public bool HasAdditionalParts() => additionalParts.Length > 0;

    /// <summary>It flows, needs support or loses its other half, so it is ticked when a neighbor changes.</summary>
    public bool DependsOnNeighbors => IsLiquidRelated || !isCanFly || isPartBlock;

    public override int GetID() => id;
    public override string GetTitle() => title;
    public override string GetTranslatedTitle() =>
        isHalfBlock ? string.Format(LocalizationManager.GetLocalizeData().halfBlockTitle, localizeTitle.Get()) : localizeTitle.Get();
    public override string GetTranslatedDescription() => localizeDescription.Get();
    public override string GetTranslatedDescription(int enchantment) => localizeDescription.Get();
    public override Sprite? GetIcon() => icon;
    public override int GetStack() => 64;
    public override DataType GetDataType() => DataType.Block;
    public override int GetMaxDurability() => 0;
    public override int GetMaterial() => (int)material;
    public override BaseData GetBase() => this;
    public override Currency GetCurrency() => currency;
    public override InventoryCategory GetInventoryCategory() => category;
    public override bool IsHideInInventory() => isHideInInventory;
}
