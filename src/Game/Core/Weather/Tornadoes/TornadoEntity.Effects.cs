namespace Tamberlyn.Game;

/// <summary>Breaks the blocks in the funnel and throws creatures and villagers. Master only.</summary>
public sealed partial class TornadoEntity
{
    /// <summary>The damage that each block in the funnel has taken. A block that leaves the funnel starts again from zero.</summary>
    Dictionary<Vector3Int, float> accumulatedDamage = [], previousDamage = [];

    float nextEffectTime;

    int HalfWidth => (int)MathF.Round(State.Size);

    /// <summary>The cells of a funnel, which widens from radius 1 to its full width over the lowest quarter of its height.</summary>
    internal static IEnumerable<Vector3Int> GetAffectedBlocks(Vector3Int baseCell, int halfWidth)
    {
        for (var y = 0; y <= 2 * halfWidth; y++)
        {
            var radius = Math.Min(2 * y, halfWidth) + 1;
            for (var x = -halfWidth; x <= halfWidth; x++)
                for (var z = -halfWidth; z <= halfWidth; z++)
                    if (x * x + z * z <= radius * radius && baseCell + new Vector3Int(x, y, z) is var cell && !BlockUtil.IsOutsideWorld(cell))
                        yield return cell;
        }
    }

    void UpdateEffects()
    {
        if (Settings is null || Time.Now < nextEffectTime)
            return;
        nextEffectTime = Time.Now + Settings.damageCooldown;
        var center = Vector3Int.Round(Transform.Position);
        if (!WeatherSystem.IsSimulatedAt(center))
            return;
        DamageBlocks(new FloatRange(Settings.damage.X, Settings.damage.Y));
        Throw(center, Vector3.UnitY * Settings.throwStrenght);
    }

    void DamageBlocks(FloatRange damage)
    {
        (accumulatedDamage, previousDamage) = (previousDamage, accumulatedDamage);
        accumulatedDamage.Clear();
        var bulk = WorldGeneration.bulkUpdateBlocksInstant;
        var hasBroken = false;
        foreach (var cell in GetAffectedBlocks(Vector3Int.Round(Transform.Position + Vector3.UnitY / 2), HalfWidth))
        {
            var id = BlockProvider.Get(cell);
            if (BlockUtil.IsAir(id) || WorldEntity.IsInsideAdventureArea(cell) || BlockDataBase.Get(id) is not { } block)
                continue;
            var total = accumulatedDamage[cell] = previousDamage.GetValueOrDefault(cell) + damage.PickRandom();
            if (total < block.durability)
                continue;
            bulk.AddBlock(cell, 0, BlockDataBase.AirID);
            hasBroken = true;
        }
        if (hasBroken)
            BlockTickSystemMK2.Resume(() => NetworkManager.SendBulkUpdateBlock(bulk), BlockTickSystemMK2.MaxChainDistance);
    }

    void Throw(Vector3 center, Vector3 lift) => AgentsInRange.ForEach(center, HalfWidth + 0.5f, agent => agent.Entity?.ThrowLPC(center - agent.Position + lift));
}
