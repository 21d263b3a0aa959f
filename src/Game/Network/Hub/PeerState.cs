namespace Tamberlyn.Game;

/// <summary>What the hub keeps about one player until that player leaves.</summary>
sealed class PeerState
{
    /// <summary>Chunk ids that wait for their turn to be generated. Master only.</summary>
    public readonly Queue<int> RequestedChunks = [];

    /// <summary>The cost of the player's block changes that wait in the <see cref="WorldChangeQueue"/>, in bytes.</summary>
    public int QueuedChangeBytes;
}
