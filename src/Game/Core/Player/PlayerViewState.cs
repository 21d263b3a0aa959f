namespace Tamberlyn.Game;

/// <summary>From where the player sees the world.</summary>
public enum PlayerViewState { First, ThirdForward, ThirdBack }
