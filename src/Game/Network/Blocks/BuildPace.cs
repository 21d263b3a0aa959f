namespace Tamberlyn.Game;

/// <summary>
/// How fast guests may change a world. The master counts for all players of one network address together, because a new identity costs nothing.
/// A modified client could otherwise erase or bury everything that was ever built within seconds.
/// </summary>
sealed class BuildPace
{
    /// <summary>
    /// The largest building on sale has 4,432 blocks and a structure drawn by a player at most 4,096. By hand, a player places some 300 a minute.
    /// The placement of whole buildings keeps to this pace by itself (<see cref="NetworkManager.TryContinueBuilding"/>), so no honest change is taken back.
    /// </summary>
    const int PlayerBurst = 8192;
    const int PlacedPerMinute = 4096;

    /// <summary>Friends behind one router can place a large building each at the same moment.</summary>
    const int PlayersPerAddress = 2;

    /// <summary>
    /// Built blocks that may be replaced in a minute. By hand nobody reaches a quarter of it; the rest is for whole buildings that are placed over others.
    /// </summary>
    const int MaxDemolishedPerMinute = 4096;

    /// <summary>What dynamite, lava and fire count for. That is less than they can destroy, but allows for one in every click.</summary>
    const int HazardCost = 8;

    /// <summary>Only a modified client tries this many in a minute.</summary>
    const int MaxRefusedPerMinute = 7 * 4096;

    readonly RateLimit demolition = new(windowSeconds: 60);
    readonly RateLimit refusals = new(windowSeconds: 60);
    readonly Allowance construction = new(PlayerBurst * PlayersPerAddress, PlacedPerMinute * PlayersPerAddress);

    /// <summary>Somebody at this address keeps trying. The master disconnects whoever does.</summary>
    public bool IsExceededByFar => refusals.Count > MaxRefusedPerMinute;

    /// <summary>The pace of this peer's own buildings, for its use as a guest.</summary>
    public static Allowance CreateOwn() => new(PlayerBurst, PlacedPerMinute);

    /// <summary>Counts a change that is about to be applied. Returns false if it is too much.</summary>
    public bool TryChange(BlockChange change)
    {
        if (TryDemolish(change) && (!IsConstruction(change) || construction.TryTake(1)))
            return true;
        refusals.TryTake(MaxRefusedPerMinute);
        return false;
    }

    /// <summary>Counts what replaces the blocks of players, or soon could.</summary>
    bool TryDemolish(BlockChange change)
    {
        var cost = IsHazard(change.Block) ? HazardCost : 0;
        if (WorldEntity.Instance?.GetRecordedChange(change.Position) is { } built && built.Block != change.Block && !BlockUtil.IsAir(built.Block)
            && BlockDataBase.Get(built.Block) is { type: BlockType.Solid })
            cost++;
        return cost == 0 || demolition.TryTake(MaxDemolishedPerMinute, cost);
    }

    /// <summary>Whether the change fills a cell that was open.</summary>
    static bool IsConstruction(BlockChange change) =>
        !BlockUtil.IsAir(change.Block) && !(NetworkManager.GetCurrentBlock(change.Position) is { } current && (current.Block == change.Block || IsSolid(current.Block)));

    static bool IsSolid(int block) => BlockDataBase.Get(block) is { type: BlockType.Solid, passability: BlockPassability.NotPassable };

    static bool IsHazard(int block) =>
        BlockDataBase.Instance is var blocks && (block == blocks.dynamite.id || block == blocks.dynamiteTriggered.id || block == blocks.lava.id || block == blocks.fire.id);
}
