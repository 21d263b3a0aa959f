using static Tamberlyn.Game.Creature;

namespace Tamberlyn.Game;

/// <summary>Following, guarding and carrying the owner.</summary>
public sealed partial class CreatureSystem
{
    sealed class TamedState() : CreatureState(VisibleState.Tamed, "TamedState", MoodType.Tamed, isAccelerated: true)
    {
        /// <summary>It stops this far from its owner, and follows again one block farther. Larger ones stay farther away.</summary>
        const float followRadius = 3;

        /// <summary>It steps aside when its owner comes nearer than this to it, or than one block to the nose of a large one.</summary>
        const float minDistance = 2;

        /// <summary>Beyond it, the animal waits. It walks wherever any player is near, and would run off through the world after an owner who has left.</summary>
        internal const float MaxFollowDistance = 48;

        /// <summary>So short that it need not follow again afterwards.</summary>
        const float stepAsideDistance = 1.5f;

        const float RoomCheckSeconds = 0.5f;

        /// <summary>How long it may try to get out of its owner's way in a narrow place, before it is moved out.</summary>
        const float MaxNarrowSeconds = 2;

        /// <summary>It takes up a fight only while it is this near to its owner.</summary>
        const float guardRadius = 10;

        const float ThreatSearchSeconds = 0.25f;

        /// <summary>Birds follow at about the height of the owner's head.</summary>
        static readonly Vector3 flightOffset = new(0, 2, 0);

        internal override void Begin(Creature creature)
        {
            base.Begin(creature);
            ClearTargets(creature);
            (creature.isTamed, creature.nearPlayer) = (true, creature.masterPlayer);
        }

        protected override CreatureState? Update(Creature creature)
        {
            if (creature.masterPlayer is not { isNetDied: false } owner)
                return idleState;
            creature.UpdateSwimState();
            if (creature.usedAsMount)
                return mountState;
            if (creature.damagedTime > 0)
                return damagedState;
            if (creature.CreatureData.behaviourType == CreatureData.BehaviourType.Enemy)
                UpdateThreats(creature, owner);
            if (((AgentEntity?)creature.targetCharacter ?? creature.targetCreature) is not { LinkedAgent: { } enemy } target)
                Follow(creature, owner);
            else if (Approach(creature, enemy.Position))
                target.HitFor(owner, () => target.TakeDamageForceLPC(creature.CreatureData.Damage, 0, 0));
            GetOutOfCollisionOtherCreatures(creature);
            return null;
        }

        protected override void Exit(Creature creature)
        {
            ClearTargets(creature);
            (creature.targetCreature, creature.targetCharacter, creature.isTamed) = (null, null, false);
        }

        static void UpdateThreats(Creature creature, PlayerEntity owner)
        {
            if (creature.targetCharacter.OrNull()?.character is not { } villager || !villager.IsAttacking(owner) || !IsNear(villager))
                creature.targetCharacter = null;
            // An enemy has no target while it reels from a hit.
            if (creature.targetCreature.OrNull()?.creature is not { isDead: false } enemy || enemy.targetPlayer != owner && enemy.visibleState is not (VisibleState.Damaged or VisibleState.Mad) || !IsNear(enemy))
                creature.targetCreature = null;
            if (creature.targetCharacter is not null || creature.targetCreature is not null || Time.Now < creature.enemyTime)
                return;
            creature.enemyTime = Time.Now + ThreatSearchSeconds;
            if (Vector3.Distance(creature.Position, owner.Transform.Position) <= guardRadius)
                GetPotentialThreats(creature, out creature.targetCreature, out creature.targetCharacter);

            bool IsNear(Agent threat) => Vector3.Distance(threat.Position, owner.Transform.Position) <= AgressionDistanceNight;
        }

        /// <summary>Returns true when it attacks.</summary>
        static bool Approach(Creature creature, Vector3 target)
        {
            TakeOff(creature);
            creature.Pursue(target);
            return TryStartAttack(creature, target);
        }

        static void Follow(Creature creature, PlayerEntity player)
        {
            // Its owner may have placed a block there.
            creature.TryLeaveBlocks();
            // Farm animals must follow into pens, closely enough to find the gate.
            var keepsDistance = creature.isPet;
            if (keepsDistance && Time.Now >= creature.roomCheckTime)
                CheckRoom(creature, player);
            var (owner, distance) = (player.Transform.Position, creature.GetHorizontalDistance(player.Transform.Position));
            var nearest = keepsDistance ? MathF.Max(minDistance, creature.CreatureData.HitBox.Max.Z + 1) : 0;
            var isFollowing = creature.inputMove != default;
            if (creature.stepAsideTime > Time.Now && !creature.IsPathFinished)
            {
                creature.MovingToTarget(creature.Position);
                // Its owner may have come after it.
                if (creature.IsPathFinished)
                    creature.stepAsideTime = 0;
            }
            else if (!creature.isWaitingOutside && distance >= MathF.Max(followRadius, nearest + 1) + (isFollowing ? 0 : 1) && distance <= MaxFollowDistance)
            {
                TakeOff(creature);
                creature.Pursue(creature.IsBird ? owner + flightOffset : owner);
            }
            else
            {
                StopFlying(creature);
                if (keepsDistance || distance > MaxFollowDistance)
                    creature.ClearPath();
                creature.targetPoint = creature.Position;
                if (distance < nearest && IsBeside(creature, owner) && creature.stepAsideTime < Time.Now)
                    StepAside(creature, owner, nearest);
            }
        }

        /// <summary>In a method of its own, because the closure would otherwise be allocated in every update.</summary>
        static void StepAside(Creature creature, Vector3 owner, float nearest)
        {
            if (!creature.TryStepAside(owner, stepAsideDistance, static point => point, point => Vector3.Distance(point with { Y = owner.Y }, owner) < nearest))
                creature.ClearPath();
        }

        /// <summary>Whether they are at about the same height, and not above each other in a mine.</summary>
        static bool IsBeside(Creature creature, Vector3 owner) => MathF.Abs(creature.Position.Y - owner.Y) < minDistance;

        static void CheckRoom(Creature creature, PlayerEntity owner)
        {
            creature.roomCheckTime = Time.Now + RoomCheckSeconds;
            creature.isWaitingOutside = !PetRoom.IsEnoughAt(owner.StandingCell, creature);
            var hasRoom = PetRoom.IsEnoughAt(creature.Cell, creature);
            if (hasRoom)
                creature.roomyPosition = creature.Position;
            if (hasRoom || !creature.isWaitingOutside || !IsBeside(creature, owner.Transform.Position) || creature.GetHorizontalDistance(owner.Transform.Position) > followRadius)
                creature.narrownessEndTime = Time.Now + MaxNarrowSeconds;
            else if (Time.Now >= creature.narrownessEndTime && FindRoom(creature, owner) is { } outside)
                PetRecall.Move(creature, outside);
        }

        /// <summary>The owner may have built a hut around both of them, so that the last place with room is inside it.</summary>
        static Vector3? FindRoom(Creature creature, PlayerEntity owner) => creature.roomyPosition is { } last && PetRoom.IsEnoughAt(Vector3Int.CellOf(last), creature)
            ? last
            : PlayerPets.FindGroundBeside(owner.StandingCell, cell => PetRoom.IsEnoughAt(cell, creature));
    }

    /// <summary>The rider's movement moves the creature.</summary>
    sealed class MountState() : CreatureState(VisibleState.Mount, "MountState", MoodType.Mount, isAccelerated: true)
    {
        internal override void Predict(Creature creature) { }

        protected override void Enter(Creature creature) => (creature.isTamed, creature.nearPlayer) = (true, creature.masterPlayer);

        protected override CreatureState? Update(Creature creature)
        {
            if (creature.masterPlayer is not { isNetDied: false } rider)
                return idleState;
            if (!creature.usedAsMount)
                return tamedState;
            creature.UpdateSwimState();
            if (creature.moveState == MoveState.Swim)
                rider.DismountLPC();
            return null;
        }

        protected override void Exit(Creature creature)
        {
            ClearTargets(creature);
            // The rider may have stood on a half block, which is a full one for a creature, or close to a fence, on which a creature would stand.
            if (!creature.TryLeaveBlocks())
                creature.Position = creature.Position with { X = creature.Cell.X, Z = creature.Cell.Z };
        }
    }
}
