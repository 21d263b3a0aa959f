namespace Tamberlyn.Game;

/// <summary>Applies a saved world on the host. Saves are untrusted, so entries with invalid values are skipped.</summary>
public sealed partial class WorldEntity
{
    /// <summary>The local player's record, from the save or from the master; null for a new player.</summary>
    public PlayerSave? loadedPlayerSave { get; private set => field = value?.ToStored(value.nickname); }

    /// <summary>Runs on a worker, after the world size is set and before the chunks are created. Returns what the main thread must apply.</summary>
    WorldState LoadStoredState(string nickname)
    {
        var save = SessionManager.GetSavedStreams();
        var state = WorldState.ReadFrom(save);
        // The official server plays no part in its world.
        if (!SessionManager.OfficialServerValue)
            AdoptHostRecord(state, save.hostId ?? "", nickname);
        // The records in a stranger's file could take the names of its new owner's friends, or the places of their address.
        var isOwnFile = save.playersSeal.AsSpan().SequenceEqual(PlayerSaveUtil.LoadIdentity().Seal(save.players!));
        foreach (var (id, player) in state.Players)
            if (player is not null)
            {
                if (!isOwnFile)
                    (player.nickname, player.addressId, player.playedSeconds) = (null, 0, 1);
                playerRecords.Restore(id, player);
            }
        foreach (var (cell, chest) in state.Chests)
            if (chest is not null)
                StoreChest(cell, chest.inventory);
        if (!deleteCreaturesOnStart)
            SavedInhabitants.LoadCreatures(state);
        SavedInhabitants.LoadCharacters(state);
        savedVehicles = state.Vehicles.FindAll(static vehicle => IsInsideWorld(vehicle.pos));
        return state;
    }

    /// <summary>Main thread, after the chunks are created.</summary>
    static void LoadEventsAndScripts(WorldState state)
    {
        GameTimeEventHandler.Instance?.SetScheduleHours(state.HourEvents);
        GameTimeEventHandler.Instance?.SetScheduleMinutes(state.MinuteEvents);
        MechanismsSystem.Instance?.LoadScripts(state.Scripts);
    }

    /// <summary>Runs on a worker, before any chunk is generated.</summary>
    void LoadData()
    {
        Edits.Load(SessionManager.WorldBlockSave, SessionManager.WorldRotationSave);
        // Frees the boxed values, which every full garbage collection would otherwise have to visit.
        SessionManager.WorldBlockSave = SessionManager.WorldRotationSave = [];
        loadedPlayerSave = GetHostPlayerSave();
    }

    /// <summary>In a global online world, restores the local player from their own file.</summary>
    static void LoadGlobalWorldPlayerSave(LocalPlayer player)
    {
        if (!SessionManager.IsGlobalOnlineWorld || !SessionManager.EnableGlobalSaves || WorldSaveUtil.LoadPlayerDataFile(SessionManager.WorldName) is not { } save)
            return;
        WorldSaveUtil.KeepOpening(SessionManager.WorldName, isPlayerOnly: true);
        Instance!.loadedPlayerSave = save;
        if (save.HasInventories)
            player.LoadInventory(Instance.loadedPlayerSave!);
        else
            Log.Error("*.ops file corrupted");
    }

    internal static bool IsInsideWorld(Vector3 position) => float.IsFinite(position.LengthSquared()) && !BlockUtil.IsOutsideWorld(Vector3Int.Truncate(position));
}
