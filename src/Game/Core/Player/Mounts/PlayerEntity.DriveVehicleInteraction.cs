using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>The driver's seat. Every peer keeps the model on it; the owner's peer also moves the camera.</summary>
    public sealed class DriveVehicleInteraction(PlayerEntity player)
    {
        const int LateJoinAttempts = 20;
        const float LateJoinInterval = 0.1f;
        const float CameraPitch = -16;

        // Rates of exponential smoothing, per second: the camera follows a turn, and returns from an orbit while the vehicle moves.
        const float CameraFollowRate = 8, CameraRecenterRate = 1.5f;

        PlayerViewState _originalViewState;
        VehicleEntity? vehicleCache;

        /// <summary>The yaw of the player's entity and camera, which trails the vehicle's.</summary>
        float followYaw;

        /// <summary>The animator parameter that selects the rider's state; it has the state's name.</summary>
        string animation = "";
        bool isAnimatedAsMoving;

        /// <summary>The vehicle in which this peer shows the player.</summary>
        public VehicleEntity? Vehicle => vehicleCache;

        /// <summary>Sets the view to return to.</summary>
        public void OverrideOriginalViewState(PlayerViewState state) => _originalViewState = state;

        public void UseVehicle(VehicleEntity vehicle)
        {
            if (vehicleCache is null && player.Local is { } local)
                _originalViewState = local.viewState;
            vehicleCache = vehicle;
            followYaw = vehicle.Transform.Euler.Y;
            SetAnimation(vehicle.GetAnimation());
            if (animation.Length == 0)
                player.renderData.SetLayer(RenderLayers.Ghost);
            player.thirdPersonHandHolder!.LocalScale = Vector3.Zero;
            if (!player.IsMine)
                return;
            SyncPos(player.Local, vehicle);
            player.Local.SetTemporaryView(PlayerViewState.ThirdBack);
            player.Local.Set3rdCameraOffset(vehicle.visual?.cameraOffset ?? default);
            player.Local.ResetPose();
            player.Local.LockPlayerRotation();
        }

        /// <summary>Seats a player who was already driving when this peer joined. The vehicle may arrive after the player.</summary>
        public IEnumerator UseVehicleDelayed()
        {
            for (var attempt = 0; attempt < LateJoinAttempts && !player.IsInVehicle; attempt++)
                yield return Wait.Seconds(LateJoinInterval);
            if (player.IsInVehicle)
                UseVehicle(player.ActiveTransport!);
        }

        /// <summary>Runs every frame, because the player's own replicated pose would lag behind the vehicle's.</summary>
        public void FollowSeat()
        {
            if (vehicleCache.OrNull() is not { visual: { } visual } vehicle)
                return;
            // Poses overtake the call with which a driver gets out. And a modified client could say that it sits in a vehicle far away.
            var seat = visual.snapPoint.Position;
            if (!player.IsMine && (player.isNetDied || Vector3.Distance(player.reportedPosition, seat) > MaxLag || !player.CanReach(seat, MaxBoardingDistance)))
            {
                player.Transform.Position = player.CorrectPosition(player.reportedPosition);
                return;
            }
            var isMoving = vehicle.State.isMovingCache;
            if (isMoving != isAnimatedAsMoving)
                SetAnimation(vehicle.GetAnimation());
            followYaw += Angles.Difference(followYaw, vehicle.Transform.Euler.Y) * (1 - MathF.Exp(-CameraFollowRate * Time.Delta));
            if (isMoving)
                player.Local?.rotation.ScaleOrbit(MathF.Exp(-CameraRecenterRate * Time.Delta));
            player.Transform.SetPositionAndRotation(seat, Angles.FromEuler(0, followYaw, 0));
            player.model!.Transform.SetPositionAndRotation(visual.riderPoint.Position, visual.riderPoint.Rotation);
        }

        public void LeaveVehicle()
        {
            if (vehicleCache is not { } vehicle)
                return;
            vehicleCache = null;
            player.renderData.SetLayer(player.IsMine ? RenderLayers.OwnBody : RenderLayers.Default);
            player.thirdPersonHandHolder!.LocalScale = Vector3.One;
            SetAnimation("");
            player.model!.Transform.LocalRotation = Quaternion.Identity;
            if (!player.IsMine)
                return;
            player.Local.reparentTarget = null;
            player.Local.UnLockPlayerRotation();
            player.Local.SetTemporaryView(_originalViewState);
            player.Local.Set3rdCameraOffset(default);
            var visual = vehicle.OrNull()?.visual;
            var position = visual?.GetExitPoint() ?? player.Transform.Position;
            player.Local.PerformTeleport(position, new Vector2(visual?.GetExitYaw(position) ?? followYaw, 0));
        }

        void SyncPos(LocalPlayer local, VehicleEntity vehicle)
        {
            local.TeleportWithReparent(vehicle.Seat.Position, vehicle.Seat);
            local.lastTpRot = new(followYaw, CameraPitch);
            local.ForceRotateReliable(followYaw, CameraPitch);
        }

        void SetAnimation(string state)
        {
            var animator = player.animator.model!;
            if (animation.Length > 0)
                animator.SetBool(animation, false);
            (animation, isAnimatedAsMoving) = (state, vehicleCache is { State.isMovingCache: true });
            if (state.Length > 0)
                animator.SetBool(state, true);
            animator.SetBool("IsDriving", state.Length > 0);
        }
    }
}
