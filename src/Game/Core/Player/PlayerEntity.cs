namespace Tamberlyn.Game;

/// <summary>One connected player.</summary>
public sealed partial class PlayerEntity : Component
{
    /// <summary>The local player.</summary>
    public static PlayerEntity? Instance;

    public Camera? camera;

    /// <summary>Only the local player has one.</summary>
    public PlayerInterface? playerInterface;

    /// <summary>The player moved in this frame.</summary>
    public bool isChangedPos;

    public bool IsMine => ReferenceEquals(Instance, this);

    protected override void OnFrame()
    {
        if (NetworkManager.IsMasterClient)
            OnChunkPositionChange();
        if (IsMine)
            FollowChunks();
    }

    protected override void OnDestroy()
    {
        if (NetworkManager.IsMasterClient)
            OnLeave_UpdateViewDistance();
        if (IsMine)
            Instance = null;
    }
}
