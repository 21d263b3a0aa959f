/*
 * Checks how PlayerPrefs stores values in settings.json and how SettingsManager builds on it:
 * defaults, saving, and rules that link one setting to another. Closing PlayerPrefs makes the next
 * access read the file again, which is how the tests tell stored values from those only in memory.
 * The last test covers the choice of a quality level for a device.
 */
namespace Tamberlyn.Game.Tests.Managers;

public class SettingsTests : GameTest
{
    /// <summary>
    /// Imitates a new start of the game: stored values are read from disk again, and changes that
    /// were not saved are lost.
    /// </summary>
    static void Restart()
    {
        PlayerPrefs.Close();
        SettingsManager.Initialize();
    }

    [Fact]
    public void Stored_values_keep_their_types_and_survive_a_restart()
    {
        PlayerPrefs.SetBool("on", true);
        PlayerPrefs.SetInt("many", 7);
        PlayerPrefs.SetList("names", ["a", "b \"c\""]);
        PlayerPrefs.Close();
        // A bool is stored as a number: true reads back as 1, and a number other than 0, here 7,
        // reads as true.
        Assert.Equal(1, PlayerPrefs.GetInt("on"));
        Assert.True(PlayerPrefs.GetBool("many"));
        Assert.True(PlayerPrefs.GetBool("never written", true));
        Assert.Equal(["a", "b \"c\""], PlayerPrefs.GetList("names"));
        Assert.Empty(PlayerPrefs.GetList("never written"));
    }

    [Fact]
    public void Damaged_values_are_treated_as_missing()
    {
        PlayerPrefs.SetString("names", "{\"list\": [");
        Assert.Empty(PlayerPrefs.GetList("names"));
        File.WriteAllText(Path.Combine(App.PersistentPath, "settings.json"), "{ broken");
        // Without closing, the values in memory would be used and the broken file would not be
        // noticed.
        PlayerPrefs.Close();
        Assert.Equal(5, PlayerPrefs.GetInt("anything", 5));
        // The unreadable file is not lost: its content is kept, unchanged, in a file of its own.
        Assert.Equal("{ broken", File.ReadAllText(PlayerPrefs.DamagedFile!));
    }

    [Fact]
    public void A_failed_write_is_reported_and_repeated()
    {
        LogGuard.Expect("can't be written");
        // A folder with the name of the file that is written first makes the write fail until it
        // is deleted.
        var blockingFolder = Directory.CreateDirectory(Path.Combine(App.PersistentPath, "settings.json.new"));
        PlayerPrefs.SetInt("many", 7);
        // The value stays usable in memory although it could not be written.
        Assert.Equal(7, PlayerPrefs.GetInt("many"));
        RunFrames();
        Assert.Contains("settings.json.new", SceneObject.FindFirst<DialogView>()!.descriptionText.Value);
        blockingFolder.Delete();
        PlayerPrefs.Save();
        // Closing forces a read from disk, which proves that the repeated write has stored the
        // value.
        PlayerPrefs.Close();
        Assert.Equal(7, PlayerPrefs.GetInt("many"));
    }

    [Fact]
    public void Settings_apply_at_once_and_are_stored_by_Save()
    {
        Restart();
        Assert.True(SettingsManager.AutoJump);
        Assert.Equal((60f, 0.25f, 1), (SettingsManager.ViewAngle, SettingsManager.MusicVolume, SettingsManager.Quality));
        SettingsManager.AutoJump = false;
        Assert.False(SettingsManager.AutoJump);
        // AutoJump was changed without Save, so the restart brings back the default.
        Restart();
        Assert.True(SettingsManager.AutoJump);

        var applied = 0;
        SettingsManager.Applied += () => applied++;
        SettingsManager.AutoJump = false;
        SettingsManager.MusicVolume = 0.75f;
        SettingsManager.Save();
        Restart();
        // Two changes and one Save raise Applied once in all, so setting a value does not raise
        // it.
        Assert.Equal((false, 0.75f, 1), (SettingsManager.AutoJump, SettingsManager.MusicVolume, applied));
    }

    [Fact]
    public void Visual_effects_follow_the_post_processing_switch()
    {
        // The effect's own switch is on and the main switch off. The effect must then count as
        // off, yet return as soon as post-processing is enabled.
        PlayerPrefs.SetInt("ambient_occlusion_key", 1);
        PlayerPrefs.SetInt("post_process", 0);
        Restart();
        Assert.False(SettingsManager.IsAmbientOcclusionEnabled);
        SettingsManager.IsPostProcessEnabled = true;
        Assert.True(SettingsManager.IsBloomEnabled && SettingsManager.IsDepthEnabled && SettingsManager.IsAmbientOcclusionEnabled);
    }

    [Fact]
    public void The_front_view_is_not_restored_at_startup()
    {
        SettingsManager.SaveCamera(PlayerViewState.ThirdBack);
        Assert.Equal(2, PlayerPrefs.GetInt("camera_view"));
        Restart();
        // The third view is stored as 2, but a start does not take it over and begins with view 0.
        Assert.Equal(0, SettingsManager.CameraView);
    }

    [Fact]
    public void The_shadow_distance_follows_the_draw_distance_if_shadows_are_on()
    {
        // Shadows are off here, so the distance is 0 whatever the draw distance; once they are on,
        // a draw distance of 8 gives 134.6.
        SettingsManager.UpdateShadowDistance(8);
        Assert.Equal(0, RenderSettings.ShadowDistance);
        SettingsManager.IsShadowsEnabled = true;
        SettingsManager.UpdateShadowDistance(8);
        Assert.Equal(134.6f, RenderSettings.ShadowDistance, 0.001f);
    }

    /// <summary>
    /// Each row has one value that decides. Frequency 2500 still reaches level 3 and 2499 only 2;
    /// graphics memory of 2047 holds the third row at 1; memory of 2048 puts the fourth at 0
    /// despite strong other parts.
    /// </summary>
    [Theory]
    [InlineData(12288, 4096, 10, 2500, 3)]
    [InlineData(12288, 4096, 10, 2499, 2)]
    [InlineData(8192, 2047, 8, 3000, 1)]
    [InlineData(2048, 8192, 16, 4000, 0)]
    [InlineData(65536, 0, 32, 4000, 0)] // a software renderer
    public void The_weakest_component_decides_the_quality_level(int memory, int graphicsMemory, int processors, int frequency, int level) =>
        Assert.Equal(level, DeviceInfoManager.Classify(memory, graphicsMemory, processors, frequency));
}
