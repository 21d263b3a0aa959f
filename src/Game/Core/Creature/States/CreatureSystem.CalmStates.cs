/*
 * Calm behaviour of the master's creatures, as states whose Update names the next state or returns
 * null to stay. Idle and wander alternate for land animals, and both ask FindInterruption first,
 * so its order of checks is their order of priorities. Birds and fish only pass through wander, on
 * their way to ascent or swimming. The states share idleTime as a deadline on the clock, which
 * each Enter that needs one sets anew.
 */
using static Tamberlyn.Game.Creature;

namespace Tamberlyn.Game;

/// <summary>Standing, resting, wandering and leaving the water.</summary>
public sealed partial class CreatureSystem
{
    const float IdleSeconds = 4, BirdIdleSeconds = 12;

    /// <summary>What ends a rest or a walk: a hit, water, the owner or an enemy.</summary>
    static CreatureState? FindInterruption(Creature creature)
    {
        if (creature.WasJustHit)
            return damagedState;
        creature.UpdateSwimState();
        if (creature.IsDrowning)
            return drownState;
        // TryRejoinOwner acts as well as tests, and is skipped for a creature that is already
        // tamed.
        if (creature.isTamed || creature.TryRejoinOwner())
            return tamedState;
        LookForEnemy(creature);
        // A bot is enough by itself; a player must also be within reach. MadState.Enter then picks
        // its targets afresh.
        return creature.madTime > 0 && HasHealth && (creature.targetBot.Exists() || !IsOutOfReach(creature.nearPlayer)) ? madState : null;
    }

    /// <summary>Stands until something else changes the state.</summary>
    sealed class StillState() : CreatureState(VisibleState.Still, "StillState", MoodType.Normal, isAccelerated: false)
    {
        /// <summary>
        /// Leaves out the swim update and the pushing apart that the base class does on a mirror.
        /// </summary>
        internal override void Predict(Creature creature) { }

        protected override void Enter(Creature creature) => StopFlying(creature);

        protected override CreatureState? Update(Creature creature) => null;
    }

    sealed class IdleState() : CreatureState(VisibleState.Idle, "IdleState", MoodType.Normal, isAccelerated: false)
    {
        protected override void Enter(Creature creature)
        {
            // A bird that lands at second 100 rests until 112, any other creature until 104.
            creature.idleTime = Time.Now + (creature.IsBird ? BirdIdleSeconds : IdleSeconds);
            StopFlying(creature);
            // A tree may have grown, or a block been placed, where it stands.
            creature.TryLeaveBlocks();
        }

        protected override CreatureState? Update(Creature creature)
        {
            if (FindInterruption(creature) is { } next)
                return next;
            // A tame one waits for its owner where that one left it.
            if (creature.idleTime < Time.Now)
                return creature.creatureStats.isTamed ? this : wanderState;
            // Either a player or a bot at exactly scaryRadius is already close enough.
            if (creature is { IsBird: true, creatureStats.isTamed: false } && creature.CreatureData is { isScaredByPlayer: true, scaryRadius: var radius }
                && (PlayerEntity.GetClosestAlivePlayerToPointAdventure(creature.Position).Distance <= radius || BotsSystem.GetClosestBot(creature.Position).Distance <= radius))
                return scaredState;
            GetOutOfCollisionOtherCreatures(creature);
            return null;
        }
    }

    sealed class WanderState() : CreatureState(VisibleState.Wandering, "WanderState", MoodType.Normal, isAccelerated: false)
    {
        protected override void Enter(Creature creature)
        {
            if (!creature.IsBird && !creature.IsFish)
                creature.Wander();
        }

        protected override CreatureState? Update(Creature creature)
        {
            // FindInterruption is bypassed here, so the hit has to be checked before handing over.
            if (creature.IsBird || creature.IsFish)
                return creature.WasJustHit ? damagedState : creature.IsBird ? ascentState : swimState;
            if (FindInterruption(creature) is { } next)
                return next;
            creature.MovingToTarget(creature.Position);
            if (creature.IsPathFinished || creature.CheckStuck())
                return idleState;
            GetOutOfCollisionOtherCreatures(creature);
            return null;
        }
    }

    /// <summary>A land creature in water swims to the shore.</summary>
    sealed class DrownState() : CreatureState(VisibleState.Drown, "DrownState", MoodType.Panic, isAccelerated: true)
    {
        /// <summary>After this long it looks for a shore again.</summary>
        const float MaxSeconds = 8;

        /// <summary>
        /// Must follow Begin, which sets targetPoint to the creature's own position.
        /// </summary>
        protected override void Enter(Creature creature) => (creature.targetPoint, creature.idleTime) = (creature.FindGroundPoint(), Time.Now + MaxSeconds);

        protected override CreatureState? Update(Creature creature)
        {
            if (creature.WasJustHit)
                return damagedState;
            creature.UpdateSwimState();
            // If time runs out in the water, idle's next update finds it still drowning and
            // returns here, where Enter picks a new shore point.
            return !creature.IsDrowning || creature.idleTime < Time.Now ? idleState : null;
        }
    }
}
