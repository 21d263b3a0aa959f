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

    /// <summary>What dynamite, lava and fire count for where nothing is built. That allows for one in every click.</summary>
    const int HazardCost = 8;

    /// <summary>Only a modified client tries this many in a minute.</summary>
    const int MaxRefusedPerMinute = 7 * 4096;

    readonly RateLimit demolition = new(windowSeconds: 60);
    readonly RateLimit refusals = new(windowSeconds: 60);

    /// <summary>Built blocks that the dynamite of this minute can destroy.</summary>
    readonly HashSet<Vector3Int> endangered = [];
    readonly Allowance construction = new(PlayerBurst * PlayersPerAddress, PlacedPerMinute * PlayersPerAddress);

    /// <summary>For natural blocks. A world takes a limited number of changed cells from guests, so one of them could end all building there.</summary>
    readonly Allowance digging = new(PlayerBurst * PlayersPerAddress, PlacedPerMinute * PlayersPerAddress);

    /// <summary>Far more has been refused than an honest player could try. The master then disconnects the sender.</summary>
    public bool IsExceededByFar => refusals.Count > MaxRefusedPerMinute;

    /// <summary>The pace of this peer's own buildings, for its use as a guest.</summary>
    public static Allowance CreateOwn() => new(PlayerBurst, PlacedPerMinute);

    /// <summary>Counts a change that is about to be applied. Returns false if it is too much.</summary>
    public bool TryChange(BlockChange change)
    {
        if (TryDemolish(change) && (IsConstruction(change) ? construction.TryTake(1) : !IsNatural(change.Position) || digging.TryTake(1)))
            return true;
        refusals.TryTake(MaxRefusedPerMinute);
        return false;
    }

    /// <summary>Counts what replaces the blocks of players, or soon could.</summary>
    bool TryDemolish(BlockChange change)
    {
        if (demolition.IsWindowOver)
            endangered.Clear();
        var cost = IsHazard(change.Block) ? HazardCost : 0;
        if (IsBuilt(change.Position, except: change.Block))
            cost++;
        return cost == 0 || demolition.TryTake(MaxDemolishedPerMinute, cost) && (!IsDynamite(change.Block) || TryEndanger(change.Position));
    }

    /// <summary>Counts the built blocks within the blast of dynamite, each once in a minute, since several charges can't destroy it more often.</summary>
    bool TryEndanger(Vector3Int charge)
    {
        var (radius, cost) = (BlockDataBase.Instance.dynamite.explosionRadius, 0);
        var reach = Vector3Int.One * (int)MathF.Round(radius);
        foreach (var cell in new CellBox(charge - reach, charge + reach))
            if ((cell - charge).LengthSquared <= radius * radius && IsBuilt(cell, except: BlockDataBase.DynamiteID) && endangered.Add(cell))
                cost++;
        return demolition.TryTake(MaxDemolishedPerMinute, cost);
    }

    static bool IsBuilt(Vector3Int cell, int except) =>
        !BlockUtil.IsOutsideWorld(cell) && WorldEntity.Instance?.GetRecordedChange(cell) is { } built && built.Block != except && !BlockUtil.IsAir(built.Block)
        && BlockDataBase.Get(built.Block) is { type: BlockType.Solid };

    static bool IsNatural(Vector3Int cell) => WorldEntity.Instance?.GetRecordedChange(cell) is null;

    /// <summary>Whether the change fills a cell that was open.</summary>
    static bool IsConstruction(BlockChange change) =>
        !BlockUtil.IsAir(change.Block) && !(NetworkManager.GetCurrentBlock(change.Position) is { } current && (current.Block == change.Block || IsSolid(current.Block)));

    static bool IsSolid(int block) => BlockDataBase.Get(block) is { type: BlockType.Solid, passability: BlockPassability.NotPassable };

    static bool IsHazard(int block) => IsDynamite(block) || block == BlockDataBase.Instance.lava.id || block == BlockDataBase.Instance.fire.id;

    static bool IsDynamite(int block) => block == BlockDataBase.Instance.dynamite.id || block == BlockDataBase.Instance.dynamiteTriggered.id;
}
