using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Dynamite, explosions and command block scripts.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Asks the master to light the dynamite in the cell. The master calls it again when the fuse burns, for all to see.</summary>
    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Crowd)]
    public static partial void RPC_TriggerDynamite(Runner? runner, Vector3Int position);

    /// <summary>Shows an explosion. The master calls it for dynamite, and a vehicle's owner for the vehicle.</summary>
    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    public static partial void RPC_ServerSpawnExplosion(Runner? runner, Vector3 position, bool vehicleExplosion);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_AddScriptData(Runner? runner, Vector3Int pos, [MaxLength(MechanismsSystem.MaxScriptLength)] string data);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    public static partial void RPC_RemoveScriptData(Runner? runner, Vector3Int pos);

    /// <summary>On the master, for a player who is near and may light it. What guests have placed only explodes where building is allowed.</summary>
    internal static void LightDynamite(Vector3Int position, PlayerRef sender)
    {
        if (WorldEntity.Instance?.Edits.GetExpectedCell(position) is not (BlockDataBase.DynamiteID, var state)
            || (state & CellState.GuestMade) != 0 && BuildRights.IsProtected(position))
            return;
        var pace = Instance!.GetBuildPace(sender);
        if (pace?.Fuses.TryTake(1) == false)
            return;
        state = (byte)(state & (CellState.FacingMask | CellState.GuestMade) | (pace is null ? 0 : CellState.GuestMade));
        SendUpdateBlockOthers(position, state, (ushort)BlockDataBase.Instance.dynamiteTriggered.id, dropReplaced: true);
        ScheduleExplosion(position, PlayerEntity.GetPlayerByRef(sender)?.KnownPosition);
        RPC_TriggerDynamite(CurrentRunner, position);
    }

    static void OnRPC_TriggerDynamite(Vector3Int position, CallInfo call) => RunInWorldOrder(call, () =>
    {
        var (dynamite, lit) = (BlockDataBase.Instance.dynamite, BlockDataBase.Instance.dynamiteTriggered);
        if (WorldEntity.Instance?.Edits.GetExpectedBlock(position) == lit.id)
        {
            if (IsFromMaster(call))
                BlockOverlay.Spawn(BlockOverlay.OverlayType.DynamiteBlink, dynamite.fuseTime * WorldData.Instance!.realtimeDuration / 24 / 60, position, requireBlock: true);
        }
        else if (Instance is { isMaster: true } hub && (call.IsLocal || hub.IsAllowed(hub.GetOrigin(call.Sender), new BlockChange(position, 0, (ushort)lit.id), isSingle: true)))
            LightDynamite(position, call.Sender);
    });

    static void ScheduleExplosion(Vector3Int position, Vector3? lighter = null) =>
        GameTimeEventHandler.Instance?.AddMinuteEvent((int)MathF.Round(BlockDataBase.Instance.dynamite.fuseTime), new BlowDynamiteEvent(position, lighter));

    static void OnRPC_ServerSpawnExplosion(Vector3 position, bool vehicleExplosion, CallInfo call)
    {
        if (!IsFromMaster(call) && !(vehicleExplosion && PlayerEntity.GetPlayerByRef(call.Sender)?.SpawnedTransport.OrNull()?.AcceptsExplosion(position) == true))
            return;
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(vehicleExplosion ? VehicleDatabase.Settings.explosionSound : BlockDataBase.Instance.dynamite.explosion, position);
        ExplosionTemplate.Spawn(position, BlockDataBase.Instance.dynamite.explosionRadius);
    }

    static void OnRPC_AddScriptData(Vector3Int pos, string data, CallInfo call) => RunInWorldOrder(call, () => AddScript(pos, data, call.Sender));

    static void AddScript(Vector3Int pos, string data, PlayerRef author)
    {
        if (Instance is not { } hub)
            return;
        var script = MechanismsSystem.GetCommandLine(data);
        if (!ConsoleRights.CanWriteScript(script, hub.GetConsoleRole(author)))
        {
            if (author == hub.LocalPlayer && ConsoleManager.SplitWords(script) is [var command, ..])
                ShowChatLine(string.Format(LocalizationManager.GetLocalizeData().commandRefused, ForeignText.Isolate(command)));
            return;
        }
        // A peer that has not generated the chunk cannot see the block. The master always can, as it keeps the chunks around every player.
        if (BlockProvider.Get(pos) == BlockDataBase.CommandBlockID || IsClient && ChunkProvider.SafeGet(pos.X, pos.Y, pos.Z) is { isFilledBlockData: false })
            MechanismsSystem.Instance?.AddScript(data, pos);
    }

    static void OnRPC_RemoveScriptData(Vector3Int pos, CallInfo call) => RunInWorldOrder(call, () => MechanismsSystem.Instance?.RemoveScript(pos));
}
