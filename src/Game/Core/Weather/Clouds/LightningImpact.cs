namespace Tamberlyn.Game;

/// <summary>The fire and damage of a lightning strike. Master only.</summary>
static class LightningImpact
{
    /// <summary>Columns whose surface is this far above or below the impact don't catch fire.</summary>
    const int FireHeightLimit = 3;

    /// <summary>In an online world, enough for a house. What a stranger has built must not lead the fire to others.</summary>
    const int MaxFireDistance = 16;

    /// <summary>Returns false if the strike is too far from all players to have any effect.</summary>
    public static bool OnLightningStrike(Vector3Int impact, LightningData data)
    {
        if (!WeatherSystem.IsSimulatedAt(impact))
            return false;
        var radius = data.lightningStrikeArea;
        for (var dx = -radius; dx <= radius; dx++)
            for (var dz = -radius; dz <= radius; dz++)
                if (dx * dx + dz * dz <= radius * radius && !BlockUtil.IsOutsideWorld(impact.X + dx, 0, impact.Z + dz))
                    TryIgnite(impact.X + dx, impact.Z + dz, impact.Y, data.airFireChance);
        DealDamage(impact, radius, data.lightningStrikeDamage);
        return true;
    }

    static void TryIgnite(int x, int z, int impactHeight, float airFireChance)
    {
        var cell = new Vector3Int(x, PerlinNoise.GetHeightMap(x, z) + 1, z);
        // The ground floor of a house lies at the height of the terrain, too. A fire there would burn on out of the rain's reach.
        if (Math.Abs(cell.Y - impactHeight) >= FireHeightLimit || BlockUtil.IsOutsideWorld(cell) || WorldEntity.IsInsideAdventureArea(cell) || !PrecipitationGrid.IsUnderOpenSky(cell)
            || BlockProvider.GetData(x, cell.Y - 1, z) is { shape: BlockShape.Water or BlockShape.SeaPlant })
            return;
        var id = BlockProvider.Get(cell);
        if (BlockUtil.IsAir(id) ? airFireChance * 100 >= Random.Shared.Next(100) : BlockDataBase.Get(id) is { material: BlockMaterial.Grass or BlockMaterial.Wood })
            BlockTickSystemMK2.Resume(() => NetworkManager.SendUpdateBlockOthers(cell, 0, BlockDataBase.FireID, dropReplaced: true), MaxFireDistance);
    }

    static void DealDamage(Vector3 impact, int radius, int damage)
    {
        AgentsInRange.ForEach(impact, radius, agent => agent.Entity?.HitFor(null, damage));
        foreach (var player in PlayerEntity.All.Where(player => Vector3.Distance(player.Transform.Position, impact) <= radius).ToList())
            player.TakeDamagePlayerLPC("Lightning", damage, direction: 0, force: 0);
    }
}
