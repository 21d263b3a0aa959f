namespace Tamberlyn.Game;

/// <summary>Sits on the scene's own ears, which close when the player's camera begins to listen.</summary>
public sealed class AudioListenerMute : Singleton<AudioListenerMute>
{
    public void Disable()
    {
        if (Get<AudioListener>() is { } ears)
            ears.Enabled = false;
    }
}
