namespace Tamberlyn.Game;

/// <summary>The movement mode of a creature or villager.</summary>
public enum MoveState { Walk, Swim, Fly }
