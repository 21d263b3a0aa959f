/*
 * Gathers the world's settings, players, chests, events, vehicles and block edits into one
 * WorldSnapshot, from which WorldSaveUtil.SafeGenerateDatSave later builds the data record. Simple
 * settings go straight into a WorldSave, while the collections wait in a WorldState and as raw
 * edits. The player dictionary is copied first, so putting guests' present positions into it
 * leaves the live one unchanged.
 */
namespace Tamberlyn.Game;

/// <summary>Copies the world's state for a save, on the main thread.</summary>
public sealed partial class WorldEntity
{
    internal WorldSnapshot TakeSnapshot()
    {
        var clock = LightDayNight.Instance;
        var spawn = Vector3Int.Truncate(specificPosition);
        // The time of day is held to 0–1 and scaled to one byte, so 0.5 becomes 127. Without a
        // clock, time and day are 0.
        var data = new WorldSave
        {
            dayTime = (byte)(Math.Clamp(clock?.realtimeCurrent ?? 0, 0, 1) * 255),
            daysPassed = clock?.daysPassed ?? 0,
            spawnX = spawn.X, spawnY = spawn.Y, spawnZ = spawn.Z,
            addons = [.. AddonSystem.GetToggledAddons()],
            inittedAddons = [.. AddonSystem.GetInittedAddons()],
            snapshotName = basedOnSnapshot,
            questId = QuestSystem.questId,
            enableQuestTutorialPointers = QuestSystem.PointersEnabled,
            hostId = SessionManager.UserId,
        };
        var state = new WorldState
        {
            Players = new(playerSaveDictionary),
            Chests = new(chestSaveDictionary),
            HourEvents = GameTimeEventHandler.Instance?.GetSaveDataHourEvent() ?? [],
            MinuteEvents = GameTimeEventHandler.Instance?.GetSaveDataMinuteEvent() ?? [],
            Scripts = MechanismsSystem.Instance?.GetScriptsSave() ?? [],
            Vehicles = GetVehiclesSaveData(),
            BanList = [.. NetworkManager.BanList],
        };
        // A guest's last record can be minutes older than the world.
        foreach (var guest in PlayerEntity.All)
            if (!guest.IsMine && guest.KnownPosition is { } position && state.Players.TryGetValue(guest.Guid, out var record))
                state.Players[guest.Guid] = record.CopyAt(position);
        SavedInhabitants.CopyTo(state);
        var (blocks, rotations) = Edits.CopyForSave();
        // The info record is built here because it reads the live world. Without a hidden map, an
        // empty array is passed.
        return new WorldSnapshot(WorldSaveUtil.GenerateInfSave(this), data, state, blocks, rotations, ChunkGeneration.HiddenMapSave?.ToArray() ?? []);
    }
}
