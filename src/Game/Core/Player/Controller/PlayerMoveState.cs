namespace Tamberlyn.Game;

/// <summary>How a player gets along. Stair is a ladder.</summary>
public enum PlayerMoveState { Walk, Swim, Fly, Stair, Mounted }
