namespace Tamberlyn.Game;

/// <summary>
/// How much guests may change in a world, by themselves or through the master, which explodes their dynamite and grows their trees. The master counts for
/// all players of one network address together, because a new identity costs nothing. A modified client could otherwise erase or bury everything that was ever built within seconds.
/// </summary>
sealed class BuildPace
{
    /// <summary>
    /// The largest building on sale has 4,432 blocks and a structure drawn by a player at most 4,096. By hand, a player changes some 300 a minute.
    /// The placement of whole buildings keeps to this pace by itself (<see cref="NetworkManager.TryContinueBuilding"/>), so no honest change is taken back.
    /// </summary>
    const int PlayerBurst = 8192;
    const int ChangedPerMinute = 4096;

    /// <summary>Friends behind one router can place a large building each at the same moment.</summary>
    const int PlayersPerAddress = 2;

    /// <summary>
    /// Built blocks that may be replaced in a minute. By hand nobody reaches a quarter of it; the rest is for whole buildings that are placed over others.
    /// </summary>
    const int DemolishedPerMinute = 4096;

    /// <summary>What a block of <see cref="BuildRights.IsPlacedByHand"/> counts for where nothing is built. That allows for one in every click.</summary>
    const int HandPlacedCost = 8;

    readonly Allowance changes = new(PlayerBurst * PlayersPerAddress, ChangedPerMinute * PlayersPerAddress);

    /// <summary>A quarter of what a world can remember (<see cref="BuildRights"/>), so that no patient vandal takes the right to build from all others.</summary>
    readonly Allowance share = new(1_000_000, 60);

    readonly Allowance demolition = new(DemolishedPerMinute, DemolishedPerMinute);

    /// <summary>See <see cref="NetworkManager.MaxFloodedPerAddress"/>.</summary>
    public readonly Allowance Floods = new(NetworkManager.MaxFloodedPerAddress, NetworkManager.MaxFloodedPerAddress);

    /// <summary>Messages that change the world. The master answers most of them, and the session server takes only some thousand a second from it. A large building is written in 35.</summary>
    public readonly Allowance Messages = new(2000, 6000);

    /// <summary>
    /// Chests and seeds. The world remembers a limited number of them, beyond which nobody can open a new chest or sow. A player opens and sows a few hundred in
    /// an hour. At this pace, one address alone needs a whole day to reach the limits, and its seeds have grown by then.
    /// </summary>
    public readonly Allowance Records = new(4096, 32);

    /// <summary>
    /// The cells that signals may visit. The master tells the others about each device on its own, and everything else that it has to tell them would wait behind a flood.
    /// </summary>
    public readonly Allowance SignalledCells = new(2000, 12_000);

    /// <summary>
    /// Questions about creatures, villagers and bots. Everything else that the master tells the others would wait behind a flood of answers. Games ask again until they are answered.
    /// </summary>
    public readonly Allowance Questions = new(300, 1200), NearQuestions = new(300, 1200);

    /// <summary>Fuses that end together wait for each other's explosions. Everybody else's dynamite would wait with hundreds of them, and explode under whoever goes to look.</summary>
    public readonly Allowance Fuses = new(80, 600);

    /// <summary>The pace of this peer's own buildings, for its use as a guest.</summary>
    public static Allowance CreateOwn() => new(PlayerBurst, ChangedPerMinute);

    /// <summary>Counts a change that is about to be applied. Returns false if it is too much.</summary>
    public bool TryChange(BlockChange change)
    {
        var isBuilt = WorldEntity.Instance?.Edits.GetRecordedChange(change.Position) is { } old && !BlockUtil.IsAir(old.Block) && BlockDataBase.Get(old.Block) is { type: BlockType.Solid };
        return demolition.TryTake((isBuilt ? 1 : 0) + (BuildRights.IsPlacedByHand(change.Block) ? HandPlacedCost : 0)) && TryAdd(1);
    }

    /// <summary>Counts a cell that an explosion is about to destroy. The world remembers each, also in natural ground.</summary>
    public bool TryDestroy(Vector3Int cell) => BuildRights.CanRemember(cell) && TryChange(new(cell, 0, BlockDataBase.AirID));

    /// <summary>Counts blocks that will replace only air and plants.</summary>
    public bool TryAdd(int blocks) => changes.TryTake(blocks) && share.TryTake(blocks);
}
