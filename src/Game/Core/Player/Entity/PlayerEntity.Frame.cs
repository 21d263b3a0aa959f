namespace Tamberlyn.Game;

/// <summary>What runs in every frame and in every network tick.</summary>
public sealed partial class PlayerEntity
{
    protected override void OnFrame()
    {
        vehicleInteraction.FollowSeat();
        if (NetworkManager.IsMasterClient)
            OnChunkPositionChange();
        if (IsMine)
            Local.Update();
        else
            UpdateRemotePlayer();
        UpdatePresentation();
    }

    /// <summary>Moves on every tick, even when a slow frame runs several, so that speed is independent of the frame rate.</summary>
    protected override void NetworkTick()
    {
        if (IsMine)
            Local.Step();
    }

    void UpdateRemotePlayer()
    {
        if (!WorldEntity.IsGameReady)
            return;
        FollowBody();
        // At any distance, because the master's predatory fish only attack a player who is under water.
        stateData.isUnderwater = IsLiquid(EyePosition);
        if (IsPlayerNear())
            UnderwaterPhysicsCheck();
        UpdateRemoteHandLight();
    }
}
