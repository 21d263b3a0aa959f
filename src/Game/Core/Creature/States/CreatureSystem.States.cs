using static Tamberlyn.Game.Creature;

namespace Tamberlyn.Game;

/// <summary>The table of behaviour states, and what they have in common.</summary>
public sealed partial class CreatureSystem
{
    public interface ICreatureState : IAgentState<Creature>;

    public static readonly CreatureState stillState = new StillState(), idleState = new IdleState(), wanderState = new WanderState(), madState = new MadState(),
        scaredState = new ScaredState(), damagedState = new DamagedState(), drownState = new DrownState(), tamedState = new TamedState(), flightState = new FlightState(),
        circlingState = new CirclingState(), ascentState = new AscentState(), descentState = new DescentState(), swimState = new SwimingState(), mountState = new MountState();

    /// <summary>Indexed by <see cref="VisibleState"/>.</summary>
    static readonly CreatureState[] serverStates =
        [stillState, idleState, wanderState, madState, scaredState, damagedState, drownState, tamedState, flightState, circlingState, ascentState, descentState, swimState, mountState];

    static readonly MirrorState[] clientStates = [.. serverStates.Select(static state => new MirrorState(state))];

    /// <summary>Null for an unknown number.</summary>
    public static ICreatureState? GetServerState(VisibleState state) => (uint)state < serverStates.Length ? serverStates[(int)state] : null;

    /// <summary>Puts a mirror into the state of that number. An unknown number changes nothing.</summary>
    public static void ApplyClientStateToCreature(Creature creature, VisibleState state)
    {
        if ((uint)state < clientStates.Length && creature.behaviourState != clientStates[(int)state])
            creature.ChangeState(clientStates[(int)state]);
    }

    /// <summary>A state of the master's machine.</summary>
    /// <param name="mood">Null keeps the mood and the pace.</param>
    public abstract class CreatureState(VisibleState number, string name, MoodType? mood, bool isAccelerated) : ICreatureState
    {
        public string GetName() => name;

        public void OnEnter(Creature creature)
        {
            Begin(creature);
            creature.behaviourState = this;
            Enter(creature);
        }

        public void OnStay(Creature creature)
        {
            if (Update(creature) is { } next)
                creature.ChangeState(next);
        }

        public void OnExit(Creature creature)
        {
            Exit(creature);
            creature.behaviourState = null;
        }

        /// <summary>The part of the entry that a mirror runs too.</summary>
        internal virtual void Begin(Creature creature)
        {
            creature.visibleState = number;
            if (mood is { } newMood)
                (creature.currentMood, creature.isAccelerated) = (newMood, isAccelerated);
            (creature.damagedTime, creature.damagedTimeout, creature.isMoveByDirection, creature.isSteady) = (0, 0, false, false);
            (creature.targetPoint, creature.flightDirection, creature.swimDirection) = (creature.Position, default, default);
            creature.ClearPath();
            creature.ResetStuckTime();
        }

        /// <summary>A mirror's update: it continues the master's last decision, and makes none.</summary>
        internal virtual void Predict(Creature creature)
        {
            creature.UpdateSwimState();
            GetOutOfCollisionOtherCreatures(creature);
        }

        protected virtual void Enter(Creature creature) { }

        /// <summary>Returns the state to hand over to, or null to stay.</summary>
        protected abstract CreatureState? Update(Creature creature);

        protected virtual void Exit(Creature creature) { }

        protected static void TakeOff(Creature creature)
        {
            if (creature.IsBird)
                creature.moveState = MoveState.Fly;
        }

        protected static void StopFlying(Creature creature)
        {
            if (creature.moveState == MoveState.Fly)
                creature.moveState = MoveState.Walk;
        }

        protected static void ClearTargets(Creature creature) =>
            (creature.nearPlayer, creature.targetPlayer, creature.targetBot, creature.isScaryTarget, creature.madTime) = (null, null, null, false, 0);
    }

    /// <summary>A guest's counterpart of a state. Only the master's messages change it.</summary>
    sealed class MirrorState(CreatureState source) : ICreatureState
    {
        public string GetName() => source is StillState or MountState ? source.GetName() : "Client" + source.GetName();

        public void OnEnter(Creature creature)
        {
            creature.isTamed &= source is TamedState or MountState;
            source.Begin(creature);
            creature.behaviourState = this;
        }

        public void OnStay(Creature creature)
        {
            // The owner may have joined after the mirror was made.
            if (creature.creatureStats.isTamed && creature.masterPlayer is null)
                creature.TryRejoinOwner();
            source.Predict(creature);
        }

        public void OnExit(Creature creature) => creature.behaviourState = null;
    }
}
