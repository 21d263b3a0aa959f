namespace Tamberlyn.Game;

/// <summary>Tracks the damage of one block and renders its cracks. The block regenerates when it is no longer hit.</summary>
public sealed class BlockDamageScript : Component
{
    /// <summary>Seconds after the last hit.</summary>
    const float regenerateDelay = 1;

    /// <summary>Slightly larger than a block, to avoid z-fighting.</summary>
    const float OverlayScale = 1.004f;

    public Vector3Int blockPosToBreak;
    public BlockData blockData = null!;
    public float maxDurability;
    public float durability;

    float touchTime;
    int materialId = -1;
    MeshRenderer mr = null!;

    /// <summary>A copy per instance, because each block has its own light value.</summary>
    Material material = null!;

    /// <summary>Raised with the block's id and cell.</summary>
    public static event Action<int, Vector3Int>? OnBlockDestroyed;

    /// <summary>Returns true if the hit breaks the block.</summary>
    public bool TakeDamage(float damage)
    {
        touchTime = Time.Now + regenerateDelay;
        durability -= damage;
        if (durability <= 0)
            return true;
        UpdateMaterial();
        return false;
    }

    /// <summary>Removes all cells of the block and any unsupported block on top of it. Water above flows in.</summary>
    public void BreakBlock()
    {
        Remove();
        RemoveBlock(blockPosToBreak, blockData);
        var above = blockPosToBreak + Vector3Int.Up;
        if (BlockDataBase.Get(BlockProvider.GetIgnorePerlin(above)) is { isCanFly: false, type: not BlockType.Liquid } unsupported)
            RemoveBlock(above, unsupported);
    }

    internal BlockDamageScript Init(Vector3Int cell)
    {
        blockPosToBreak = cell;
        blockData = BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell))!;
        maxDurability = durability = blockData.durability;
        touchTime = Time.Now + regenerateDelay;
        SceneObject.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Cube;
        material = BlockDamageSystem.Instance.destructionMaterials[0].Copy();
        mr = SceneObject.Add<MeshRenderer>();
        mr.SharedMaterials = [material];
        mr.Enabled = false;
        Transform.LocalScale = new Vector3(OverlayScale);
        return this;
    }

    protected override void OnFrame()
    {
        if (touchTime >= Time.Now)
            return;
        durability += Time.Delta * maxDurability;
        if (durability >= maxDurability)
            Remove();
        else
            UpdateMaterial();
    }

    void UpdateMaterial()
    {
        var materials = BlockDamageSystem.Instance.destructionMaterials;
        var stage = Math.Clamp((int)((1 - durability / maxDurability) * materials.Length), 0, materials.Length - 1);
        if (stage == materialId)
            return;
        materialId = stage;
        material.CopyPropertiesFrom(materials[stage]);
        material.SetFloat("_Light", GetLight());
        mr.Enabled = true;
    }

    /// <summary>The maximum light of the cell and its neighbours, because an opaque block's own cell is dark.</summary>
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
        Destroy(SceneObject);
    }

    static void RemoveBlock(Vector3Int cell, BlockData block)
    {
        foreach (var part in FindCells(cell, block))
        {
            var above = part + Vector3Int.Up;
            var hasWaterAbove = BlockProvider.GetIgnorePerlin(above) == BlockDataBase.WaterID;
            NetworkManager.SendUpdateBlockOthers(part, (byte)(hasWaterAbove ? CellState.WithLevel(0, BlockProvider.GetWaterHeight(above.X, above.Y, above.Z)) : 0),
                hasWaterAbove ? (ushort)BlockDataBase.WaterID : (ushort)BlockDataBase.EmptyID, dropReplaced: true);
            OnBlockDestroyed?.Invoke(block.id, part);
        }
        // Block ticks remove the other cells of a multi-cell block.
        if (block.HasAdditionalParts())
            TickSystemProvider.TickSystem?.AddBlockTickAndNeighbors(cell, (ushort)block.id);
    }

    /// <summary>The block's cells. The hit cell comes last, so that only it plays particles and sound.</summary>
    static IEnumerable<Vector3Int> FindCells(Vector3Int cell, BlockData block)
    {
        if (block is { isPartBlock: true } && !block.HasAdditionalParts())
        {
            var state = BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z);
            var isSecondaryPart = CellState.IsSecondaryPart(state);
            var other = cell + (block.isPartVertical ? isSecondaryPart ? Vector3Int.Down : Vector3Int.Up : FaceUtil.SideOffsets[CellState.GetQuarterTurns(state)]);
            if (BlockProvider.GetIgnorePerlin(other) == block.id)
                yield return other;
        }
        yield return cell;
    }
}
