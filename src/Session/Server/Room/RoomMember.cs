namespace Tamberlyn.Session;

/// <summary>What a room keeps for one player in order to relay its objects, blocks and voice.</summary>
sealed class RoomMember(MemoryBudget objectMemory, MemoryBudget uploadMemory)
{
    /// <summary>The object whose position decides what is near this player.</summary>
    public ReplicatedObject? Avatar { get; set; }

    /// <summary>Nothing has arrived from the player for some time, and the others know.</summary>
    public bool IsUnresponsive { get; set; }

    /// <summary>Pays for the objects that the player spawned as a guest, whoever has authority over them now.</summary>
    public MemoryBudget ObjectMemory { get; } = objectMemory;
    public int SpawnedObjectCount { get; set; }

    /// <summary>Bytes of corrections since the player's send queue was last empty, for fields that it may not write.</summary>
    public int RefusalBytes { get; set; }

    /// <summary>Pays for incomplete blocks and for <see cref="HeldMessages"/>.</summary>
    public MemoryBudget UploadMemory { get; } = uploadMemory;
    public FragmentReceiver UploadWindow { get; } = new();
    public Queue<RelayedBlock> Uploads { get; } = [];

    /// <summary>Messages that must not overtake the block that the player is uploading.</summary>
    public Queue<(MessageKind Kind, byte[] Body)> HeldMessages { get; } = [];

    /// <summary>The upload that is announced to its receivers only when it is complete. It is always the last of <see cref="Uploads"/>.</summary>
    public RelayedBlock? HeldBlock { get; set; }

    public CallRateLimiter CallRates { get; } = new();

    public bool IsHolding => HeldBlock is not null || HeldMessages.Count > 0;

    public FragmentSender DownloadWindow { get; } = new();
    public Queue<RelayedBlock> Downloads { get; } = [];

    /// <summary>Bytes of fragments that may be sent now. The last one can make it negative.</summary>
    public double DownloadBudget { get; set; }

    public bool IsDownloadComplete => Downloads.Count == 0 && DownloadWindow.IsAcknowledged;

    /// <summary>Index of the next fragment to send from the first of <see cref="Downloads"/>.</summary>
    public int NextFragment { get; set; }

    /// <summary>Server time, in seconds, until which the voice frames forwarded so far have used up the player's rate.</summary>
    public double VoiceBusyUntil { get; set; }
}
