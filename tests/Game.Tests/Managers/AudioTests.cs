/*
 * Checks the volume of the ambience, the range of positional sounds and the reuse of their
 * sources. No sound is listened to: the tests read volumes, positions and the existence of scene
 * objects.
 */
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
        // Saving any setting must not make light rain loud.
        audio.UpdateSettings();
        // The setting times the factor: 0.5 * 0.5 = 0.25.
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
    public void The_range_of_a_sound_is_measured_from_the_player_not_from_the_camera(float distance, float multiplier, bool isPlayed)
    {
        // The camera is placed to give the opposite answer: 100 away when the sound must play,
        // right at the sound when it must not. The player stands at the origin, so distance is
        // measured from there.
        new SceneObject("Camera").Add<AudioListener>().Transform.Position = new(distance, 0, isPlayed ? 100 : 0);
        TestPlayer.Create();
        AudioManager.Instance.PlaySoundAtPosition(new AudioClip("knock", new short[4410], 1, 44100), new(distance, 0, 0), multiplier);
        Assert.Equal(isPlayed, SceneObject.Find("Sound") is not null);
    }

    [Fact]
    public void A_positional_source_is_reused_only_after_its_sound_has_ended()
    {
        var knock = new AudioClip("knock", new short[4410], 1, 44100);
        AudioSource.PlayAt(knock, new(1, 0, 0));
        AudioSource.PlayAt(knock, new(2, 0, 0));
        RunFrames(10);
        AudioSource.PlayAt(knock, new(3, 0, 0));
        // A knock lasts 4410 / 44100 = 0.1 seconds. The second starts while the first plays and
        // needs its own source; after ten frames, about 0.17 seconds, the third takes over the
        // source that stood at 1.
        Assert.Equal([2, 3], SceneObject.FindAll<AudioSource>().Where(static source => source.SpatialBlend == 1).Select(static source => source.Transform.Position.X).Order());
    }
}
