namespace Tamberlyn.Game;

/// <summary>How a creature or villager gets along.</summary>
public enum MoveState { Walk, Swim, Fly }
