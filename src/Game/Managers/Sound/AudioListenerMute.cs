namespace Tamberlyn.Game;

/// <summary>Disables the scene's default audio listener when the player's camera takes over.</summary>
public sealed class AudioListenerMute : Singleton<AudioListenerMute>
{
    public void Disable()
    {
        if (Get<AudioListener>() is { } listener)
            listener.Enabled = false;
    }
}
