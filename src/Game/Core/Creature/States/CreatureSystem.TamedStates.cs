using static Tamberlyn.Game.Creature;

namespace Tamberlyn.Game;

/// <summary>Following, guarding and carrying the owner.</summary>
public sealed partial class CreatureSystem
{
    sealed class TamedState() : CreatureState(VisibleState.Tamed, "TamedState", MoodType.Tamed, isAccelerated: true)
    {
        /// <summary>It stops this far from its owner, and follows again one block farther.</summary>
        const float followRadius = 3;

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
            if (creature.targetCharacter is { } villager)
            {
                if (Approach(creature, villager.character.Position))
                    villager.TakeDamageForceCharacterLPC(creature.CreatureData.Damage, 0, 0);
            }
            else if (creature.targetCreature is { } enemy)
            {
                if (Approach(creature, enemy.creature.Position))
                    enemy.TakeDamageForceLPC(creature.CreatureData.Damage, 0, 0);
            }
            else
                Follow(creature, owner.Transform.Position);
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
            if (creature.targetCharacter.OrNull()?.character.IsAttacking(owner) != true)
                creature.targetCharacter = null;
            // An enemy has no target while it reels from a hit.
            if (creature.targetCreature.OrNull()?.creature is not { isDead: false } enemy || enemy.targetPlayer != owner && enemy.visibleState is not (VisibleState.Damaged or VisibleState.Mad))
                creature.targetCreature = null;
            if (creature.targetCharacter is not null || creature.targetCreature is not null || Time.Now < creature.enemyTime)
                return;
            creature.enemyTime = Time.Now + ThreatSearchSeconds;
            if (Vector3.Distance(creature.Position, owner.Transform.Position) <= guardRadius)
                GetPotentialThreats(creature, out creature.targetCreature, out creature.targetCharacter);
        }

        /// <summary>Returns true when it attacks.</summary>
        static bool Approach(Creature creature, Vector3 target)
        {
            TakeOff(creature);
            creature.Pursue(target);
            return TryStartAttack(creature, target);
        }

        static void Follow(Creature creature, Vector3 owner)
        {
            var isFollowing = creature.inputMove != default;
            if (creature.GetHorizontalDistance(owner) >= followRadius + (isFollowing ? 0 : 1))
            {
                TakeOff(creature);
                creature.Pursue(creature.IsBird ? owner + flightOffset : owner);
                return;
            }
            StopFlying(creature);
            creature.targetPoint = creature.Position;
        }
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
            // The rider may have stood on a half block, which is a full one for a creature.
            creature.TryLeaveBlocks();
        }
    }
}
