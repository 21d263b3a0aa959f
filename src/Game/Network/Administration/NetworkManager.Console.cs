using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Console commands whose effect belongs to another peer. They go through the master, which checks the sender's rights.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Asks the master to repeat a time, weather or game mode command that an administrator has typed.</summary>
    public static void SendWorldCommand(string command) => RPC_RunWorldCommand(CurrentRunner, command);

    /// <summary>Goes through the master also for the local player, whom the others would otherwise follow only slowly.</summary>
    public static void TeleportPlayer(PlayerEntity player, Vector3 position) => RPC_TeleportRequest(CurrentRunner, player.GetPlayer(), position);

    public static void TurnPlayerInto(PlayerEntity player, byte creatureId) => RPC_TurnIntoRequest(CurrentRunner, player.GetPlayer(), creatureId);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action, ReceiversOnly = true)]
    private static partial void RPC_RunWorldCommand(Runner? runner, [MaxLength(MaxChatLineBytes)] string command);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void RPC_TeleportRequest(Runner? runner, PlayerRef player, Vector3 position);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    private static partial void RPC_Teleport(Runner? runner, PlayerRef target, Vector3 position);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void RPC_TurnIntoRequest(Runner? runner, PlayerRef player, byte creatureId);

    static void OnRPC_RunWorldCommand(string command, CallInfo call)
    {
        if (PlayerEntity.GetPlayerByRef(call.Sender) is { } sender && ConsoleManager.SplitWords(command) is [var name, ..] && MayRun(call, name))
            ConsoleManager.RunForGuest(command, sender);
    }

    static void OnRPC_TeleportRequest(PlayerRef player, Vector3 position, CallInfo call)
    {
        if (MayRun(call, "tptp") || player == call.Sender && MayRun(call, "tp"))
            RPC_Teleport(call.Runner, player, position);
    }

    static void OnRPC_Teleport(PlayerRef target, Vector3 position)
    {
        if (PlayerEntity.GetPlayerByRef(target) is { } player && !BlockUtil.IsOutsideWorld(Vector3Int.CellOf(position)))
            player.Teleport(position);
    }

    static void OnRPC_TurnIntoRequest(PlayerRef player, byte creatureId, CallInfo call)
    {
        if (MayRun(call, "turn_mob"))
            PlayerEntity.GetPlayerByRef(player)?.RPC_TurnInto(creatureId);
    }
}
