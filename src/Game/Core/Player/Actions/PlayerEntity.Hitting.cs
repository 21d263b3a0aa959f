/*
 * Carries out one hit on the targeted cell. HitBlock enforces the delay and the restrictions, then
 * adds damage to the entry that BlockDamageSystem keeps for the cell chosen by FindDamagedCell. If
 * that damage is enough the block breaks and gives experience, otherwise particles and an impact
 * sound show the hit.
 */
namespace Tamberlyn.Game;

/// <summary>Breaking blocks: instantly in creative mode, by accumulated damage otherwise.</summary>
public sealed partial class PlayerEntity
{
    void HitBlock(HitInfo hit)
    {
        var cell = hit.blockDestroyPos;
        if (!CanHit() || IsExcluded(cell, destroyRestrictedToBlock))
            return;
        // Holds the time after which CanHit allows the next hit: one at 10.0 blocks others until
        // 10.3. A swing at nothing costs the delay too.
        _lastHit = Time.Now + _blockHitDelay;
        AnimateHit();
        if (!hit.isHitBlock)
            Audio_Attack();
        if (!hit.isHitBlock || cell.Y <= 0 || WorldEntity.Instance is not { modeData: { noBuilding: false } rules })
            return;
        var id = BlockProvider.GetIgnorePerlin(cell);
        if (BlockDataBase.Get(id) is not { } block)
            return;
        var damage = BlockDamageSystem.Instance.GetOrCreateBlockDamage(FindDamagedCell(cell, block));
        // Where creative play is allowed, the full durability is dealt at once, so the first hit
        // breaks the block.
        if (damage.TakeDamage(rules.noCreative ? configData.baseDamage : damage.maxDurability))
        {
            damage.BreakBlock();
            AddExpirience(block.expDestruction);
            return;
        }
        BlockUtil.SpawnSmallBlockParticles(id, hit.blockBuildPos, hit.absoluteBuildingPos);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(block.impact, cell);
    }

    /// <summary>Both cells of a door or bed share one damage value, stored on the second cell.</summary>
    static Vector3Int FindDamagedCell(Vector3Int cell, BlockData block)
    {
        var state = BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z);
        if (!block.isPartBlock || block.HasAdditionalParts() || CellState.IsSecondaryPart(state))
            return cell;
        // Must match the second cell that TryPlaceBlock chooses, or the two halves would collect
        // damage separately.
        return cell + (block.isPartVertical ? Vector3Int.Up : FaceUtil.SideOffsets[CellState.GetQuarterTurns(state)]);
    }
}
