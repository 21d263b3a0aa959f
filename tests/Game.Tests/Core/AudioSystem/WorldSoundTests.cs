/*
 * Checks which background sound, music and block sound is heard as the surroundings change. The
 * tests enter a real world, change weather, water, time or blocks by command, and then wait,
 * because sounds follow the world with a delay. Where a sound must stay as it is, they let some
 * time pass before they look.
 */
namespace Tamberlyn.Game.Tests.Core.AudioSystem;

public class WorldSoundTests : RealGameTest
{
    [Fact]
    public void Rain_takes_priority_over_water_and_water_over_caves()
    {
        EnterWorld();
        // The height of the surface is kept because the player later goes down to 20.
        var ground = PlayerCell.Y;
        Drive("teleport 100 ~ 100\nexpect ambience = forest\nweather rain\nwait-for ambience = rain");
        Assert.Equal(6.4f * SettingsManager.AmbientVolume, AudioManager.Instance.audioSourceAmbient.Volume, 0.001f);
        // The water covers the player's head, yet rain is still heard. Underwater sound takes over
        // when the rain ends, at the plain ambient volume instead of 6.4 times that.
        Drive("set-block ~ ~1 ~ water\nset-block ~ ~2 ~ water\nwait 0.2\nexpect ambience = rain\nweather none\nwait-for ambience = underwater");
        Assert.Equal(SettingsManager.AmbientVolume, AudioManager.Instance.audioSourceAmbient.Volume);

        // It rains on the surface, but down here the cave is heard, and water at the head replaces
        // it. The last teleport goes to 120 because the column at 100 still has water.
        Drive($"""
            weather rain
            wait-for ambience = rain
            set-block 100 20 100 air
            set-block 100 21 100 air
            teleport 100 20 100
            wait-for ambience = cave
            set-block ~ ~1 ~ water
            wait-for ambience = underwater
            weather none
            teleport 120 {ground} 100
            wait-for ambience = forest
            """);
    }

    [Fact]
    public void Birds_sing_by_day_only_and_never_in_the_underworld()
    {
        EnterWorld();
        Drive("wait-for ambience = forest");
        // Time 0 is night and 0.5 is day.
        foreach (var (time, sound) in ((float, string)[])[(0, "night"), (0.5f, "forest")])
        {
            LightDayNight.Instance!.SetTime(time);
            Drive($"wait-for ambience = {sound}");
        }
        LeaveWorld();
        EnterWorld(FlatWorld + " biome=Hell");
        LightDayNight.Instance!.SetTime(0.5f);
        Drive("wait 0.5\nexpect ambience = underworld");
    }

    [Fact]
    public void The_next_track_starts_after_a_pause()
    {
        EnterWorld();
        // Game time passes quickly while a slow machine loads the world, so the first track may have ended.
        RunUntil(AudioManager.Instance.IsPlayMusic);
        Assert.False(AudioManager.Instance.audioSourceMusic.Loop);
        AudioManager.Instance.StopMusic();
        // 295 frames of 0.1 s are 29.5 s of silence. With 20 more, 31.5 s have passed, so the
        // pause must end between the two.
        RunFrames(295, 0.1);
        Assert.False(AudioManager.Instance.IsPlayMusic());
        RunFrames(20, 0.1);
        Assert.True(AudioManager.Instance.IsPlayMusic());
    }

    [Fact]
    public void A_block_sound_sits_on_the_nearest_block_and_ends_with_the_last()
    {
        EnterWorld();
        Drive("teleport 100 ~ 100\nset-block 108 ~ 100 bonfire\nset-block 103 ~ 100 bonfire\nset-block 91 ~ 100 bonfire\nwait 0.1");
        // Single also proves that the three bonfires share one source. From 100 they are 8, 3 and
        // 9 blocks away, so it belongs at 103.
        var sound = SceneObject.FindAll<AudioSource>().Single(static source => source.SceneObject.Name == "bonfire");
        Assert.Equal(103, sound.Transform.Position.X);
        Assert.Equal(0.7f * SettingsManager.SoundVolume, sound.Volume, 0.01f);

        Drive("teleport 93 ~ 100");
        RunUntil(() => sound.Transform.Position.X == 91);
        // The remaining bonfire at 108 is 15 blocks from the player at 93, too far to be heard. At
        // 105 it is 3 away, and the same source plays again.
        Drive("set-block 91 ~ 100 air\nset-block 103 ~ 100 air");
        RunUntil(() => !sound.IsPlaying);
        Drive("teleport 105 ~ 100");
        RunUntil(() => sound.IsPlaying);

        Drive("set-block 108 ~ 100 air");
        RunUntil(() => !sound.IsPlaying);
    }
}
