/*
 * Adds the recorder on first use; a volume of 0.5 gives unit gain.
 */
namespace Tamberlyn.Game;

/// <summary>The microphone.</summary>
public sealed partial class LocalPlayer
{
    public VoiceRecorder voiceRecorder => field ??= Entity.SceneObject.Add<VoiceRecorder>();

    public void SetMicVolume(float volume) => voiceRecorder.Amplification = 2 * volume;
}
