namespace Tamberlyn.Game.Tests.Managers;

public class AudioTests : GameTest
{
    [Fact]
    public void The_ambience_follows_its_setting_and_its_factor()
    {
        SettingsManager.AmbientVolume = 0.5f;
        var audio = AudioManager.Instance;
        var clip = new AudioClip("hum", new short[44100], 1, 44100);
        audio.SetAmbientVolumeRelative(0.5f);
        Assert.Equal(0.25f, audio.audioSourceAmbient.Volume);
        audio.PlayAmbient(clip);
        Assert.Equal(0.25f, audio.audioSourceAmbient.Volume);
        audio.SetAmbientVolume(0.5f);
        Assert.Equal(0.5f, audio.audioSourceAmbient.Volume);
        audio.ZeroAll();
        audio.UpdateSettings();
        Assert.Equal((0.5f, SettingsManager.MusicVolume), (audio.audioSourceAmbient.Volume, audio.audioSourceMusic.Volume));
    }

    [Theory]
    [InlineData(16, 1, true)]
    [InlineData(16.1f, 1, false)]
    [InlineData(48, 9, true)]
    public void Far_sounds_are_not_played(float distance, float multiplier, bool isPlayed)
    {
        new SceneObject("ears").Add<AudioListener>();
        AudioManager.Instance.PlaySoundAtPosition(new AudioClip("knock", new short[4410], 1, 44100), new(distance, 0, 0), multiplier);
        Assert.Equal(isPlayed, SceneObject.Find("Sound") is not null);
    }
}
