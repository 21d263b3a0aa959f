namespace Tamberlyn.Game;

/// <summary>Requests that are answered once per player, so that repeating them can't keep the receiver busy.</summary>
[Flags]
enum PeerRequests
{
    BanStatus = 1 << 0,
    Size = 1 << 1,
    Blocks = 1 << 2,
    Rotations = 1 << 3,
    Chests = 1 << 4,
    Scripts = 1 << 5,
    ClientData = 1 << 6,
    AdventureArea = 1 << 7,
    Hand = 1 << 8,
    ViewDistance = 1 << 9,
    Weather = 1 << 10,
    Resync = 1 << 11,
    JoinNotice = 1 << 12,
}

/// <summary>What the hub keeps about one player until that player leaves.</summary>
sealed class PeerState
{
    public PeerRequests AnsweredRequests;
    public bool IsAdmin;
    public bool IsMuted;

    /// <summary>The cost of the player's block changes that wait in the <see cref="WorldChangeQueue"/>, in bytes.</summary>
    public int QueuedChangeBytes;

    /// <summary>Particles and sounds on this peer.</summary>
    public readonly Allowance Effects = new(capacity: 100, refillPerMinute: 6000);

    public readonly BodyPosition Body = new();

    /// <summary>In milliseconds: each hit and each shot costs the delay of its weapon. Some of them may arrive together.</summary>
    public readonly Allowance Attacks = new(capacity: 2000, refillPerMinute: 75_000);

    /// <summary>Chat lines about the player's deaths and reports. Nobody dies more often, and their free text would evade the rate of the chat.</summary>
    public readonly Allowance Notices = new(capacity: 15, refillPerMinute: 15);

    // The rest is used on the master only.

    /// <summary>How long the player has been connected without a player object, in seconds.</summary>
    public float AbsentSeconds;

    /// <summary>How long the player has been in the world, in all sessions. 0 until it has a player object.</summary>
    public double PlayedSeconds;

    public bool HasEntered => PlayedSeconds > 0;

    /// <summary>The player has been told to leave, and its requests are no longer answered.</summary>
    public bool IsKicked;

    /// <summary>Until then, what the player sends may be an older state of the land, and sets no liquid going.</summary>
    public float ResyncEnd;

    /// <summary>The nickname that the master has assigned to the player.</summary>
    public string? Nickname;

    /// <summary>The player counts towards <see cref="WorldEntity.awaitPlayerSaveCount"/>.</summary>
    public bool IsSaveAwaited;

    /// <summary>The world state that the player is downloading.</summary>
    public WorldDownload? Download;

    /// <summary>The last change of a block that the player has announced.</summary>
    public ItemUse? ItemUse;

    /// <summary>Chunk ids that wait for their turn to be generated.</summary>
    public readonly Queue<int> RequestedChunks = [];

    /// <summary>What the player has been granted, until a record of the player contains it. Oldest first.</summary>
    public readonly Queue<LostItemEvent> UnconfirmedPickUps = [];

    /// <summary>How many pick-ups are no longer among them.</summary>
    public int ConfirmedPickUps;

    /// <summary>More than a full inventory.</summary>
    public readonly Allowance Drops = new(capacity: 64, refillPerMinute: 3840);

    /// <summary>Where players have health, since each egg costs gold there, and a dragon can hatch from it.</summary>
    public readonly Allowance SurvivalEggs = new(capacity: 20, refillPerMinute: 20);
}
