namespace Tamberlyn.Game;

/// <summary>The per-frame update. Movement runs in the network tick instead.</summary>
public sealed partial class PlayerEntity
{
    protected override void OnFrame()
    {
        if (NetworkManager.IsMasterClient)
            OnChunkPositionChange();
        if (IsMine)
            UpdateLocalPlayer();
        else
            UpdateRemotePlayer();
    }

    void UpdateLocalPlayer()
    {
        SyncFriendsOnce();
        SendHandIfChanged();
        UpdateStats();
        regeneration.TryRegenerate();
        MoveDetection();
        TryGetOutOfUndergroundFalling();
        HandleFrameKeys(Keys.Instance);
        UpdateView();
        UpdateInteraction();
        ThrowObject();
        UpdateFootsteps();
        AnimateMove();
        UpdateChunkStreaming();
        UnderwaterScreenCheck();
        UpdateStatusEffects();
        TryUsePortal();
        TryTriggerMechanism();
        ThirstWaterEffect();
        TryPickUp();
        playerInterface.OrNull()?.UpdatePlayerStatsView(stateData, configData.maxHealth, drowning.absoluteAirValue);
        if (IsInVehicle && stateData.isSwim)
            LeaveVehicleRpc();
        Mount?.Transform.LocalPosition = default;
    }

    void UpdateRemotePlayer()
    {
        UpdateHeldModel();
        if (WorldEntity.IsGameReady && IsPlayerNear())
            UnderwaterPhysicsCheck();
    }
}
