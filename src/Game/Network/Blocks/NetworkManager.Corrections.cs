using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Enforces where guests may build. Every receiver drops a forbidden change. The master then broadcasts what the cell really holds,
/// which undoes the change on its sender and settles any case that two peers judged differently.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>By address, as long as the session lasts. Players whose address is unknown are counted one by one.</summary>
    readonly Dictionary<long, BuildPace> buildPaces = [];

    /// <summary>Keeps this peer's own buildings within what the master accepts from a guest.</summary>
    readonly Allowance ownPace = BuildPace.CreateOwn();

    readonly HashSet<Vector3Int> cellsToCorrect = [];

    /// <summary>Stays set after a change of mode, which guests learn of later than the master.</summary>
    bool hasForbiddenBuilding;

    static bool ModeForbidsBuilding => WorldEntity.Instance is { modeData.noBuilding: true };

    /// <summary>Whether a building may go on with that many blocks now. A guest who places one large building after another has to wait for the rest.</summary>
    public static bool TryContinueBuilding(int blocks) => Instance is not { isMaster: false } hub || hub.ownPace.TryTake(blocks);

    /// <summary>What the cell holds on this peer; null if it is neither generated nor recorded as changed.</summary>
    internal static BlockChange? GetCurrentBlock(Vector3Int cell)
    {
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: true, isWasAnyBlockLoadedOnce: true })
            return new BlockChange(cell, BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, byte.MaxValue), BlockProvider.Get(cell));
        return WorldEntity.Instance?.GetRecordedChange(cell);
    }

    static void BroadcastCurrentBlocks(IEnumerable<Vector3Int> cells) =>
        BroadcastChanges(CORRECT_BLOCKS_STREAM_KEY, [.. cells.Select(GetCurrentBlock).OfType<BlockChange>()]);

    /// <summary>Call it on arrival: the master and the mode can change while a message is queued.</summary>
    ChangeOrigin GetOrigin(PlayerRef sender) => new(sender, sender == MasterClient, ModeForbidsBuilding, IsAbsent: isMaster && (PlayerEntity.GetPlayerByRef(sender) is null || GetPeer(sender).IsKicked));

    /// <summary>Batches need the right to build; only a single change can be the use of a door or a switch.</summary>
    bool HasRightToChange(ChangeOrigin origin, BlockChange change, bool isSingle)
    {
        if (origin.IsMaster)
            return true;
        if (origin.IsAbsent || GetConsoleRole(origin.Sender) < ConsoleRole.Admin && (!BuildRights.IsAllowedForGuests(change) || isMaster && !IsWithinPace(origin.Sender, change)))
        {
            if (isMaster)
                cellsToCorrect.Add(change.Position);
            return false;
        }
        var isProtected = origin.ModeForbidsBuilding || WorldEntity.IsInsideAdventureArea(change.Position);
        if (isMaster && (isProtected || hasForbiddenBuilding))
            cellsToCorrect.Add(change.Position);
        return !isProtected || isSingle && BuildRights.IsAllowedWithoutBuilding(change);
    }

    /// <summary>On the master: whether a guest's change is within the pace that is allowed. If not, corrections take it back.</summary>
    bool IsWithinPace(PlayerRef sender, BlockChange change)
    {
        var peer = GetPeer(sender);
        var pace = peer.BuildPace ??= GetBuildPace(Runner?.GetAddressId(sender) ?? 0);
        if (pace.TryChange(change))
            return true;
        if (pace.IsExceededByFar && !peer.IsKicked)
        {
            peer.IsKicked = true;
            Runner?.Kick(sender, nameof(DisconnectReasonManager.ReasonCode.TooManyChanges));
        }
        return false;
    }

    BuildPace GetBuildPace(long addressId)
    {
        if (addressId == 0)
            return new BuildPace();
        if (!buildPaces.TryGetValue(addressId, out var pace))
            buildPaces[addressId] = pace = new BuildPace();
        return pace;
    }

    void SendCorrections()
    {
        hasForbiddenBuilding |= ModeForbidsBuilding;
        if (cellsToCorrect.Count == 0)
            return;
        BroadcastCurrentBlocks(cellsToCorrect);
        cellsToCorrect.RemoveWhere(static cell => !TryAwaitGeneration(cell));
    }

    /// <summary>Returns false if the cell is known. A guest can be where the master has generated nothing yet, and has to be corrected later.</summary>
    static bool TryAwaitGeneration(Vector3Int cell)
    {
        if (GetCurrentBlock(cell) is not null || ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { } chunk)
            return false;
        if (WorldGeneration.VirtualQueueLength < VirtualChunksPerTurn)
            WorldGeneration.CreateVirtualChunk(chunk.id);
        return true;
    }

    /// <param name="IsAbsent">The master sees no player object of the sender, so nobody could tell who built, or has told the sender to leave.</param>
    readonly record struct ChangeOrigin(PlayerRef Sender, bool IsMaster, bool ModeForbidsBuilding, bool IsAbsent);
}
