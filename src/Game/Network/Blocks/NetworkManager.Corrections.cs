using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Enforces where guests may build. Every receiver drops a forbidden change. The master then broadcasts what the cell really holds,
/// which undoes the change on its sender and settles any case that two peers judged differently.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>
    /// How many built blocks a guest may replace in a minute. By hand nobody reaches a quarter of it; the rest is for whole buildings that are placed
    /// over others. A modified client could otherwise erase everything that was ever built, with all chests, within seconds.
    /// </summary>
    const int MaxDemolishedPerMinute = 4096;

    /// <summary>What dynamite, lava and fire count for. That is less than they can destroy, but allows for one in every click.</summary>
    const int HazardCost = 8;

    /// <summary>Only a modified client tries this many, so the master disconnects it.</summary>
    const int MaxDemolitionAttempts = 8 * MaxDemolishedPerMinute;

    readonly HashSet<Vector3Int> cellsToCorrect = [];

    /// <summary>Stays set after a change of mode, which guests learn of later than the master.</summary>
    bool hasForbiddenBuilding;

    static bool ModeForbidsBuilding => WorldEntity.Instance is { modeData.noBuilding: true };

    /// <summary>What the cell holds on this peer; null if it is neither generated nor recorded as changed.</summary>
    internal static BlockChange? GetCurrentBlock(Vector3Int cell)
    {
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: true, isWasAnyBlockLoadedOnce: true })
            return new BlockChange(cell, BlockProvider.GetRotation(cell.X, cell.Y, cell.Z, byte.MaxValue), BlockProvider.Get(cell));
        return WorldEntity.Instance?.GetRecordedChange(cell);
    }

    static void BroadcastCurrentBlocks(IEnumerable<Vector3Int> cells) =>
        BroadcastChanges(CORRECT_BLOCKS_STREAM_KEY, [.. cells.Select(GetCurrentBlock).OfType<BlockChange>()]);

    /// <summary>Cells that already agree are left alone, so that they keep their chest contents and scripts.</summary>
    static void ApplyCorrections(List<BlockChange> changes) =>
        WorldGeneration.BulkUpdateBlocks.ApplyResolved(changes.FindAll(static change => GetCurrentBlock(change.Position) != change));

    /// <summary>Call it on arrival: the master and the mode can change while a message is queued.</summary>
    ChangeOrigin GetOrigin(PlayerRef sender) => new(sender, sender == MasterClient, ModeForbidsBuilding, IsAbsent: isMaster && (PlayerEntity.GetPlayerByRef(sender) is null || GetPeer(sender).IsKicked));

    /// <summary>Batches need the right to build; only a single change can be the use of a door or a switch.</summary>
    bool HasRightToChange(ChangeOrigin origin, BlockChange change, bool isSingle)
    {
        if (origin.IsMaster)
            return true;
        if (origin.IsAbsent || GetConsoleRole(origin.Sender) < ConsoleRole.Admin && (!BuildRights.IsAllowedForGuests(change) || isMaster && !TryDemolish(origin.Sender, change)))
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

    /// <summary>Counts a change that replaces what players have built, or soon could, on the master only. Its corrections bring back what was too much.</summary>
    bool TryDemolish(PlayerRef sender, BlockChange change)
    {
        var cost = IsHazard(change.Block) ? HazardCost : 0;
        if (WorldEntity.Instance?.GetRecordedChange(change.Position) is { } built && built.Block != change.Block && !BlockUtil.IsAir(built.Block)
            && BlockDataBase.Get(built.Block) is { type: BlockType.Solid })
            cost++;
        var peer = GetPeer(sender);
        if (cost == 0 || peer.Demolition.TryTake(MaxDemolishedPerMinute, cost))
            return true;
        if (peer.Demolition.Count >= MaxDemolitionAttempts && !peer.IsKicked)
        {
            peer.IsKicked = true;
            Runner?.Kick(sender, nameof(DisconnectReasonManager.ReasonCode.TooManyChanges));
        }
        return false;
    }

    static bool IsHazard(int block) =>
        BlockDataBase.Instance is var blocks && (block == blocks.dynamite.id || block == blocks.dynamiteTriggered.id || block == blocks.lava.id || block == blocks.fire.id);

    void SendCorrections()
    {
        hasForbiddenBuilding |= ModeForbidsBuilding;
        if (cellsToCorrect.Count == 0)
            return;
        BroadcastCurrentBlocks(cellsToCorrect);
        cellsToCorrect.Clear();
    }

    /// <param name="IsAbsent">The master sees no player object of the sender, so nobody could tell who built, or has told the sender to leave.</param>
    readonly record struct ChangeOrigin(PlayerRef Sender, bool IsMaster, bool ModeForbidsBuilding, bool IsAbsent);
}
