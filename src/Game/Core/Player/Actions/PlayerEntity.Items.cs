/*
 * Applies the item in hand to the player's stats or to the world. TryConsumeHandItem handles food
 * and potions by itself, while ItemInHandsAction picks one branch per item and passes the hit on
 * to a helper. The seed, fire and bucket helpers test the target cell first and change nothing if
 * it does not qualify; otherwise they send a block update. Planting also queues a timed growth
 * event.
 */
namespace Tamberlyn.Game;

/// <summary>Using the item in hand: food, potions, flint, buckets and seeds. Like blocks, items are not used up.</summary>
public sealed partial class PlayerEntity
{
    const int MaxLiquidLevel = 15;

    /// <summary>
    /// Also true while there is no world entity, because only a mode with noBuilding set fails the
    /// pattern.
    /// </summary>
    static bool ModeAllowsBuilding => WorldEntity.Instance is not { modeData.noBuilding: true };

    /// <summary>Eats or drinks what is in hand. Returns false if it is neither food nor a potion.</summary>
    bool TryConsumeHandItem()
    {
        if (HandData is ItemPotionData potion)
            AddEffect(potion);
        if (HandData is not ItemFoodData food)
            return HandData is ItemPotionData;
        // Clamped at both ends: a negative food value can't push the stat below 0, and anything
        // above Full is lost.
        stateData.hunger = Math.Clamp(stateData.hunger + food.hunger, 0, PlayerStateData.Full);
        stateData.thirst = Math.Clamp(stateData.thirst + food.thirst, 0, PlayerStateData.Full);
        if (food.damage > 0)
            TakeDamagePlayerLPC(food.GetTranslatedTitle(), food.damage, direction: 0, force: 0, isIgnoreArmor: true);
        return true;
    }

    /// <summary>
    /// Place data wins over the item's type. Placing and planting are chosen before the mode check,
    /// so here it holds back only flint and buckets.
    /// </summary>
    public void ItemInHandsAction(HitInfo hitInfo, ItemData itemData)
    {
        var items = ItemDataBase.Instance!;
        if (itemData.itemPlaceData is { } placeData)
            BuildBlock(RetargetIfPlant(hitInfo), placeData.placedBlock);
        else if (itemData is ItemSeedData seed)
            PlantSeed(hitInfo.blockDestroyPos, seed);
        else if (!ModeAllowsBuilding)
            return;
        else if (itemData == items.flint)
            _ = TrySetOnFireBlock(hitInfo.blockDestroyPos) || TryCreateFireInEmptyBlock(hitInfo);
        else if (itemData == items.bucketWater || itemData == items.bucketLava)
            Pour(hitInfo, itemData == items.bucketWater ? BlockDataBase.Instance.water : BlockDataBase.Instance.lava);
        else if (itemData == items.bucketEmpty)
            TryFillBucket(hitInfo, itemData.itemEmptyData);
    }

    /// <summary>Plants on the soil at <paramref name="position"/>, if the seed grows in this biome and on this soil.</summary>
    internal static bool PlantSeed(Vector3Int position, ItemSeedData seed)
    {
        if (BlockUtil.IsNotAir(BlockProvider.Get(position + Vector3Int.Up)) || BlockDataBase.Get(BlockProvider.Get(position)) is not { } soil || seed.plantedBlock is not { } planted)
            return false;
        var growthRate = seed.GetBiomeGrowthModifier(WorldEntity.Instance!.biome) * seed.GetSoilGrowthModifier(soil);
        // Zero from either the biome or the soil means no growth, and would be a zero divisor
        // below.
        if (growthRate == 0)
            return false;
        // A growthTime of 10 at rate 0.5 takes 20 hours; at rate 40 it rounds to 0 and is raised
        // to 1.
        var hours = Math.Max(1, (int)MathF.Round(seed.growthTime / growthRate));
        TimedEvent growth = seed.seedType == SeedType.TreeSeed
            ? new GrowTreeEvent(position, seed.GetID(), Random.Shared.Next(seed.treeData.Length), (ushort)soil.id)
            : new GrowPlantEvent(position, (ushort)seed.plantData[Random.Shared.Next(seed.plantData.Length)].id, (ushort)soil.id);
        // The planted block takes the soil's own cell, and the soil's id goes along in the event.
        NetworkManager.SendUpdateBlockOthers(position, 0, (ushort)planted.id, dropReplaced: false);
        GameTimeEventHandler.Instance?.AddHourEvent((LightDayNight.Instance?.HoursFromBeginig ?? 0) + hours, growth);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(planted.place, position);
        return true;
    }

    static bool TrySetOnFireBlock(Vector3Int position)
    {
        if (!FireTick.IsFlammable(BlockProvider.Get(position)))
            return false;
        SendBlockUpdate(position, 0, BlockDataBase.Instance.fire);
        return true;
    }

    /// <summary>
    /// Flint gets here only if the hit block is not flammable. The fire then needs an air cell
    /// inside the world.
    /// </summary>
    static bool TryCreateFireInEmptyBlock(HitInfo hit)
    {
        if (BlockUtil.IsOutsideWorld(hit.blockBuildPos) || BlockUtil.IsNotAir(BlockProvider.Get(hit.blockBuildPos)))
            return false;
        SendBlockUpdate(hit.blockBuildPos, 0, BlockDataBase.Instance.fire);
        return true;
    }

    /// <summary>Pours onto solid ground. Pouring into the other liquid makes stone.</summary>
    static void Pour(HitInfo hit, BlockData liquid)
    {
        var cell = hit.blockBuildPos;
        var below = cell + Vector3Int.Down;
        if (BlockUtil.IsOutsideWorld(cell) || !(BlockUtil.IsAir(BlockProvider.Get(cell)) || IsLiquid(cell))
            || BlockProvider.GetData(below.X, below.Y, below.Z) is not { type: BlockType.Solid } ground)
            return;
        // Ground that can't exist underwater is itself replaced by the liquid; on other ground the
        // liquid goes into the cell above.
        var target = ground.isCanExistUnderwater ? cell : below;
        var level = BlockProvider.GetWaterHeight(target.X, target.Y, target.Z);
        // More of the same liquid adds one level and marks the cell as a source: level 3 becomes
        // 4, while 15 stays 15.
        if (BlockProvider.Get(target) == liquid.id)
            SendBlockUpdate(target, CellState.WithLevel(CellState.LiquidSource, Math.Min(level + 1, MaxLiquidLevel)), liquid);
        else if (level != 0)
        {
            SendBlockUpdate(target, 0, BlockDataBase.Instance.stone);
            BlockUtil.SpawnBlockParticles(BlockDataBase.FireID, target);
        }
        else
            SendBlockUpdate(target, CellState.WithLevel(0, 1), liquid);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(liquid.place, target);
    }

    static void TryFillBucket(HitInfo hit, ItemEmptyData? bucket)
    {
        // Without bucket data, or an output for this block, the cell stays as it is.
        if (bucket?.GetOutput(BlockDataBase.Get(BlockProvider.Get(hit.blockBuildPos))) is not null)
            SendBlockUpdate(hit.blockBuildPos, 0, BlockDataBase.Instance.empty);
    }
}
