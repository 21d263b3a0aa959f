namespace Tamberlyn.Game;

/// <summary>Tracks the damage of one block and renders its cracks. The block regenerates when it is no longer hit.</summary>
public sealed partial class BlockDamageScript : Component
{
    /// <summary>The kind of tool that suits a block.</summary>
    public enum Type { Dirt, Wood, Stone, Metal, Other }

    /// <summary>Seconds after the last hit.</summary>
    const float regenerateDelay = 1;

    public Vector3Int blockPosToBreak;
    public BlockData blockData = null!;
    public float maxDurability;
    public float durability;
    public Type type;

    float touchTime;
    MeshFilter mf = null!;
    MeshRenderer mr = null!;

    /// <summary>One per instance, because each block has its own light value.</summary>
    Material material = null!;

    /// <summary>Raised with the id and cell of each block that the local player breaks.</summary>
    public static event Action<int, Vector3Int>? OnBlockDestroyed;

    /// <summary>The crack stage that is shown, 0 to 9; -1 while the block is undamaged.</summary>
    public int materialId { get; private set; } = -1;

    /// <summary>Removes all cells of the block, and a block on top of it that needs support. Water above flows in.</summary>
    public static void RemoveBlock(Vector3Int cell)
    {
        var (id, aboveId) = (BlockProvider.GetIgnorePerlin(cell), BlockProvider.GetIgnorePerlin(cell + Vector3Int.Up));
        if (BlockDataBase.Get(id) is not { } block)
            return;
        ReplaceBlocks(cell, block);
        if (BlockDataBase.Get(aboveId) is { isCanFly: false } unsupported && !(block.isPartBlock && aboveId == id))
            ReplaceBlocks(BlockParts.FindMainCell(cell + Vector3Int.Up), unsupported);
    }

    /// <summary>Returns true if the hit breaks the block. A protected block takes no damage.</summary>
    public bool TakeDamage(float damage)
    {
        touchTime = Time.Now + regenerateDelay;
        if (PlayerActions.RefuseBreaking(blockPosToBreak))
            return false;
        durability -= damage;
        if (durability <= 0)
            return true;
        UpdateMaterial();
        return false;
    }

    public void BreakBlock()
    {
        Remove();
        RemoveBlock(blockPosToBreak);
        if (WorldEntity.Instance is { modeData.noBuilding: false })
            SocialManager.AddDestroyScore();
    }

    internal BlockDamageScript Init(Vector3Int cell)
    {
        blockPosToBreak = cell;
        blockData = BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell))!;
        maxDurability = durability = blockData.durability;
        touchTime = Time.Now + regenerateDelay;
        type = blockData.material switch
        {
            BlockMaterial.Dirt => Type.Dirt,
            BlockMaterial.Wood => Type.Wood,
            BlockMaterial.Stone => Type.Stone,
            BlockMaterial.Metal => Type.Metal,
            _ => Type.Other,
        };
        (mf, mr) = (SceneObject.Add<MeshFilter>(), SceneObject.Add<MeshRenderer>());
        mr.SharedMaterial = material = new Material(Shader.Find("Cracks"));
        mr.Enabled = false;
        BlockSelector.ChangeShape(mf, cell);
        return this;
    }

    protected override void OnFrame()
    {
        var isHealing = touchTime < Time.Now;
        if (isHealing)
            durability += Time.Delta * maxDurability;
        if (isHealing && durability >= maxDurability || BlockProvider.GetIgnorePerlin(blockPosToBreak) != blockData.id)
        {
            Remove();
            return;
        }
        if (isHealing)
            UpdateMaterial();
        if (blockData.isInteractive)
            BlockSelector.ChangeShape(mf, blockPosToBreak);
    }

    protected override void OnDestroy() => Destroy(material);

    static void ReplaceBlocks(Vector3Int cell, BlockData block)
    {
        var state = BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z);
        // The other cell goes first, so that water above a door reaches both.
        if (block.isPartBlock && !block.HasAdditionalParts() && BlockParts.GetPartner(cell, state, block) is var partner && BlockProvider.GetIgnorePerlin(partner) == block.id)
            ClearCell(partner);
        ClearCell(cell);
        SafeEvent.Raise(OnBlockDestroyed, block.id, cell);
    }

    static void ClearCell(Vector3Int cell)
    {
        var above = cell + Vector3Int.Up;
        if (BlockProvider.GetIgnorePerlin(above) == BlockDataBase.WaterID)
            NetworkManager.SendUpdateBlockOthers(cell, CellState.WithLevel(0, BlockProvider.GetWaterHeight(above.X, above.Y, above.Z)), BlockDataBase.WaterID, dropReplaced: true);
        else
            NetworkManager.SendUpdateBlockOthers(cell, 0, BlockDataBase.EmptyID, dropReplaced: true);
    }

    void UpdateMaterial()
    {
        var stages = BlockDamageSystem.Instance.crackStages;
        var stage = Math.Clamp((int)((1 - durability / maxDurability) * stages.Length), 0, stages.Length - 1);
        if (stage == materialId)
            return;
        materialId = stage;
        material.MainTexture = stages[stage];
        material.SetFloat("_Light", GetLight());
        mr.Enabled = true;
    }

    /// <summary>The maximum light of the cell and its neighbors, because an opaque block's own cell is dark.</summary>
    float GetLight()
    {
        var light = LightDayNight.GetMaxLight(blockPosToBreak);
        foreach (var side in FaceUtil.DirectionFaces)
            light = Math.Max(light, LightDayNight.GetMaxLight(blockPosToBreak + side));
        return light;
    }

    void Remove()
    {
        BlockDamageSystem.Instance.RemoveBlockDamage(blockPosToBreak);
        Enabled = false;
        Destroy(SceneObject);
    }
}
