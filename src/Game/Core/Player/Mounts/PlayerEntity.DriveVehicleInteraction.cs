using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>The driver's seat. The owner's peer moves the body and the camera; the other peers only show the pose.</summary>
    public sealed class DriveVehicleInteraction(PlayerEntity player)
    {
        const int LateJoinAttempts = 20;
        const float LateJoinInterval = 0.1f;

        PlayerViewState _originalViewState;
        VehicleEntity? vehicleCache;

        /// <summary>The yaw before boarding.</summary>
        float cachedX;

        /// <summary>Sets the view to return to.</summary>
        public void OverrideOriginalViewState(PlayerViewState state) => _originalViewState = state;

        public void UseVehicle(VehicleEntity vehicle)
        {
            if (vehicleCache is null)
                (_originalViewState, cachedX) = (player.viewState, player._rotationX);
            vehicleCache = vehicle;
            if (vehicle.GetAnimation() is { Length: > 0 } state)
                player.animator.Play(state);
            else
                player.renderData.SetLayer(RenderLayers.Ghost);
            player.thirdPersonHandHolder!.LocalScale = Vector3.Zero;
            if (!player.IsMine)
                return;
            SyncPos(vehicle);
            player.SetTemporaryView(PlayerViewState.ThirdBack);
            player.Set3rdCameraOffset(vehicle.CameraOffset);
            player.ResetPose();
            player.LockPlayerRotation();
        }

        /// <summary>Seats a player who was already driving when this peer joined. The vehicle may arrive after the player.</summary>
        public IEnumerator UseVehicleDelayed()
        {
            for (var attempt = 0; attempt < LateJoinAttempts && !player.IsInVehicle; attempt++)
                yield return Wait.Seconds(LateJoinInterval);
            if (player.IsInVehicle)
                UseVehicle(player.ActiveTransport!);
        }

        public void LeaveVehicle()
        {
            if (vehicleCache is not { } vehicle)
                return;
            vehicleCache = null;
            player.renderData.SetLayer(player.IsMine ? RenderLayers.OwnBody : RenderLayers.Default);
            player.thirdPersonHandHolder!.LocalScale = Vector3.One;
            player.animator.Play(ModelAnimation.Idle);
            if (!player.IsMine)
                return;
            player.reparentTarget = null;
            player.UnLockPlayerRotation();
            player.SetTemporaryView(_originalViewState);
            player.Set3rdCameraOffset(default);
            player.PerformTeleport(vehicle.Exists() ? vehicle.GetExitPoint() : player.Transform.Position, new Vector2(cachedX, 0));
        }

        void SyncPos(VehicleEntity vehicle)
        {
            player.TeleportWithReparent(vehicle.Seat.Position, vehicle.Seat);
            player.ForceRotateReliable(0.01f, 0);
        }
    }
}
