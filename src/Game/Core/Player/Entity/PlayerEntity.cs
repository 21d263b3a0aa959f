using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// A connected player. Its owner simulates it every tick and renders from its camera; on other peers it follows the replicated state.
/// </summary>
public sealed partial class PlayerEntity : NetworkBehaviour
{
    /// <summary>The local player.</summary>
    public static PlayerEntity? Instance { get => field.OrNull(); set; }

    public PlayerConfigData configData = new();
    public PlayerStateData stateData = new();

    /// <summary>Local player only.</summary>
    public PlayerControllerSAP? controller;

    /// <summary>Local player only.</summary>
    public PlayerInterface? playerInterface;

    /// <summary>Whether the player entered another chunk in this frame.</summary>
    public bool isChangedPos;

    /// <summary>The owner's loading screen has gone.</summary>
    [Networked] public partial bool IsLoaded { get; set; }

    public bool IsMine => ReferenceEquals(Instance, this);

    protected override void Spawned()
    {
        if (!TryRegister())
            return;
        stateData.Refill();
        stateData.visible = true;
        HandleVehicleOnNickAssign();
        if (HasInputAuthority)
            MineStart();
        else
        {
            RemoveLocalComponents();
            WorldEntity.Instance?.OnEnterPlayerSave(this);
            // The session properties only hold the time of day at which the world was opened.
            NetworkManager.SendDayTime(GetPlayer());
            NetworkManager.RequestViewDistance(GetPlayer());
            RPC_UpdatePlayerDeadStateRequest();
        }
        InitPresentation();
    }

    /// <summary>The mount is a child of this object and would be destroyed with it.</summary>
    protected override void Despawned() => Dismount();

    protected override void OnDestroy()
    {
        spawnedPlayers.Remove(this);
        Destroy(bobber.OrNull()?.SceneObject);
        if (NetworkManager.IsMasterClient)
            OnLeave_UpdateViewDistance();
        // Only the local player has input. IsMine is false here, because Instance never returns a destroyed player.
        if (_defaultInput is null)
        {
            if (WorldEntity.IsGameReady)
                handLight.Remove();
            return;
        }
        ShutDownLocalPlayer();
        Instance = null;
    }
}
