/*
 * Lets a player pull another one with the fishing rod, with the speed and reach kept as fields of
 * the same object. StartDragging records the target, locks the puller's body and starts
 * DragPlayer, which sends a direction at each interval. When its conditions fail it calls
 * BreakDragging, which also serves to end the drag early. SetEntity must have supplied the player
 * before either is called.
 */
using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Pulling another player closer with the fishing rod.</summary>
    public sealed class DragInteraction
    {
        const float ArrivalDistance = 2;

        /// <summary>Seconds between two updates of the direction. Each is a call to every peer.</summary>
        const float UpdateInterval = 0.05f;

        /// <summary>A multiple of the dragged player's own speed.</summary>
        public float draggingSpeed = 1;

        /// <summary>The reach of the rod against entities, in blocks.</summary>
        public float maxRange = 1;

        PlayerEntity _playerEntity = null!;
        /// <summary>
        /// Kept after the drag has ended, so IsDragging, not this field, tells whether a drag is
        /// running.
        /// </summary>
        PlayerEntity? _harpoonedOne;
        /// <summary>
        /// Taken in StartDragging and given back in BreakDragging; meaningful only in between.
        /// </summary>
        BodyLock bodyLock;
        Routine? dragRoutine;

        public bool IsDragging { get; private set; }

        public void SetEntity(PlayerEntity playerEntity) => _playerEntity = playerEntity;

        public void StartDragging(PlayerEntity? target)
        {
            // Exists comes first because the tests after it read the target.
            if (!target.Exists() || target.isNetDied || _playerEntity.MovementLocked || _playerEntity.IsInVehicle)
                return;
            (_harpoonedOne, IsDragging) = (target, true);
            bodyLock = new BodyLock(_playerEntity, PlayerViewState.ThirdBack);
            NetworkManager.RPC_ShowLine(_playerEntity.Runner, target);
            target.StartDraggingPlayerLPC(default);
            dragRoutine = _playerEntity.StartRoutine(DragPlayer(target));
        }

        public void BreakDragging()
        {
            // DragPlayer calls this as it ends, possibly after other code has, so a second call
            // must do nothing.
            if (!IsDragging)
                return;
            IsDragging = false;
            bodyLock.Restore();
            _playerEntity.animator.Play(ModelAnimation.Idle);
            _harpoonedOne.OrNull()?.BreakDraggingPlayerLPC();
            NetworkManager.RPC_HideLine(_playerEntity.Runner);
            _playerEntity.StopRoutine(dragRoutine);
        }

        IEnumerator DragPlayer(PlayerEntity target)
        {
            var wait = Wait.Seconds(UpdateInterval);
            // Checked again after each wait, since the target can die, vanish or break free, and
            // the rod can be put away, between two updates.
            while (target.Exists() && target.involuntaryMoved.IsMoved && !target.isNetDied && _playerEntity.IsHoldingRod
                && _playerEntity.Transform.Position - target.Transform.Position is var offset && offset.Length() is > ArrivalDistance and < MaxDragDistance)
            {
                // The offset points from the target to the puller, so the target moves towards the
                // puller. A puller at x = 10 and a target at x = 4 give a direction of +1 along x.
                target.UpdateDraggingPlayerLPC(Vector3.Normalize(offset) * draggingSpeed);
                yield return wait;
            }
            // Reached whichever condition failed, so the lock and the line do not outlive the
            // pull.
            BreakDragging();
        }
    }
}
