namespace Tamberlyn.Game;

/// <summary>The per-frame update. Movement runs in the network tick instead.</summary>
public sealed partial class PlayerEntity
{
    protected override void OnFrame()
    {
        vehicleInteraction.FollowSeat();
        if (NetworkManager.IsMasterClient)
            OnChunkPositionChange();
        if (IsMine)
            UpdateLocalPlayer();
        else
            UpdateRemotePlayer();
        UpdatePresentation();
    }

    void UpdateLocalPlayer()
    {
        SyncFriendsOnce();
        UpdateHand();
        UpdateAnimatedInteractions();
        UpdateStats();
        regeneration.TryRegenerate();
        MoveDetection();
        TryGetOutOfUndergroundFalling();
        HandleFrameKeys(Keys.Instance);
        UpdateView();
        GetInteraction();
        UpdateAutoAttack();
        ThrowObject();
        AnimateMove();
        UpdateChunkStreaming();
        UnderwaterScreenCheck();
        UpdateStatusEffects();
        ThirstWaterEffect();
        if (!PermaInvisible)
        {
            TryUsePortal();
            TryTriggerMechanism();
            TryPickUp();
        }
        UpdateQuestTargetMarker();
        SendOutdatedRecord();
        playerInterface.OrNull()?.UpdatePlayerStatsView(stateData, configData.maxHealth, drowning.absoluteAirValue);
        if (IsInVehicle && stateData.isSwim)
            LeaveVehicleRpc();
        Mount?.Transform.LocalPosition = default;
    }

    void UpdateRemotePlayer()
    {
        if (!WorldEntity.IsGameReady)
            return;
        // At any distance, because the master's predatory fish only attack a player who is under water.
        stateData.isUnderwater = IsLiquid(EyePosition);
        if (IsPlayerNear())
            UnderwaterPhysicsCheck();
        UpdateRemoteHandLight();
    }
}
