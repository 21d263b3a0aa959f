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
        // Behind the loading screen, nobody can swim up or get out of a fire.
        if (Entity is { Runner: not null, IsLoaded: true })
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
        {
            // A helicopter can get into a waterfall high above the ground.
            cushionedUntil = Time.Now + CushionSeconds;
            Entity.LeaveVehicleRpc();
        }
        Entity.Mount?.Transform.LocalPosition = default;
    }
}
