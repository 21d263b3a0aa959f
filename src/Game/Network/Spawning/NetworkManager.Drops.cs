/*
 * Carries dropped items from a client to the master, which spawns them. The send methods skip
 * empty slots, pass the rest on as stacks by RPC, then ask for the player's record to be sent
 * soon. On the master, the handlers look up the sender's player, put each stack through AcceptDrop
 * and take the position from that player, as the call carries none.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Items that a client drops. The master spawns them at that client's player.</summary>
public sealed partial class NetworkManager
{
    /// <summary>More slots would exceed the size limit of an RPC.</summary>
    const int MaxDropsPerCall = 30;

    public static void SendPlayerDrop(Slot slot)
    {
        if (!IsClient || slot is not { baseData: not null, count: > 0 })
            return;
        RPC_RecievePlayerDrop(CurrentRunner, DropStack.From(slot));
        Game.LocalPlayer.Instance?.SendRecordSoon();
    }

    /// <summary>Drops everything that a client's player carried at its death.</summary>
    public static void SendPlayerDrops(IEnumerable<Slot?> slots)
    {
        if (!IsClient)
            return;
        // Empty slots are filtered out before chunking, so 65 filled slots go out as calls of 30,
        // 30 and 5.
        foreach (var stacks in slots.Where(static slot => slot is { baseData: not null, count: > 0 }).Select(static slot => DropStack.From(slot!)).Chunk(MaxDropsPerCall))
            RPC_RecievePlayerDrops(CurrentRunner, stacks);
        Game.LocalPlayer.Instance?.SendRecordSoon();
    }

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    public static partial void RPC_RecievePlayerDrop(Runner? runner, DropStack stack);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_RecievePlayerDrops(Runner? runner, DropStack[] stacks);

    static void OnRPC_RecievePlayerDrop(DropStack stack, CallInfo call)
    {
        if (PlayerEntity.GetPlayerByRef(call.Sender) is { } player && AcceptDrop(call, stack) is { } slot)
            PlayerEntity.SpawnDrop(slot, LimitDropPosition(player, player.ThrowPosition), PlayerEntity.ThrowTakeDelay, source: GetAddress(call));
    }

    static void OnRPC_RecievePlayerDrops(DropStack[] stacks, CallInfo call)
    {
        if (PlayerEntity.GetPlayerByRef(call.Sender) is not { } player)
            return;
        var position = LimitDropPosition(player, player.DeathDropPosition);
        foreach (var stack in stacks)
            if (AcceptDrop(call, stack) is { } slot)
                PlayerEntity.SpawnDrop(slot, position, PlayerEntity.ThrowTakeDelay, call.Sender, GetAddress(call));
    }

    /// <summary>
    /// Null means that nothing is spawned. The allowance is taken last, so a stack refused for the
    /// world's mode or its content uses none; an accepted one costs 1, whatever its count.
    /// </summary>
    static Slot? AcceptDrop(CallInfo call, DropStack stack) =>
        WorldEntity.Instance is { modeData.noDrop: false } && stack.ToSlot() is { } slot && Instance!.GetPeer(call.Sender).Drops.TryTake(1) ? slot : null;
}
