/*
 * Carries out one press with an item in hand. ItemInHandsAction picks the branch, and items that
 * change the world go on to UseOnBlock, which settles the cell, checks the right to build there
 * and then calls the method for that item. Those methods test everything first and return false
 * before they change anything, so a failed use costs no item and shows no swing. Planting also
 * stores a timed event under the soil cell, and the growth notices and the check for a second
 * planting read that event back.
 */
namespace Tamberlyn.Game;

/// <summary>What a press with an item in hand does: placing, eggs, flint, buckets, seeds, taming and the fishing rod.</summary>
public sealed partial class PlayerActions
{
    const int MaxLiquidLevel = 15;

    /// <summary>Called once per press. While the button is held, <see cref="ItemInHandAction"/> runs instead.</summary>
    public void ItemInHandsAction(HitInfo hitInfo, ItemData itemData)
    {
        var items = ItemDataBase.Instance!;
        // The order decides: an item with a placed block is placed even if a later case would
        // match too. The rod skips the hit and casts if no entity is aimed at, drags a player, and
        // does nothing on any other entity.
        if (itemData.itemPlaceData is { placedBlock: { } block })
            BlockInHandAction(hitInfo, block);
        else if (itemData is ItemEggData or ItemSeedData || itemData == items.flint || itemData == items.bucketEmpty || GetPouredLiquid(itemData) is not null)
            UseOnBlock(hitInfo, itemData);
        else if (itemData is ItemFoodData food)
            TryTameCreature(food, hitInfo.isHitEntity ? hitInfo.Target : null);
        else if (itemData != items.rod)
            HitSomething(hitInfo);
        else if (!hitInfo.isHitEntity)
            player.fishingInteraction.CastLine(new Ray(hitInfo.origin, hitInfo.direction));
        else if (PlayerEntity.TryGetPlayer(hitInfo.Target, out var other))
            player.dragInteraction.StartDragging(other);
    }

    /// <summary>Plants on the soil at <paramref name="position"/>, if the seed grows in this biome and on this soil.</summary>
    internal static bool PlantSeed(Vector3Int position, ItemSeedData seed)
    {
        // The position may be the plant itself or the soil under it, so both cells are checked.
        if (IsPlant(position) || IsPlant(position + Vector3Int.Up))
        {
            NotifyAlreadyPlanted(position);
            return false;
        }
        var growthRate = GetGrowthRate(position, seed);
        // A rate of 0 has to end here, because the growth time is divided by it below.
        if (growthRate == 0 || BlockDataBase.Get(BlockProvider.Get(position)) is not { } soil || seed.plantedBlock is not { } planted)
            return false;
        // Soil that already is the planted block is refused only while an event is pending on it.
        // Without one, tilled soil can be sown again.
        if (soil == planted && GameTimeEventHandler.Instance?.IsGrowing(position) == true)
        {
            NotifyAlreadyPlanted(position);
            return false;
        }
        // A growth time of 10 at rate 0.5 takes 20 hours. At rate 4 it is 2.5, which MathF.Round
        // takes to the even 2. Very fast growth still takes 1 hour.
        var hours = Math.Max(1, (int)MathF.Round(seed.growthTime / growthRate));
        // The random variety is drawn once, here, and kept in the event. Both events also carry
        // the id of the soil as it was before the update below replaces it.
        TimedEvent growth = seed.seedType == SeedType.TreeSeed
            ? new GrowTreeEvent(position, seed.GetID(), Random.Shared.Next(seed.treeData.Length), (ushort)soil.id)
            : new GrowPlantEvent(position, (ushort)seed.plantData[Random.Shared.Next(seed.plantData.Length)].id, (ushort)soil.id);
        NetworkManager.AnnounceItemUse(position, seed);
        NetworkManager.SendUpdateBlockOthers(position, TimedEvent.GetSoilState(position), (ushort)planted.id, dropReplaced: false);
        // The event is due at an absolute hour: 5 hours of growth sown at hour 30 end at hour 35.
        GameTimeEventHandler.Instance?.AddHourEvent((LightDayNight.Instance?.HoursFromBeginig ?? 0) + hours, growth);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(planted.place, position);
        // Soil that was already tilled looks the same afterwards.
        BlockUtil.SpawnBlockParticles((ushort)planted.id, position + Vector3Int.Up);
        // The day is a truncated sum: 0.75 days now plus 12 hours is 1.25, which gives 1 and reads
        // as tomorrow.
        PlayerInterface.Notify(texts => DescribeGrowth(texts, hours));
        return true;
    }

    /// <summary>The day on which a plant will be grown.</summary>
    internal static string DescribeGrowth(LocalizationData texts, int hours) => (int)((LightDayNight.Instance?.realtimeCurrent ?? 0) + hours / 24f) switch
    {
        0 => texts.grownToday,
        1 => texts.grownTomorrow,
        var days => string.Format(texts.grownInDays, days),
    };

    /// <summary>0 if the seed can't grow there.</summary>
    internal static float GetGrowthRate(Vector3Int position, ItemSeedData seed) =>
        BlockUtil.IsAir(BlockProvider.Get(position + Vector3Int.Up)) && BlockDataBase.Get(BlockProvider.Get(position)) is { } soil
            ? seed.GetBiomeGrowthModifier(WorldEntity.Instance!.biome) * seed.GetSoilGrowthModifier(soil) : 0;

    /// <summary>
    /// Expects the soil cell, not the plant's. Without a pending event the notice leaves out the
    /// day.
    /// </summary>
    static void NotifyAlreadyPlanted(Vector3Int soil) => PlayerInterface.Notify(texts =>
        GameTimeEventHandler.Instance?.GetHoursToGrow(soil) is { } hours ? $"{texts.alreadyPlanted} {DescribeGrowth(texts, hours)}" : texts.alreadyPlanted);

    /// <summary>Says when the sprout in the cell will be grown.</summary>
    static void ShowGrowth(Vector3Int cell)
    {
        // Growth events are stored under the soil, one cell below the sprout.
        if (BlockProvider.Get(cell) == BlockDataBase.Instance.sprout.id && GameTimeEventHandler.Instance?.GetHoursToGrow(cell + Vector3Int.Down) is { } hours)
            PlayerInterface.Notify(texts => DescribeGrowth(texts, hours));
    }

    /// <summary>
    /// Null for any other item, which is how the callers tell a bucket that pours.
    /// </summary>
    static BlockData? GetPouredLiquid(ItemData item) =>
        item == ItemDataBase.Instance!.bucketWater ? BlockDataBase.Instance.water : item == ItemDataBase.Instance.bucketLava ? BlockDataBase.Instance.lava : null;

    /// <summary>Uses an item that changes the world at the aimed block.</summary>
    void UseOnBlock(HitInfo hitInfo, ItemData item)
    {
        // Moves the whole hit to the soil found, so that the permission check and the planting act
        // on the same cell.
        if (item is ItemSeedData && FindSoil(hitInfo) is { } soil)
            hitInfo = hitInfo.WithBlock(soil);
        // An empty bucket can find liquid even where the ray hit no block, so a cell found here is
        // enough to go on.
        var filledFrom = item == ItemDataBase.Instance!.bucketEmpty ? FindFillCell(hitInfo) : null;
        if (filledFrom is null && !hitInfo.isHitBlock && !hitInfo.isHitBlockBuilding || RefuseBuilding(filledFrom ?? hitInfo.blockDestroyPos))
            return;
        // Eggs and seeds leave the hand only after their action succeeded. Flint first tries to
        // burn the aimed block, then the free cell in front of it, and is not used up. The bucket
        // methods exchange the bucket themselves.
        var isUsed = item switch
        {
            ItemEggData egg => EggAction(hitInfo, egg) && TryRemoveHandItem(isCheckMode: true, null),
            ItemSeedData seed => hitInfo.isHitBlock && PlantSeed(hitInfo.blockDestroyPos, seed) && TryRemoveHandItem(isCheckMode: true, null),
            _ when item == ItemDataBase.Instance.flint => hitInfo.isHitBlock && TrySetOnFireBlock(hitInfo.blockDestroyPos) || TryCreateFireInEmptyBlock(hitInfo),
            _ when GetPouredLiquid(item) is { } liquid => PourLiquid(item, hitInfo, liquid),
            _ => filledFrom is { } cell && TryFillBucket(cell, item.itemEmptyData),
        };
        if (isUsed)
            player.AnimateHit();
    }

    /// <summary>Spawns in the free cell in front of the aimed face.</summary>
    bool EggAction(HitInfo hitInfo, ItemEggData egg)
    {
        if (!hitInfo.isHitBlockBuilding)
            return false;
        // Creature data wins over character data, and -1 marks an egg with neither.
        var (id, isCharacter) = (egg.creatureData?.id ?? egg.characterData?.id ?? -1, egg.creatureData is null);
        if (id == -1)
        {
            Log.Error($"Error while performing egg action on pos {hitInfo.blockDestroyPos}");
            return false;
        }
        // The master spawns the entity itself. Any other peer sends the same cell, id and kind as
        // a request.
        if (NetworkManager.IsMasterClient)
            NetworkManager.LPC_SpawnEntity(hitInfo.blockBuildPos, id, isCharacter, tempEntity: true);
        else
            NetworkManager.RPC_SpawnEntity(Entity.Runner, hitInfo.blockBuildPos, id, isCharacter);
        return true;
    }

    /// <summary>Tames a wild creature, or heals the player's own.</summary>
    void TryTameCreature(ItemFoodData food, SceneObject? target)
    {
        if (!CreatureEntity.TryGetCreature(target, out var entity) || !entity.creature.CreatureData.CanBeTamedWith(food))
            return;
        // This only explains a refusal. Whether the food is taken is decided by AcceptsFoodFrom
        // below.
        if (entity.creature is { isDead: false, creatureStats: { isTamed: true, masterNick: { Length: > 0 } owner } } && !entity.creature.IsOwnedBy(Entity))
            PlayerInterface.Notify(texts => string.Format(texts.belongsTo, ForeignText.Isolate(owner)));
        if (!entity.creature.AcceptsFoodFrom(Entity))
            return;
        player.TameCreatureLPC(entity, food);
        AnimateHitWithCd();
        TryRemoveHandItem(isCheckMode: true, null);
    }

    /// <summary>Names the food that would tame or heal the creature, unless it was offered.</summary>
    void ShowTamingFood(SceneObject? target, ItemFoodData? offered)
    {
        // Nothing is shown if the food in hand already suits the creature. Otherwise the text
        // depends on whether this player could still tame it or only heal it.
        if (CreatureEntity.TryGetCreature(target, out var entity) && entity.creature is { CreatureData: { canBeTamed: true } kind } creature
            && creature.AcceptsFoodFrom(Entity) && !kind.CanBeTamedWith(offered))
            PlayerInterface.Notify(texts => string.Format(creature.CanBeTamedBy(Entity) ? texts.tamedWith : texts.healedWith, string.Join(", ", kind.foodForTamed.Select(static food => food.GetTranslatedTitle()))));
    }

    /// <summary>
    /// The burning block is itself replaced by fire, unlike in TryCreateFireInEmptyBlock, which
    /// lights the air in front of the face.
    /// </summary>
    static bool TrySetOnFireBlock(Vector3Int position)
    {
        if (!FireTick.IsFlammable(BlockProvider.Get(position)))
            return false;
        SendBlockUpdate(position, 0, BlockDataBase.Instance.fire);
        return true;
    }

    static bool TryCreateFireInEmptyBlock(HitInfo hit)
    {
        if (!hit.isHitBlockBuilding || BlockUtil.IsNotAir(BlockProvider.Get(hit.blockBuildPos)))
            return false;
        SendBlockUpdate(hit.blockBuildPos, 0, BlockDataBase.Instance.fire);
        return true;
    }

    /// <summary>Pours onto solid ground. Pouring into the other liquid makes stone.</summary>
    bool PourLiquid(ItemData bucket, HitInfo hit, BlockData liquid)
    {
        var cell = hit.blockBuildPos;
        var below = cell + Vector3Int.Down;
        if (!hit.isHitBlockBuilding || !(BlockUtil.IsAir(BlockProvider.Get(cell)) || BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { type: BlockType.Liquid })
            || BlockProvider.GetData(below.X, below.Y, below.Z) is not { type: BlockType.Solid } ground)
            return false;
        // Set directly, so a button that stays down can't go on to mine or fight with the emptied
        // bucket until the lock ends.
        interaction = Interaction.Empting;
        // Ground that can't exist underwater is replaced by the liquid: aiming at cell height 10
        // then fills height 9.
        var target = ground.isCanExistUnderwater ? cell : below;
        var level = BlockProvider.GetWaterHeight(target.X, target.Y, target.Z);
        NetworkManager.AnnounceItemUse(target, bucket, bucket.itemFilledData?.GetEmpty());
        // The same liquid rises by one level, so 7 becomes 8 and 15 stays 15. A level above 0 of
        // another liquid turns the cell to stone, and a cell without liquid starts at level 1.
        if (BlockProvider.Get(target) == liquid.id)
            SendBlockUpdate(target, CellState.WithLevel(CellState.LiquidSource, Math.Min(level + 1, MaxLiquidLevel)), liquid);
        else if (level != 0)
        {
            SendBlockUpdate(target, 0, BlockDataBase.Instance.stone);
            BlockUtil.SpawnBlockParticles(BlockDataBase.FireID, target);
        }
        else
            SendBlockUpdate(target, CellState.WithLevel(0, 1), liquid);
        Entity.Audio_PlaceBlock(liquid);
        TryRemoveHandItem(isCheckMode: true, null);
        TryAddEmpty(bucket.itemFilledData);
        return true;
    }

    bool TryFillBucket(Vector3Int cell, ItemEmptyData? bucket)
    {
        // The variant has to be read while the liquid is still in the cell, because the last
        // update empties it. TryFill, in contrast, leaves the liquid in place.
        if (bucket?.GetOutput(BlockDataBase.Get(BlockProvider.Get(cell))) is not { } variant)
            return false;
        interaction = Interaction.Filling;
        NetworkManager.AnnounceItemUse(cell, bucket.baseItem!, variant.outputFilledItem);
        // The filled variant goes along with the removal, whereas pouring adds the empty bucket in
        // a second step.
        TryRemoveHandItem(isCheckMode: true, variant);
        SendBlockUpdate(cell, 0, BlockDataBase.Instance.empty);
        return true;
    }
}
