namespace Tamberlyn.Game;

/// <summary>The per-frame update. Movement runs in the network tick instead.</summary>
public sealed partial class LocalPlayer
{
    internal void Update()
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
        Actions.GetInteraction();
        Actions.UpdateAutoAttack();
        ThrowObject();
        AnimateMove();
        UpdateChunkStreaming();
        UnderwaterScreenCheck();
        UpdateStatusEffects();
        ThirstWaterEffect();
        AnnounceWorldEnd();
        if (!Entity.PermaInvisible)
        {
            TryUsePortal();
            Actions.TryTriggerMechanism();
            TryPickUp();
        }
        UpdateQuestTargetMarker();
        SendOutdatedRecord();
        playerInterface.UpdatePlayerStatsView(Entity.stateData, Entity.configData.maxHealth, Entity.configData.drowning.absoluteAirValue);
        playerInterface.playerStatsView.airArea.SetUrgent(drowning.MustSurface);
        if (Entity.IsInVehicle && Entity.stateData.isSwim)
            Entity.LeaveVehicleRpc();
        Entity.Mount?.Transform.LocalPosition = default;
    }
}
