/*
 * Switches sound and music independently by enabling or disabling their audio sources.
 */
namespace Tamberlyn.Game;

public sealed partial class AudioManager
{
    public void OnEnableSound(bool on) => audioSourceSound.Enabled = on;

    public void OnEnableMusic(bool on) => audioSourceMusic.Enabled = on;
}
