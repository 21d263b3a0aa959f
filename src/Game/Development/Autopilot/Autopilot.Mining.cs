using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Breaking blocks with the best tool that the player carries.</summary>
sealed partial class Autopilot
{
    const float BareHandHitDelay = 0.3f;
    const float MiningTimeoutSeconds = 40;

    /// <summary>Longer than any natural block lasts, but something may have come between the player and the block.</summary>
    const float MaxPressSeconds = 12;

    /// <summary>Corners of the faces at which a block that is partly hidden may still be hit.</summary>
    static readonly Vector3[] aimOffsets =
        [default, .. from x in (float[])[0, -1, 1] from y in (float[])[0, 1, -1] from z in (float[])[0, -1, 1] where x != 0 || y != 0 || z != 0 select new Vector3(x, y, z) * 0.42f];

    /// <summary>The damage that one slot's content deals to a block per second.</summary>
    static float GetMiningSpeed(BaseData? data, BlockData block) => data switch
    {
        ItemToolsData tool => Math.Max(1, block.material switch
        {
            BlockMaterial.Dirt => tool.dirtDamage,
            BlockMaterial.Wood => tool.woodDamage,
            BlockMaterial.Stone => tool.stoneDamage,
            BlockMaterial.Metal => tool.metalDamage,
            _ => 1,
        }) / tool.hitDelay,
        ItemWeaponData weapon => 1 / weapon.hitDelay,
        _ => 1 / BareHandHitDelay,
    };

    static Slot? FindTool(BlockData block) => Carried.Where(static slot => slot.baseData is ItemToolsData)
        .Where(slot => GetMiningSpeed(slot.baseData, block) > 1 / BareHandHitDelay).MaxBy(slot => GetMiningSpeed(slot.baseData, block));

    static float GetDigSeconds(Vector3Int cell) => Terrain.CanDig(cell) && Terrain.GetBlock(cell) is { } block
        ? 0.3f + block.durability / GetMiningSpeed(FindTool(block)?.baseData, block) : float.PositiveInfinity;

    /// <summary>Where to aim from the eyes to hit the block, or null if it is hidden.</summary>
    static Vector3? FindAim(Vector3 eyes, Vector3Int cell)
    {
        var center = BlockRaycast.GetAimBoxes(cell) is [var box, ..] ? box.posCorner + box.fullSize / 2 : cell;
        foreach (var offset in aimOffsets)
            if (Local.Actions.GetHitInfo(new Ray(eyes, Vector3.Normalize(center + offset - eyes))) is { isHitBlock: true } hit && hit.blockDestroyPos == cell)
                return center + offset;
        return null;
    }

    IEnumerator Break(Vector3Int cell)
    {
        yield return TryBreak(cell);
        if (BlockUtil.IsNotAir(BlockProvider.Get(cell)))
            throw new DriveException($"{Terrain.GetBlock(cell)?.Name} at {cell} was not broken from {PlayerCell}: {DescribeAim()}");
    }

    /// <summary>Breaks the block, and before it whatever natural blocks hide it. Gives up if that takes too long.</summary>
    IEnumerator TryBreak(Vector3Int cell)
    {
        for (var deadline = Time.Now + MiningTimeoutSeconds; BlockUtil.IsNotAir(BlockProvider.Get(cell)) && !Terrain.IsWater(cell) && !Player.stateData.isUnderwater && Time.Now < deadline;)
        {
            yield return Defend();
            yield return view.LookAt(FindAim(ViewControl.View.Position, cell) ?? cell);
            var hit = GetAimed();
            if (!hit.isHitBlock || hit.blockDestroyPos != cell && !Terrain.CanDig(hit.blockDestroyPos) && !IsPlant(hit.blockDestroyPos))
                yield break;
            yield return HoldBestTool(hit.interactedBlockData!);
            SetButton(0, true);
            yield return WaitUntil(() => BlockProvider.Get(hit.blockDestroyPos) != hit.interactedBlockId || FindThreat() is not null || !HoldsBestTool(hit.interactedBlockData!), MaxPressSeconds);
            SetButton(0, false);
            yield return null;
        }
    }

    static bool HoldsBestTool(BlockData block) => GetMiningSpeed(Local.HandData, block) >= GetMiningSpeed(FindTool(block)?.baseData, block);

    IEnumerator HoldBestTool(BlockData block)
    {
        if (HoldsBestTool(block))
            yield break;
        yield return FindTool(block) is { } tool ? HoldSlot(tool) : EmptyHand();
    }
}
