namespace Tamberlyn.Game;

/// <summary>The player's movement mode. Stair means on a ladder.</summary>
public enum PlayerMoveState { Walk, Swim, Fly, Stair, Mounted }
