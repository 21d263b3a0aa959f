using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Sends the growth events of seeds planted on a client to the master, the only peer that executes and saves events.</summary>
public sealed partial class GameTimeEventHandler
{
    /// <summary>Forwarded events are refused once this many are scheduled, so that a client cannot fill the master's memory.</summary>
    const int MaxScheduledHourEvents = 50_000;

    /// <summary>More than the slowest seed needs.</summary>
    const int MaxHoursAhead = 8192;

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    private static partial void RPC_ScheduleTreeGrowth(Runner? runner, [InRange(0, MaxHoursAhead)] int hoursAhead, Vector3Int position, int seedId, int structureId, ushort soilBlock);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    private static partial void RPC_SchedulePlantGrowth(Runner? runner, [InRange(0, MaxHoursAhead)] int hoursAhead, Vector3Int position, ushort blockId, ushort soilBlock);

    /// <summary>Gives back the seed of a guest, who can't know that one already grows in that soil.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Action)]
    private static partial void RPC_RefuseSeed(Runner? runner, PlayerRef target, int seedId);

    static void OnRPC_ScheduleTreeGrowth(int hoursAhead, Vector3Int position, int seedId, int structureId, ushort soilBlock, CallInfo call) =>
        PlantForGuest(call, hoursAhead, soilBlock, position, FindSeed(soilBlock, seed => seed.GetID() == seedId), new GrowTreeEvent(position, seedId, structureId, soilBlock));

    static void OnRPC_SchedulePlantGrowth(int hoursAhead, Vector3Int position, ushort blockId, ushort soilBlock, CallInfo call) =>
        PlantForGuest(call, hoursAhead, soilBlock, position, FindSeed(soilBlock, seed => seed.GrowsInto(blockId)), new GrowPlantEvent(position, blockId, soilBlock));

    static void OnRPC_RefuseSeed(int seedId)
    {
        if (LocalPlayer.Instance is not { } player || ItemDataBase.Get(seedId) is not ItemSeedData seed)
            return;
        if (!player.Entity.IsCreativePlay)
            player.Actions.GiveBack(seed);
        PlayerInterface.Notify(static texts => texts.alreadyPlanted);
    }

    /// <summary>The master writes the grown blocks, so the event must be one that planting a seed can cause, where guests may plant.</summary>
    static void PlantForGuest(CallInfo call, int hoursAhead, ushort soilBlock, Vector3Int position, ItemSeedData? seed, TimedEvent growth) => NetworkManager.RunInWorldOrder(call, () =>
    {
        var (edits, plantedSoil) = (WorldEntity.Instance!.Edits, BlockDataBase.Instance.dirtCult.id);
        if (NetworkManager.Instance is not { } hub || Instance is not { } events || seed is null || growth.Rebuild() is null || BuildRights.IsProtected(position) || edits.GetExpectedBlock(position) != plantedSoil)
            return;
        var hasSprout = TimedEvent.IsSprout(edits.GetExpectedBlock(position + Vector3Int.Up));
        // Guests tell a new master what they have sown before, from farther away.
        if (!(hub.HasMasterChanged && hasSprout ? NetworkManager.CanAct(call.Sender, position, NetworkManager.MaxChangeDistance) : NetworkManager.CanUse(call.Sender, position)))
            return;
        // Somebody else has sown there at the same moment, and the seed is on its way back.
        if (hub.HasRefusedUse(call.Sender, position))
            return;
        var isTaken = (soilBlock == plantedSoil || hasSprout) && events.IsGrowing(position);
        if (isTaken || events.scheduleHours.Values.Sum(static events => events.Count) >= MaxScheduledHourEvents
            || hub.GetBuildPace(call.Sender) is { } pace && !(pace.Records.TryTake(1) && pace.TryAdd((growth as GrowTreeEvent)?.BlockCount ?? 0)))
            RPC_RefuseSeed(call.Runner, call.Sender, seed.GetID());
        else
            events.AddHourEvent(CurrentHour + hoursAhead, growth);
    });

    /// <summary>A seed that grows in the soil. A prepared world file could otherwise let lava grow over its new owner's house.</summary>
    internal static ItemSeedData? FindSeed(ushort soilBlock, Predicate<ItemSeedData> isPlanted) => BlockDataBase.Get(soilBlock) is { } soil
        ? ItemDataBase.dataBase.OfType<ItemSeedData>().FirstOrDefault(seed => seed.GetSoilGrowthModifier(soil) != 0 && isPlanted(seed)) : null;

    /// <summary>Tells a new master what this player has sown nearby. It would stay a sprout.</summary>
    internal void RepeatSeeds()
    {
        foreach (var (hour, seeds) in scheduleHours)
            seeds.ForEach(seed => ForwardHourEvent(hour - hoursPassed, seed));
    }

    static void ForwardHourEvent(int hoursAhead, TimedEvent evnt)
    {
        var runner = NetworkManager.Instance!.Runner;
        if (evnt is GrowTreeEvent tree)
            RPC_ScheduleTreeGrowth(runner, hoursAhead, tree.position, tree.seedId, tree.structureId, tree.soilBlock);
        else if (evnt is GrowPlantEvent plant)
            RPC_SchedulePlantGrowth(runner, hoursAhead, plant.position, plant.blockID, plant.soilblock);
    }

    /// <summary>What was planted there before has been dug up. Kept, its events could add up until nobody else's plants grow.</summary>
    void ForgetGrowth(TimedEvent next)
    {
        var cell = GetPlantedCell(next);
        foreach (var events in scheduleHours.Values)
            events.RemoveAll(other => GetPlantedCell(other) == cell);
    }

    static Vector3Int? GetPlantedCell(TimedEvent planted) => planted switch
    {
        GrowTreeEvent tree => tree.position,
        GrowPlantEvent plant => plant.position,
        _ => null,
    };
}
