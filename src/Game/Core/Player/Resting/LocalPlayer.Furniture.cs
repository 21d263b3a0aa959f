using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    /// <summary>Puts the player onto a piece of furniture in a lasting pose, seen from the front, and back again.</summary>
    public abstract class FurnitureInteraction(LocalPlayer player, ModelBool pose)
    {
        const float Pitch = 0.01f;

        /// <summary>Who rests on a piece of furniture is closer to its cell than this.</summary>
        const float MaxRestDistance = 0.9f;

        BodyLock? bodyLock;

        /// <summary>The cell that the player rests on, and its block.</summary>
        (Vector3Int Cell, ushort Block) furniture;

        protected LocalPlayer Player => player;

        protected bool IsActive => bodyLock is not null;

        protected bool CanBegin => !player.Entity.IsMounted && !player.Entity.IsInVehicle && !player.MovementLocked && !player.Entity.isNetDied;

        public virtual void StandUp()
        {
            bodyLock?.Restore();
            bodyLock = null;
            player.SetModelBoolNetworked(pose, false);
        }

        /// <summary>Once per frame: ends the pose when the furniture is gone.</summary>
        public virtual void Update()
        {
            if (IsActive && BlockProvider.GetIgnorePerlin(furniture.Cell) != furniture.Block)
                StandUp();
        }

        protected static byte GetState(Vector3Int cell) => BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z);

        /// <summary>Returns true and says who it is if another player rests there in the same way.</summary>
        protected bool RefuseTaken(Vector3Int cell)
        {
            if (PlayerEntity.All.FirstOrDefault(other => other != player.Entity && other.HasNetworkPose(pose)
                && Vector3.Distance(other.Transform.Position, cell) < MaxRestDistance) is not { Nickname: var nickname })
                return false;
            PlayerInterface.Notify(texts => string.Format(texts.placeTaken, ForeignText.Isolate(nickname)));
            return true;
        }

        protected void Begin(Vector3Int cell, float yaw)
        {
            bodyLock = new BodyLock(player, PlayerViewState.ThirdForward);
            furniture = (cell, BlockProvider.GetIgnorePerlin(cell));
            player.ForceRotateReliable(yaw, Pitch);
            player.PerformTeleport(cell, new Vector2(yaw, Pitch));
            player.SetModelBoolNetworked(pose, true);
        }
    }

    /// <summary>Lying in a bed, where the player heals faster.</summary>
    public sealed class RestInBedInteraction(LocalPlayer player) : FurnitureInteraction(player, ModelBool.IsSleeping)
    {
        const int EnemyRadius = 10;

        /// <summary>A tip is visible for longer than this, so a repeated one stays.</summary>
        const float TipInterval = 2.5f;

        /// <summary>A player who goes on playing is reminded less often that others are in bed.</summary>
        const float AwakeTipInterval = 30;

        float nextTipTime;

        public bool IsResting => IsActive;

        public void LieDown(Vector3Int cell)
        {
            if (!CanBegin)
                return;
            if (CreatureSystem.IsHostileCreatureNear(Player.Entity, EnemyRadius))
            {
                Player.ShowToolTip(LocalizationManager.GetLocalizeData().sleepNearEnemies);
                return;
            }
            // The two halves of a bed face each other. The player always lies on the first, so that the head is on the pillow.
            if (CellState.IsSecondaryPart(GetState(cell)))
                cell += FaceUtil.SideOffsets[CellState.GetQuarterTurns(GetState(cell))];
            if (RefuseTaken(cell))
                return;
            Player.SetHome(cell, Player.Entity.StandingCell);
            Begin(cell, 90 * CellState.GetQuarterTurns(GetState(cell)) + 90);
            Player.regeneration.ApplyHealingModes(HealingMod.InBed);
            Player.ShowToolTip(LocalizationManager.GetLocalizeData().bedHint);
            nextTipTime = Time.Now + TipInterval;
        }

        /// <summary>Also tells at night for whom the sleepers have to wait: to them, and to those who are awake.</summary>
        public override void Update()
        {
            base.Update();
            if (Time.Now < nextTipTime || Player.Entity.isNetDied || LightDayNight.Instance is not { IsSleepTime: true } || PlayerEntity.CountAwake() is not (> 0 and var awake))
                return;
            var asleep = PlayerEntity.CountAsleep();
            if (asleep == 0)
                return;
            nextTipTime = Time.Now + (IsResting ? TipInterval : AwakeTipInterval);
            if (IsResting)
                PlayerInterface.Notify(texts => string.Format(texts.stillAwake, awake));
            else
                PlayerInterface.Notify(texts => string.Format(texts.playersInBed, asleep, asleep + awake));
        }

        public override void StandUp()
        {
            base.StandUp();
            Player.regeneration.RemoveHealingModes(HealingMod.InBed);
        }
    }

    public sealed class SitInChairInteraction(LocalPlayer player) : FurnitureInteraction(player, ModelBool.IsSitingInChair)
    {
        public bool IsInChair => IsActive;

        public void SitDown(Vector3Int cell)
        {
            if (!CanBegin || RefuseTaken(cell))
                return;
            Begin(cell, 90 * CellState.GetQuarterTurns(GetState(cell)));
            JoystickView.DragBegin += StandUp;
        }

        public override void StandUp()
        {
            JoystickView.DragBegin -= StandUp;
            base.StandUp();
        }
    }
}
