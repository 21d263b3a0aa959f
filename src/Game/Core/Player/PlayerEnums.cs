namespace Tamberlyn.Game;

/// <summary>Through which camera the local player sees: its eyes, from before the face, from behind the back.</summary>
public enum PlayerViewState { First, ThirdForward, ThirdBack }

/// <summary>How a player gets along. Stair is a ladder.</summary>
public enum PlayerMoveState { Walk, Swim, Fly, Stair, Mounted }
