using System.Diagnostics.CodeAnalysis;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// A connected player. Its owner simulates it every tick and renders from its camera; on other peers it follows the replicated state.
/// </summary>
public sealed partial class PlayerEntity : NetworkBehaviour
{
    /// <summary>The local player, which gets its <see cref="Local"/> part with this.</summary>
    public static PlayerEntity? Instance
    {
        get => field.OrNull();
        set
        {
            field = value;
            value?.Local ??= new LocalPlayer(value);
        }
    }

    public PlayerConfigData configData = new();
    public PlayerStateData stateData = new();

    /// <summary>The owner's loading screen has gone.</summary>
    [Networked] public partial bool IsLoaded { get; set; }

    /// <summary>What only the player in front of this screen has. Null on the copies of other players.</summary>
    public LocalPlayer? Local { get; private set; }

    [MemberNotNullWhen(true, nameof(Local))]
    public bool IsMine => Local is not null && ReferenceEquals(Instance, this);

    protected override void Spawned()
    {
        if (!TryRegister())
            return;
        stateData.Refill();
        stateData.visible = true;
        HandleVehicleOnNickAssign();
        if (HasInputAuthority)
        {
            Instance = this;
            Local!.MineStart();
        }
        else
        {
            LocateBody();
            Transform.Position = CorrectPosition(Transform.Position);
            Get<NetworkTransform>()!.Correct = CorrectPosition;
            // The session properties only hold the time of day at which the world was opened.
            NetworkManager.SendDayTime(GetPlayer());
            NetworkManager.RequestViewDistance(GetPlayer());
            if (!Runner!.IsMaster)
                RPC_UpdatePlayerDeadStateRequest();
        }
        InitPresentation();
    }

    protected override void Despawned()
    {
        // Calls of the player may still arrive in this frame.
        spawnedPlayers.Remove(this);
        // The mount is a child of this object and would be destroyed with it.
        Dismount();
        if (NetworkManager.IsMasterClient)
            pets.LeaveAdventureArea();
    }

    protected override void OnDestroy()
    {
        Destroy(bobber.OrNull()?.SceneObject);
        if (NetworkManager.IsMasterClient)
            OnLeave_UpdateViewDistance();
        // IsMine is false here, because Instance never returns a destroyed player.
        if (Local is null)
        {
            if (WorldEntity.IsGameReady)
                handLight.Remove();
            return;
        }
        Local.ShutDown();
        Instance = null;
    }
}
