using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// One connected player. Its owner moves it, tick by tick, and sees through its eyes; on the other peers it follows what they hear of it.
/// </summary>
public sealed partial class PlayerEntity : NetworkBehaviour
{
    /// <summary>The local player.</summary>
    public static PlayerEntity? Instance { get => field.OrNull(); set; }

    public PlayerConfigData configData = new();
    public PlayerStateData stateData = new();

    /// <summary>The local player's only.</summary>
    public PlayerControllerSAP? controller;

    /// <summary>Only the local player has one.</summary>
    public PlayerInterface? playerInterface;

    /// <summary>The player moved in this frame.</summary>
    public bool isChangedPos;

    public bool IsMine => ReferenceEquals(Instance, this);

    protected override void Spawned()
    {
        if (HasInputAuthority)
            MineStart();
        else
        {
            RemoveLocalParts();
            // The session's settings tell only when the world was opened.
            NetworkManager.SendDayTime(Object!.InputAuthority);
        }
    }

    protected override void OnFrame()
    {
        if (NetworkManager.IsMasterClient)
            OnChunkPositionChange();
        if (!IsMine)
            return;
        TryGetOutOfUndergroundFalling();
        UseFrameKeys(Keys.Instance);
        UpdateView();
        UpdateInteraction();
        UpdateSteps();
        AnimateMove();
        FollowChunks();
    }

    protected override void OnDestroy()
    {
        if (NetworkManager.IsMasterClient)
            OnLeave_UpdateViewDistance();
        if (!IsMine)
            return;
        StopControl();
        Instance = null;
    }
}
