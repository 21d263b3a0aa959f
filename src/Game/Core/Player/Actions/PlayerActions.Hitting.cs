namespace Tamberlyn.Game;

/// <summary>Hitting what is aimed at. Blocks break at once in creative play, and by accumulated damage otherwise.</summary>
public sealed partial class PlayerActions
{
    const float SelectorSeconds = 1;

    /// <summary>For this long after a hit on a block, the player counts as mining.</summary>
    const float MiningSeconds = 1;

    public BlockSelector? blockSelector;

    /// <summary>Without a crosshair, the block selector shows until this time.</summary>
    public float blockSelectorTime;
    float miningEndTime;

    /// <summary>An entity within reach wins over a block. A hold with a ranged weapon charges it instead.</summary>
    void HitSomething(HitInfo hitInfo)
    {
        if (!CanHit() || IsExcluded(hitInfo.blockDestroyPos, destroyRestrictedToBlock))
            return;
        if (hitInfo.isHoldClick)
            TryCharge();
        if (rangedInfo.IsCharging() || hitInfo.isUseOnly)
            return;
        if (hitInfo.isHitEntity || !hitInfo.isHitBlock)
        {
            HitEntity(hitInfo);
            return;
        }
        // First, because the tool may break. On blocks, no weapon is slower than the bare hand.
        var attackDelay = GetItemSpeed();
        AnimateHitWithCd(Math.Min(attackDelay, PlayerEntity.BareHandHitDelay));
        if (hitInfo.blockDestroyPos.Y <= 0 || !TryLockInteraction(Interaction.Mining))
            return;
        ActionHitBlock(hitInfo);
        if (GetHitRadius() > 0 && ActionHitEntity(hitInfo with { hit = hitInfo.hit with { Point = hitInfo.absoluteBuildingPos } }))
            _lastHit = Time.Now + attackDelay;
    }

    /// <summary>The damage of one hit on a block. Only a tool that suits the block gains from its enchantment.</summary>
    float GetToolDamage(BlockDamageScript.Type type)
    {
        var damage = (player.HandData as ItemToolsData, type) switch
        {
            ({ } tool, BlockDamageScript.Type.Dirt) => tool.dirtDamage,
            ({ } tool, BlockDamageScript.Type.Wood) => tool.woodDamage,
            ({ } tool, BlockDamageScript.Type.Stone) => tool.stoneDamage,
            ({ } tool, BlockDamageScript.Type.Metal) => tool.metalDamage,
            _ => Entity.configData.baseDamage,
        };
        return MiningCoefficient * (damage >= 2 ? damage + GetEnchantmentEffect(player.HandSlot) : damage);
    }

    /// <summary>One hit on the block, without cooldown or swing.</summary>
    public void ActionHitBlock(HitInfo hitInfo)
    {
        if (hitInfo.interactedBlockData is not { } block)
            return;
        miningEndTime = Time.Now + MiningSeconds;
        // All cells of a block share one damage record.
        var cell = BlockParts.FindMainCell(hitInfo.blockDestroyPos);
        if (!Entity.IsCreativePlay)
            DamageBlock(hitInfo, cell, block);
        else if (hitInfo.isHoldClick && !RefuseBreaking(cell))
            BlockDamageScript.RemoveBlock(cell);
    }

    void DamageBlock(HitInfo hitInfo, Vector3Int cell, BlockData block)
    {
        var damage = BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell);
        if (damage.TakeDamage(GetToolDamage(damage.type)))
        {
            damage.BreakBlock();
            player.AddExpirience(block.expDestruction);
            player.playerInterface.destructionView?.Hide();
            blockSelectorTime = Time.Now - SelectorSeconds;
        }
        else
        {
            player.playerInterface.destructionView?.Show(damage);
            blockSelectorTime = Time.Now + SelectorSeconds;
            BlockUtil.SpawnSmallBlockParticles(hitInfo.interactedBlockId, hitInfo.blockBuildPos, hitInfo.absoluteBuildingPos);
        }
        TryDamageItemInHand(hitInfo);
        Entity.sounds.PlayRandomAudio(block.impact);
    }
}
