using System.Collections;
using System.Runtime.InteropServices;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Enforces what guests may change. If the master refuses a change, it broadcasts what the cell really holds, because the others may have applied it.
/// Until that arrives, it could hurt them. So they hold back what they would refuse themselves.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>From a player to the blocks that they use by hand, seen from behind in creative play, and to the next block of a building's ghost.</summary>
    const float MaxUseDistance = 40;

    /// <summary>The same in survival, where the hand reaches 8 blocks. A rider has moved on by the time the message arrives.</summary>
    const float MaxSurvivalUseDistance = 20;

    /// <summary>From a player to the blocks that they change in batches, which may belong to a whole building. The builder may have moved on by the time they arrive.</summary>
    const float MaxChangeDistance = MaxBuildingDistance + 8;

    /// <summary>From a player to the blocks of a building that is being written: as far as the largest one reaches that begins before them.</summary>
    const float MaxBuildingDistance = 56;

    /// <summary>Only a modified client tries this many in a minute.</summary>
    const int MaxRefusedPerMinute = 7 * 4096;

    /// <summary>Enough for a correction to arrive, also over a slow connection and behind all that a server queues. The session ends sooner without its master.</summary>
    const float HoldSeconds = 600;

    /// <summary>Only a hostile server has more.</summary>
    const int MaxHeldChanges = 100_000;

    /// <summary>By address, as long as the session lasts.</summary>
    readonly Dictionary<long, BuildPace> buildPaces = [];

    /// <summary>Keeps this peer's own buildings within what the master accepts from a guest.</summary>
    readonly Allowance ownPace = BuildPace.CreateOwn();

    /// <summary>Corrected in this frame, whatever else guests send: where somebody stands, a late correction can kill.</summary>
    readonly List<Vector3Int> cellsToCorrect = [];

    /// <summary>
    /// The cells of refused changes in chunks that this peer has not generated, by chunk id. Until it has, which it does around each player, it corrects them to
    /// the bare land.
    /// </summary>
    readonly Dictionary<int, BitArray> unknownCells = [];

    /// <summary>On a guest: changes that the master will probably refuse. If nothing else is heard of their cells, it has accepted them, because it knows more.</summary>
    readonly Dictionary<Vector3Int, (BlockChange Change, float EndTime)> heldChanges = [];

    static bool ModeForbidsBuilding => WorldEntity.Instance is { modeData.noBuilding: true };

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
    internal static bool CanUse(PlayerRef player, Vector3Int cell) => FindActor(player) is { } actor && CanUse(actor, cell);

    static bool CanUse(PlayerEntity player, Vector3Int cell) => player.CanReach(cell, player.IsCreativePlay ? MaxUseDistance : MaxSurvivalUseDistance);

    /// <summary>What counts the player's changes. Null for the master and for administrators, whose changes aren't limited.</summary>
    internal BuildPace? GetBuildPace(PlayerRef player)
    {
        if (GetConsoleRole(player) >= ConsoleRole.Admin)
            return null;
        var address = Runner!.GetAddressId(player);
        return GetPeer(player).BuildPace ??= CollectionsMarshal.GetValueRefOrAddDefault(buildPaces, address, out _) ??= new BuildPace(address);
    }

    static void BroadcastCurrentBlocks(IEnumerable<Vector3Int> cells) =>
        BroadcastChanges(CORRECT_BLOCKS_STREAM_KEY, [.. cells.Select(GetCurrentBlock).OfType<BlockChange>()]);

    /// <summary>Null for a player who is dead, has no body yet or has been told to leave.</summary>
    static PlayerEntity? FindActor(PlayerRef player) =>
        PlayerEntity.GetPlayerByRef(player) is { isNetDied: false } actor && Instance?.GetPeer(player).IsKicked == false ? actor : null;

    /// <summary>Call it on arrival: the master can change, and the player die or leave, while a message is queued.</summary>
    ChangeOrigin GetOrigin(PlayerRef sender) => new(sender, FindActor(sender), GetBuildPace(sender), IsGuest: sender != MasterClient);

    /// <summary>Batches need the right to build; only a single change can be the use of a door or a switch.</summary>
    bool HasRightToChange(ChangeOrigin origin, BlockChange change, bool isSingle)
    {
        if (!origin.IsGuest || IsAllowed(origin, change, isSingle))
            return true;
        if (!isMaster)
        {
            if (heldChanges.Count < MaxHeldChanges)
                heldChanges[change.Position] = (change, Time.Now + HoldSeconds);
            return false;
        }
        Correct(change.Position);
        var peer = GetPeer(origin.Sender);
        if (!peer.RefusedChanges.TryTake(MaxRefusedPerMinute) && !peer.IsKicked)
        {
            peer.IsKicked = true;
            Runner?.Kick(origin.Sender, nameof(DisconnectReasonManager.ReasonCode.TooManyChanges));
        }
        return false;
    }

    bool IsAllowed(ChangeOrigin origin, BlockChange change, bool isSingle)
    {
        if (origin.Actor is not { } actor || !actor.CanReach(change.Position, isSingle ? MaxUseDistance : MaxChangeDistance)
            || BuildRights.IsPlacedByHand(change.Block) && !CanUse(actor, change.Position))
            return false;
        if ((ModeForbidsBuilding || WorldEntity.IsInsideAdventureArea(change.Position)) && !(isSingle && BuildRights.IsAllowedWithoutBuilding(change)))
            return false;
        return origin.Pace is not { } pace || BuildRights.IsAllowedForGuests(change) && pace.TryChange(change);
    }

    void ApplyHeldChanges()
    {
        // The last master hasn't answered.
        if (isMaster)
        {
            foreach (var cell in heldChanges.Keys)
                Correct(cell);
            heldChanges.Clear();
        }
        // A correction may wait in the queue.
        if (heldChanges.Count == 0 || !worldChanges.IsEmpty)
            return;
        var changes = new List<BlockChange>();
        foreach (var (cell, (change, endTime)) in heldChanges)
            if (Time.Now >= endTime && heldChanges.Remove(cell) && TryRemember(cell))
                changes.Add(change);
        if (changes.Count > 0)
            WorldGeneration.BulkUpdateBlocks.ApplyResolved(changes);
    }

    void Correct(Vector3Int cell)
    {
        cellsToCorrect.Add(cell);
        if (GetCurrentBlock(cell) is null)
            (CollectionsMarshal.GetValueRefOrAddDefault(unknownCells, ChunkUtil.GetChunkIdByWorldPosition(cell), out _) ??= new(4096))[ChunkCells.IndexOf(cell)] = true;
    }

    /// <summary>Call it when the chunk has been generated.</summary>
    internal void CorrectChunk(Chunk chunk)
    {
        if (unknownCells.Remove(chunk.id, out var cells))
            cellsToCorrect.AddRange(Enumerable.Range(0, cells.Count).Where(cells.Get).Select(cell => chunk.position + ChunkCells.LocalPositionOf(cell)));
    }

    /// <summary>Whoever has just arrived may be falling into a pit that was never there.</summary>
    static void ApplyCorrections(List<BlockChange> changes)
    {
        // Where nothing has changed, the bare land that the master expects must not replace the trees and houses that are still to be generated.
        changes.RemoveAll(static change => GetCurrentBlock(change.Position) is null && WorldEntity.Instance!.Edits.GetExpectedBlock(change.Position) == change.Block);
        foreach (var change in changes)
            Game.LocalPlayer.Instance?.CushionFall(change.Position);
        WorldGeneration.BulkUpdateBlocks.ApplyResolved(changes);
    }

    void SendCorrections()
    {
        if (cellsToCorrect.Count == 0)
            return;
        BroadcastChanges(CORRECT_BLOCKS_STREAM_KEY, [.. cellsToCorrect.Select(static cell => GetCurrentBlock(cell) ?? new(cell, 0, WorldEntity.Instance!.Edits.GetExpectedBlock(cell)))]);
        cellsToCorrect.Clear();
    }

    /// <param name="Actor">Null if the sender could not have changed anything.</param>
    /// <param name="Pace">Null if the sender's changes aren't limited.</param>
    readonly record struct ChangeOrigin(PlayerRef Sender, PlayerEntity? Actor, BuildPace? Pace, bool IsGuest);
}
