namespace Tamberlyn.Game;

/// <summary>Waits until the ground under a player who has just arrived has been generated.</summary>
sealed class GroundWait
{
    const float TimeoutSeconds = 63;

    float waitedSeconds;

    /// <summary>The player was moved to a free position, but a chunk there may have been incomplete.</summary>
    bool mustRecheckRoom;

    /// <summary>True while the ground under the player has not been generated.</summary>
    public bool isTryToGetOutFromUnderground { get; private set; } = true;

    public void Begin() => (isTryToGetOutFromUnderground, waitedSeconds) = (true, 0);

    /// <summary>Looks at the chunks that the body touches and at those just below. Called every frame while waiting.</summary>
    public void Update(Vector3 feet)
    {
        isTryToGetOutFromUnderground = waitedSeconds < TimeoutSeconds && IsAnyChunkNear(feet, blocksBelow: 4, static chunk => !chunk.isWasOnceCompleted);
        if (isTryToGetOutFromUnderground)
            waitedSeconds += Time.Delta;
    }

    public void RequestRoomCheck() => mustRecheckRoom = true;

    /// <summary>True if generation may have put a tree or a wall where the player is. The answer counts as handled.</summary>
    public bool TakeRoomCheck()
    {
        var isNeeded = waitedSeconds > 0 || mustRecheckRoom;
        mustRecheckRoom = false;
        return isNeeded;
    }

    /// <summary>
    /// A chunk that is being streamed in holds bare terrain until the saved edits are applied, so a player who moved meanwhile
    /// would fall through built floors and bridges.
    /// </summary>
    public static bool IsTouchingUnfinishedChunk(Vector3 feet) =>
        IsAnyChunkNear(feet, blocksBelow: 2, static chunk => chunk is { isTaskProcessingSyncPoint1: true, isWasOnceCompleted: false });

    /// <summary>Tests the chunks around the body: one block to each side, two above the feet and the given number below.</summary>
    static bool IsAnyChunkNear(Vector3 feet, int blocksBelow, Predicate<Chunk> isMatch)
    {
        var center = Vector3Int.CellOf(feet);
        for (var corner = 0; corner < 8; corner++)
        {
            var cell = center + new Vector3Int((corner & 1) == 0 ? -1 : 1, (corner & 2) == 0 ? -blocksBelow : 2, (corner & 4) == 0 ? -1 : 1);
            if (!BlockUtil.IsOutsideWorld(cell) && ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { } chunk && isMatch(chunk))
                return true;
        }
        return false;
    }
}
