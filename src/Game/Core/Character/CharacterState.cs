namespace Tamberlyn.Game;

/// <summary>The numbers of a villager's behaviour states, as they are sent to the mirrors.</summary>
public enum CharacterState { Idle, Wander, Scared, Mad, Damaged, Drown, Trader, Care, Eat, Shelter, Sleep, Greeting, UseInteractive }
