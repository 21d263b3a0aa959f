/*
 * Reels in another player with the rod. StartDragging locks the puller's body, shows the line and
 * starts DragPlayer, which keeps sending the target a direction until one of its conditions fails.
 * BreakDragging undoes all of it, whether the routine or other code calls it. SetEntity has to run
 * before anything else, since the methods work through player.
 */
using System.Collections;
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    /// <summary>Pulling another player closer with the fishing rod.</summary>
    public sealed class DragInteraction
    {
        const float ArrivalDistance = 2;

        /// <summary>Seconds between two updates of the direction. Each is a call to every peer.</summary>
        const float UpdateInterval = 0.05f;

        LocalPlayer player = null!;
        PlayerEntity? _harpoonedOne;
        BodyLock bodyLock;
        Routine? dragRoutine;

        public bool IsDragging { get; private set; }

        public void SetEntity(LocalPlayer player) => this.player = player;

        public void StartDragging(PlayerEntity? target)
        {
            // A refusal changes nothing, so IsDragging keeps its value and no line appears.
            if (!target.Exists() || target.isNetDied || player.MovementLocked || player.Entity.IsInVehicle)
                return;
            (_harpoonedOne, IsDragging) = (target, true);
            bodyLock = new BodyLock(player, PlayerViewState.ThirdBack);
            NetworkManager.RPC_ShowLine(player.Entity.Runner, target);
            // The drag opens with a zero vector; the first real direction comes from DragPlayer.
            target.StartDraggingPlayerLPC(default);
            dragRoutine = player.Entity.StartRoutine(DragPlayer(target));
        }

        public void BreakDragging()
        {
            if (!IsDragging)
                return;
            // Cleared before the teardown, so a repeated call stops at the guard and the body lock
            // is restored once per drag.
            IsDragging = false;
            bodyLock.Restore();
            player.Entity.animator.Play(ModelAnimation.Idle);
            // The target may have been destroyed during the drag, for instance by leaving.
            _harpoonedOne.OrNull()?.BreakDraggingPlayerLPC();
            NetworkManager.RPC_HideLine(player.Entity.Runner);
            player.Entity.StopRoutine(dragRoutine);
        }

        IEnumerator DragPlayer(PlayerEntity target)
        {
            var wait = Wait.Seconds(UpdateInterval);
            // The distance has to stay between both limits: arriving within 2 blocks ends the
            // drag, and so does getting too far away.
            while (target.Exists() && target.involuntaryMoved.IsMoved && !target.isNetDied && player.Entity.IsHoldingRod
                && player.Entity.Transform.Position - target.Transform.Position is var offset && offset.Length() is > ArrivalDistance and < PlayerEntity.MaxDragDistance)
            {
                // Normalizing keeps the pull equally strong at any distance: an offset of (6, 0,
                // 0) is sent as (1, 0, 0) times the speed.
                target.UpdateDraggingPlayerLPC(Vector3.Normalize(offset) * player.Entity.configData.dragging.draggingSpeed);
                yield return wait;
            }
            BreakDragging();
        }
    }
}
