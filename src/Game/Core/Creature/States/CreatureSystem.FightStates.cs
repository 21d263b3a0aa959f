using static Tamberlyn.Game.Creature;

namespace Tamberlyn.Game;

/// <summary>Being hit, attacking and fleeing.</summary>
public sealed partial class CreatureSystem
{
    /// <summary>The reaction to a hit, during which only the knock-back moves the creature.</summary>
    sealed class DamagedState() : CreatureState(VisibleState.Damaged, "DamagedState", mood: null, isAccelerated: false)
    {
        const float Seconds = 0.5f;

        protected override void Enter(Creature creature)
        {
            (creature.damagedTimeout, creature.idleTime) = (Seconds, Time.Now + Seconds);
            StopFlying(creature);
        }

        protected override CreatureState? Update(Creature creature)
        {
            // Further hits hurt, but don't prolong the reaction.
            creature.damagedTime = 0;
            // From the clock, because a time-sliced pass may skip frames.
            creature.damagedTimeout = MathF.Max(creature.idleTime - Time.Now, 0);
            if (creature.damagedTimeout == 0)
                return creature.CreatureData.behaviourType == CreatureData.BehaviourType.Friendly || !HasHealth ? scaredState
                    // Whoever has hit it, it would attack the nearest player, and that is mostly its owner.
                    : !IsOwnerFar(creature) && creature.TryRejoinOwner() ? tamedState
                    // Without its owner, it would be a weapon that anybody can leave beside others.
                    : creature.creatureStats.isTamed || creature.isHitByAccident ? scaredState : madState;
            Predict(creature);
            return null;
        }

        /// <summary>It would go on waiting for its owner, in a fire if need be.</summary>
        static bool IsOwnerFar(Creature creature) =>
            creature.masterPlayer is { } owner && creature.GetHorizontalDistance(owner.Transform.Position) > TamedState.MaxFollowDistance;
    }

    /// <summary>Chases and attacks the nearest bot in range, or else the nearest player.</summary>
    sealed class MadState() : CreatureState(VisibleState.Mad, "MadState", MoodType.Mad, isAccelerated: true)
    {
        /// <summary>How long the anger outlasts a target that is beyond <see cref="FarPlayerDistance"/>.</summary>
        const float AngerSeconds = 3;

        /// <summary>Fliers and swimmers aim above the feet, so that they don't scrape along the ground.</summary>
        static readonly Vector3 aimOffset = new(0, 0.5f, 0);

        /// <summary>How far beside its victim a flier hovers. Straight above, it would not be seen.</summary>
        const float HoverDistance = 0.9f;

        internal override void Begin(Creature creature)
        {
            var wasStunned = creature.visibleState == VisibleState.Damaged;
            base.Begin(creature);
            creature.isSteady = wasStunned;
        }

        protected override void Enter(Creature creature)
        {
            var (player, playerDistance) = PlayerEntity.FindVictim(creature);
            // Whoever hits it out of a closed room, or has just died, doesn't set it on somebody far away.
            creature.nearPlayer = playerDistance <= AgressionDistanceNight && player is { IsInVehicle: false } ? player : null;
            // The chase of a distant bot would end at once, and the creature would never get to attack a player.
            var (bot, distance) = BotsSystem.GetClosestBot(creature.Position);
            creature.targetBot = distance <= FarPlayerDistance ? bot : null;
            (creature.madTime, creature.isScaryTarget, creature.creatureStats.isLoadAgression) = (AngerSeconds, false, true);
            TakeOff(creature);
        }

        protected override CreatureState? Update(Creature creature)
        {
            if (!HasHealth || (creature.nearPlayer.OrNull() ?? PlayerEntity.Instance) is { IsInvincible: true })
                return scaredState;
            if (creature.isSteady)
                creature.damagedTime = 0;
            if (creature.damagedTime > 0)
                return damagedState;
            if (creature.isTamed)
                return tamedState;
            var (bot, player) = (creature.targetBot.OrNull(), creature.nearPlayer.OrNull());
            if ((bot?.stateData ?? player?.stateData) is not { } victim || (bot is null ? player!.isNetDied : victim.IsDead) || creature.IsFish && !victim.isUnderwater)
                return idleState;
            var targetTransform = bot?.Transform ?? player!.Transform;
            var target = targetTransform.Position;
            if (bot is null && !player!.IsOpenTo(creature))
                return idleState;
            creature.madTime = Vector3.Distance(creature.Position, target) > FarPlayerDistance ? creature.madTime - Time.Delta : AngerSeconds;
            if (creature.madTime <= 0)
                return idleState;
            Predict(creature);
            if (TryStartAttack(creature, target, bot is null ? player : null))
                DealDamage(creature, bot, player);
            if (!IsAttackAvailable(creature))
            {
                creature.ResetStuckTime();
                return null;
            }
            creature.Pursue(target + aimOffset + (creature.moveState == MoveState.Fly ? GetHoverOffset(creature, targetTransform) : Vector3.Zero));
            // A flier above its target makes no horizontal progress while it dives.
            return creature.CheckStuck() && creature.moveState != MoveState.Fly ? idleState : null;
        }

        protected override void Exit(Creature creature)
        {
            ClearTargets(creature);
            creature.creatureStats.isLoadAgression = false;
        }

        /// <summary>Towards the side from which the flier comes; from above, to the front of its victim.</summary>
        static Vector3 GetHoverOffset(Creature creature, Transform target)
        {
            var side = (creature.Position - target.Position) with { Y = 0 };
            return Steering.Normalize(side.Length() < HoverDistance / 2 ? target.Forward with { Y = 0 } : side) * HoverDistance;
        }

        static void DealDamage(Creature creature, BotController? bot, PlayerEntity? player)
        {
            var data = creature.CreatureData;
            if (bot is not null)
                bot.TakeDamageForceCharacterLPC(data.Damage, 0, 0, isPlayerAttack: false);
            else
                player!.TakeDamagePlayerLPC(data.GetTranslatedTitle(), data.Damage, direction: 0, force: 0, damagerSource: PlayerEntity.DamagerSource.Creature);
        }
    }

    /// <summary>Flees from the nearest player for a few seconds.</summary>
    sealed class ScaredState() : CreatureState(VisibleState.Scared, "ScaredState", MoodType.Scared, isAccelerated: true)
    {
        const float Seconds = 4;

        /// <summary>The movers of fliers and swimmers name a point only one block away, which would be reached before the next search.</summary>
        const float MinFleeDistance = 5;

        protected override void Enter(Creature creature)
        {
            (creature.scaredTime, creature.isScaryTarget) = (Time.Now + Seconds, true);
            creature.nearPlayer = PlayerEntity.GetClosestAlivePlayerToPointAdventure(creature.Position).Player;
            TakeOff(creature);
        }

        protected override CreatureState? Update(Creature creature)
        {
            if (creature.nearPlayer.OrNull() is not { isNetDied: false } player)
                return idleState;
            creature.UpdateSwimState();
            // Whoever burns runs on.
            if (creature.damagedTime > 0 && !creature.isHitByAccident)
                return damagedState;
            if (creature.isTamed)
                return tamedState;
            if (creature.IsDrowning)
                return drownState;
            if (creature.scaredTime <= Time.Now)
                return creature.IsBird && creature.IsInAir ? circlingState : idleState;
            creature.targetPoint = (creature.targetBot.OrNull()?.Transform ?? player.Transform).Position;
            var offset = creature.mover.CorrectDirectionForTarget(creature) - creature.Position;
            creature.Flee(creature.Position + offset * (creature.moveState == MoveState.Walk ? 1 : MinFleeDistance));
            return null;
        }

        protected override void Exit(Creature creature)
        {
            ClearTargets(creature);
            creature.scaredTime = 0;
        }
    }
}
