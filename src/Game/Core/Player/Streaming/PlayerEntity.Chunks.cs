namespace Tamberlyn.Game;

/// <summary>Keeps the creatures and villagers around the player active, on the master.</summary>
public sealed partial class PlayerEntity
{
    internal ChunkObserver observer => field ??= new(this);

    /// <summary>The player's view distance in chunks; -1 until it is known.</summary>
    public int netViewDistance => observer.ViewDistance;

    public void Master_UpdateViewDistance(int viewDistance) => observer.SetViewDistance(viewDistance);

    void OnLeave_UpdateViewDistance() => observer.Leave();

    /// <summary>Called every frame on the master.</summary>
    internal void OnChunkPositionChange() => observer.Update();
}
