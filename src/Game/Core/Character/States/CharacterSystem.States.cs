namespace Tamberlyn.Game;

/// <summary>The table of behaviour states, what they have in common, and the choice of the first one.</summary>
public sealed partial class CharacterSystem
{
    public interface ICharacterState : IAgentState<Character>;

    public static readonly ServerState idleState = new IdleState(), wanderState = new WanderState(), scaredState = new ScaredState(), madState = new MadState(),
        damagedState = new DamagedState(), drownState = new DrownState(), traderState = new TraderState(), careBodyState = new CareBodyState(),
        eatFoodState = new EatFoodState(), greetingPlayerState = new GreetingPlayerState();

    /// <summary>Indexed by <see cref="CharacterState"/>. Shelter, Sleep and UseInteractive are reserved numbers without a state.</summary>
    static readonly ServerState?[] serverStates =
        [idleState, wanderState, scaredState, madState, damagedState, drownState, traderState, careBodyState, eatFoodState, null, null, greetingPlayerState];

    static readonly MirrorState?[] clientStates = [.. serverStates.Select(static state => state is null ? null : new MirrorState(state))];

    /// <summary>Null for an unknown number.</summary>
    public static ServerState? GetServerState(CharacterState state) => (uint)state < serverStates.Length ? serverStates[(int)state] : null;

    /// <summary>
    /// Null for an unknown name, and for the states that a save does not restore: eating, greeting and anger. Whoever has made the villager angry may be gone, and it would attack
    /// whoever is there.
    /// </summary>
    public static ServerState? GetServerBehaviourByName(string? name) =>
        Array.Find(serverStates, state => state is { Number: <= CharacterState.Care and not (CharacterState.Mad or CharacterState.Damaged) } && state.GetName() == name);

    /// <summary>Enters the saved state, or else the one that its kind starts in.</summary>
    public static void InitServerBehaviour(Character character)
    {
        if (GetServerBehaviourByName(character.stats.state) is null)
            character.SetStateByBehaviour();
        character.ChangeState(GetServerBehaviourByName(character.stats.state)!);
    }

    /// <summary>Puts a mirror into the state of that number. An unknown number changes nothing.</summary>
    public static void ApplyClientState(Character character, CharacterState number)
    {
        if ((uint)number < clientStates.Length && clientStates[(int)number] is { } state && character.behaviourState != state)
            character.ChangeState(state);
    }

    /// <summary>A state of the master's machine.</summary>
    public abstract class ServerState(CharacterState number, string name, bool isAccelerated = false) : ICharacterState
    {
        public CharacterState Number => number;

        public string GetName() => name;

        public void OnEnter(Character character)
        {
            Begin(character, this);
            Enter(character);
        }

        public void OnStay(Character character)
        {
            if (Update(character) is { } next)
                character.ChangeState(next);
        }

        public void OnExit(Character character)
        {
            Exit(character);
            (character.behaviourState, character.stats.state) = (null, "");
        }

        /// <summary>The part of the entry that a mirror runs too.</summary>
        internal void Begin(Character character, ICharacterState state)
        {
            character.isSteady = number == CharacterState.Mad && character.visualState == CharacterState.Damaged;
            (character.behaviourState, character.visualState, character.stats.state) = (state, number, state.GetName());
            (character.isAccelerated, character.targetPoint, character.damagedTimeout) = (isAccelerated, character.Position, 0);
            character.ClearPath();
            character.ResetStuckTime();
        }

        /// <summary>What a villager does without deciding anything, and so all that a mirror does: it swims, and makes room for others.</summary>
        internal virtual void Predict(Character character)
        {
            if (character.IsOnGroundLife)
                character.UpdateSwimState();
            AgentSeparation.Update(character);
        }

        protected virtual void Enter(Character character) { }

        /// <summary>Returns the state to hand over to, or null to stay.</summary>
        protected abstract ServerState? Update(Character character);

        protected virtual void Exit(Character character) { }
    }

    /// <summary>A guest's counterpart of a state. Only the master's messages change it.</summary>
    sealed class MirrorState(ServerState source) : ICharacterState
    {
        readonly string name = "Client" + source.GetName();

        public string GetName() => name;

        public void OnEnter(Character character)
        {
            source.Begin(character, this);
            // The master reacts to hits. One left pending here would be repeated after a takeover.
            character.damagedTime = 0;
        }

        public void OnStay(Character character) => source.Predict(character);

        public void OnExit(Character character) => (character.behaviourState, character.stats.state) = (null, "");
    }
}
