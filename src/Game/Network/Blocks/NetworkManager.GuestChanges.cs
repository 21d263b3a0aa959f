using System.Runtime.InteropServices;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>What guests may change. The master judges it; the others never see what it refuses, and the sender gets back what the cell really holds.</summary>
public sealed partial class NetworkManager
{
    /// <summary>From a player to the blocks that they use by hand, seen from behind in creative play, and to the next block of a building's ghost.</summary>
    const float MaxUseDistance = 40;

    /// <summary>The same in survival, where the hand reaches 8 blocks. A rider has moved on by the time the message arrives.</summary>
    const float MaxSurvivalUseDistance = 20;

    /// <summary>From a player to the blocks that they change, which may belong to a whole building. The builder may have moved on by the time they arrive.</summary>
    internal const float MaxChangeDistance = MaxBuildingDistance + 8;

    /// <summary>From a player to the blocks of a building that is being written: as far as the largest one reaches that begins before them.</summary>
    const float MaxBuildingDistance = 56;

    /// <summary>From a player to the creatures that may soon reach them.</summary>
    const float MaxEncounterDistance = 64;

    /// <summary>By address (<see cref="Session.Runner.GetAddressId"/>), as long as the session lasts.</summary>
    readonly Dictionary<long, BuildPace> buildPaces = [];

    /// <summary>Keeps this peer's own buildings within what the master accepts from a guest.</summary>
    readonly Allowance ownPace = BuildPace.CreateOwn();

    /// <summary>Whether the local player, who must be alive, is near enough to build in all the cells. The host builds anywhere.</summary>
    public static bool CanBuildIn(IEnumerable<Vector3Int> cells) =>
        Instance is not { isMaster: false } hub || FindActor(hub.LocalPlayer) is { } builder && cells.All(cell => builder.CanReach(cell, MaxBuildingDistance));

    /// <summary>Whether a building may go on with these cells now. A guest who places one large building after another has to wait for the rest, alive and near it.</summary>
    public static bool TryContinueBuilding(IEnumerable<Vector3Int> cells) => CanBuildIn(cells) && (Instance is not { isMaster: false } hub || hub.ownPace.TryTake(cells.Count()));

    /// <summary>What the cell holds on this peer; null if it is neither generated nor recorded as changed.</summary>
    internal static BlockChange? GetCurrentBlock(Vector3Int cell)
    {
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: true, isWasAnyBlockLoadedOnce: true })
            return new BlockChange(cell, BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, byte.MaxValue), BlockProvider.Get(cell));
        return WorldEntity.Instance?.Edits.GetRecordedChange(cell);
    }

    /// <summary>Whether the player is alive and can operate the block.</summary>
    internal static bool CanUse(PlayerRef player, Vector3Int cell) => FindActor(player) is { } actor && actor.CanReach(cell, GetUseDistance(actor));

    /// <summary>Whether the player is alive and near enough to do something there.</summary>
    internal static bool CanAct(PlayerRef player, Vector3 position, float distance) => FindActor(player)?.CanReach(position, distance) == true;

    static float GetUseDistance(PlayerEntity player) => player.IsCreativePlay ? MaxUseDistance : MaxSurvivalUseDistance;

    /// <summary>Call it once for each question. Returns false if the players of that address have asked too much.</summary>
    /// <param name="call">The question.</param>
    /// <param name="position">What it is about. A crowd far away must not delay the answers about what is near the player.</param>
    internal static bool CanAnswer(CallInfo call, Vector3 position) => Instance?.GetBuildPace(call.Sender) is not { } pace
        || (PlayerEntity.GetPlayerByRef(call.Sender)?.CanReach(position, MaxEncounterDistance) == true ? pace.NearQuestions : pace.Questions).TryTake(1);

    /// <summary>What counts the player's changes. Null for the master and for administrators, whose changes aren't limited.</summary>
    internal BuildPace? GetBuildPace(PlayerRef player) => GetConsoleRole(player) >= ConsoleRole.Admin ? null : GetBuildPace(Runner!.GetAddressId(player));

    BuildPace GetBuildPace(long address) => CollectionsMarshal.GetValueRefOrAddDefault(buildPaces, address, out _) ??= new BuildPace();

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Crowd, ReceiversOnly = true)]
    private static partial void RPC_RequestUpdateBlock(Runner runner, [InRange(0, int.MaxValue)] int index, byte side, ushort blockId);

    /// <summary>The master has judged this guest's oldest changes.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private static partial void RPC_ConfirmChanges(Runner? runner, PlayerRef target, int count);

    static void OnRPC_RequestUpdateBlock(int index, byte side, ushort blockId, CallInfo call)
    {
        if (Instance is not { isMaster: true } hub)
            return;
        var origin = hub.GetOrigin(call.Sender);
        hub.QueueWorldChange(call.Sender, () =>
        {
            var change = new BlockChange(BlockUtil.GetWorldPositionByIndex(index), side, blockId);
            if (change.IsValid && hub.Judge(origin, [change], isSingle: true) is [var accepted])
                new WorldGeneration.UpdateBlock(change.Position, accepted.State, accepted.Block, isHighPrio: false, dropReplaced: true) { IsResolved = true }.Execute();
        });
    }

    static void OnRPC_ConfirmChanges(int count, CallInfo call)
    {
        if (Instance is not { unconfirmedWrites: var writes })
            return;
        writes.Judge(count);
        RunInWorldOrder(call, () => writes.Confirm(count));
    }

    void ReceiveChangeRequest(PlayerRef sender, byte[] data)
    {
        var origin = GetOrigin(sender);
        QueueChanges(sender, data, changes => WorldGeneration.BulkUpdateBlocks.ApplyResolved(Judge(origin, changes, isSingle: false)));
    }

    /// <summary>Sends accepted changes to the others and what refused cells hold to the sender. Apply the result afterwards: its effects must arrive later.</summary>
    List<BlockChange> Judge(ChangeOrigin origin, List<BlockChange> changes, bool isSingle)
    {
        if (origin.Pace is not null)
            changes = changes.ConvertAll(BuildRights.AsGuest);
        var refused = new List<Vector3Int>();
        var accepted = changes.FindAll(change => AcceptChange(origin, change, isSingle, refused));
        if (!isSingle)
            SendChanges(BULK_UPDATE_BLOCK_STREAM_KEY, accepted);
        else if (accepted is [var change])
            RPC_ReceiveUpdateBlockOthers(Runner!, BlockUtil.GetIndexByWorldPosition(change.Position), change.State, change.Block);
        if (!Runner!.IsActive(origin.Sender))
            return accepted;
        RPC_ConfirmChanges(Runner, origin.Sender, changes.Count);
        if (refused.Count > 0)
            Runner.SendReliable(origin.Sender, GetStreamKey(CORRECT_BLOCKS_STREAM_KEY),
                BlockChange.Write([.. refused.Select(static cell => GetCurrentBlock(cell) ?? new(cell, 0, WorldEntity.Instance!.Edits.GetExpectedBlock(cell)))]));
        return accepted;
    }

    /// <summary>Null for a player who is dead, has no body yet or has been told to leave.</summary>
    internal static PlayerEntity? FindActor(PlayerRef player) =>
        PlayerEntity.GetPlayerByRef(player) is { isNetDied: false } actor && Instance?.GetPeer(player).IsKicked == false ? actor : null;

    /// <summary>Call it on arrival: the master can change, and the player go on, die or leave, while a message is queued.</summary>
    ChangeOrigin GetOrigin(PlayerRef sender) => new(sender, GetPeer(sender), FindActor(sender), PlayerEntity.GetPlayerByRef(sender)?.KnownPosition, GetBuildPace(sender));

    /// <summary>Returns whether a guest's change is to be applied. One that makes no difference costs nothing.</summary>
    bool AcceptChange(ChangeOrigin origin, BlockChange change, bool isSingle, List<Vector3Int> refusedCells)
    {
        if (!(isSingle && IsRefusedUse(origin.Sender, change)))
        {
            if (GetCurrentBlock(change.Position) == change)
                return false;
            if (IsAllowed(origin, change, isSingle))
                return TryTakeOver(change);
        }
        refusedCells.Add(change.Position);
        return false;
    }

    /// <summary>Batches need the right to build; only a single change can be the use of a door or a switch.</summary>
    bool IsAllowed(ChangeOrigin origin, BlockChange change, bool isSingle)
    {
        if (origin is not { Peer.IsKicked: false, Actor: { } actor, Position: { } position }
            || Vector3.Distance(position, change.Position) > (BuildRights.IsPlacedByHand(change.Block) ? GetUseDistance(actor) : MaxChangeDistance))
            return false;
        if (BuildRights.IsProtected(change.Position) && !(isSingle && BuildRights.IsAllowedWithoutBuilding(change)))
            return false;
        return origin.Pace is not { } pace || BuildRights.IsAllowedForGuests(change) && pace.TryChange(change);
    }

    /// <param name="Actor">Null if the sender could not have changed anything.</param>
    /// <param name="Position">Where the sender's body was.</param>
    /// <param name="Pace">Null if the sender's changes aren't limited.</param>
    readonly record struct ChangeOrigin(PlayerRef Sender, PeerState Peer, PlayerEntity? Actor, Vector3? Position, BuildPace? Pace);
}
