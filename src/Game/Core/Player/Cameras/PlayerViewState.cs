namespace Tamberlyn.Game;

/// <summary>The camera mode: first person or one of the third-person views.</summary>
public enum PlayerViewState { First, ThirdForward, ThirdBack }
