/*
 * Changes settings through the window as a player would, saves them, and compares what the camera,
 * audio, renderer and screens then do. Each test first enters a world or the lobby, drives the
 * window with text commands, and sets slider, toggle and dropdown values directly on controls
 * found by name. Nothing is checked until SaveSettings has been clicked and some time has passed.
 * Preferences, locale, link addresses and the link launcher are shared by the process, so Dispose
 * or a finally block puts them back.
 */
namespace Tamberlyn.Game.Tests.UI;

/// <summary>Operates the settings window and observes the effects in the running game.</summary>
public class SettingsMenuTests : RealGameTest
{
    const string OpenFromWorld = "wait-for loaded = true\nkey Escape\nclick object Settings\nwait 0.2";

    /// <summary>The settings are static, and would reach tests that do not load them again.</summary>
    public override void Dispose()
    {
        // The stored values go first, so that Initialize finds none of this test's choices when it
        // loads the settings again.
        PlayerPrefs.DeleteAll();
        SettingsManager.Initialize();
        base.Dispose();
    }

    [Fact]
    public void Saved_controls_take_effect_in_the_running_world()
    {
        EnterWorld();
        Drive("wait-for loaded = true");
        // Measured with the starting settings, so that the later check compares a ratio and needs
        // no absolute angle.
        var turnBefore = MeasureTurn();
        Drive(OpenFromWorld);
        foreach (var (name, value) in (ReadOnlySpan<(string, float)>)
            [("ViewAngle", 90), ("Music", 0.1f), ("Sound", 0.2f), ("Ambient", 0.3f), ("SensitivityX", 1), ("SensitivityY", 0.25f)])
            FindControl<Slider>(name).Value = value;
        // Toggles are flipped, not set, so the results expected below depend on the state each one
        // starts in.
        foreach (var name in (string[])["Fog", "PostProcess", "Fps", "InvertX", "InvertY", "AutoJump"])
            FindControl<Toggle>(name).IsOn ^= true;
        Drive("click object NextQuality\nclick object SaveSettings\nclick \"OK\"\nwait 1");

        var turn = MeasureTurn();
        // Sensitivity 1 gives twice the first turn and 0.25 gives half of it, which fits a
        // starting value of 0.5 on both axes. The minus signs come from InvertX and InvertY.
        // Forward grows only roughly in proportion to the angle, hence the small mouse movement
        // and the tolerance of 0.05.
        Assert.Equal(-2, turn.X / turnBefore.X, 0.05f);
        Assert.Equal(-0.5f, turn.Y / turnBefore.Y, 0.05f);
        var audio = AudioManager.Instance;
        Assert.Equal((0.1f, 0.2f, 0.3f), (audio.audioSourceMusic.Volume, audio.audioSourceSound.Volume, audio.audioSourceAmbient.Volume));
        Assert.Equal((90f, 2), (Camera.Main!.FieldOfView, Quality.Level));
        // Fog that starts at or beyond the draw distance counts as absent, so the check holds
        // whether fog is switched off or only moved out of view.
        var isFogClose = RenderSettings.Fog && RenderSettings.FogStart < WorldEntity.DrawDistance;
        Assert.Equal((false, true, false), (isFogClose, RenderSettings.Hdr, Local.controller.isAutoJump));
        Drive("wait-for object FrameRate");
    }

    [Fact]
    public void Terrain_keeps_its_shadows_when_those_of_clouds_are_switched_off()
    {
        // Both kinds of shadows are on before the world is built, which leaves the cloud toggle as
        // the only difference when the chunks are examined.
        SettingsManager.IsShadowsEnabled = SettingsManager.IsCloudShadowsEnabled = true;
        EnterWorld();
        Drive(OpenFromWorld);
        FindControl<Toggle>("CloudShadows").IsOn = false;
        // Waiting for idle meshing makes sure that the chunks are examined after any rebuilding
        // that saving may cause.
        Drive("click object SaveSettings\nwait 1\nwait-for meshing = idle");
        Assert.False(SettingsManager.IsCloudShadowsEnabled);
        // Entities without chunk data are left out, since they show no terrain. The list must not
        // be empty, because Assert.All passes on an empty one.
        var shown = SceneObject.FindAll<ChunkEntity>().Where(static entity => entity.chunkData is not null).ToList();
        Assert.NotEmpty(shown);
        Assert.All(shown, static entity => Assert.True(entity.meshRenderer!.CastShadows));
    }

    [Fact]
    public void A_saved_language_changes_screens_and_the_titles_of_content()
    {
        StartInLobby();
        try
        {
            Drive("click object Settings\nclick object AccountTab");
            // The dropdown holds a position in the list of codes, so the index of "de" is looked
            // up and survives a change in the list's order.
            FindControl<Dropdown>("Language").Value = LocalizationManager.GetSelectorCodes().IndexOf("de");
            // The awaited message is itself German, which shows that the new language is in force
            // by the time saving is confirmed.
            Drive("click object SaveSettings\nwait-for \"Sprache geändert\"");
            Assert.Equal("Werkbank", BlockDataBase.Instance.workbench.GetTranslatedTitle());
        }
        finally
        {
            // Runs even if an assertion fails, because later tests would otherwise start in
            // German.
            LocalizationManager.SetCurrentLocale("en");
        }
    }

    [Fact]
    public void Links_are_shown_only_with_an_address_and_open_it()
    {
        // The launcher in use is kept here so that the finally block can restore it.
        var (config, opened, launcher) = (Config.Instance, new List<string>(), WebUtil.Launcher);
        try
        {
            // Links are collected in the list in click order, and no browser opens.
            WebUtil.Launcher = opened.Add;
            (config.siteUrl, config.reviewUrl) = ("https://example.org/", "https://example.org/review");
            // Discord is the only network given an address, so its button must exist while the one
            // for YouTube must not.
            config.socialLinks = [new() { network = SocialNetwork.Discord, url = "https://example.org/chat" }];
            StartInLobby();
            Drive("""
                click object Settings
                wait 0.2
                click object AccountTab
                click object Rate
                click object Share
                click "OK"
                click object SupportTab
                expect no object YouTube
                click object UserAgreement
                click object PrivacyPolicy
                click object Licenses
                click object OfficialSite
                click object Discord
                """);
            // Share puts the site address on the clipboard and opens nothing, which is why the
            // list of opened links has no entry for it.
            Assert.Equal(config.siteUrl, Input.Clipboard);
            // Rate, OfficialSite and Discord open web addresses in that order. The agreement,
            // policy and licenses open as local files and are counted separately, as three
            // different files that exist.
            Assert.Equal([config.reviewUrl, config.siteUrl, config.socialLinks[0].url], opened.Where(static url => !new Uri(url).IsFile));
            Assert.Equal(3, opened.Distinct().Count(static url => File.Exists(new Uri(url).LocalPath)));
            Assert.NotNull(SceneObject.FindFirst<RewardDialog>());
        }
        finally
        {
            (config.siteUrl, config.reviewUrl, config.socialLinks, WebUtil.Launcher) = ("", "", [], launcher);
        }
    }

    [Fact]
    public void Reset_asks_first_then_deletes_the_progress_and_quits_but_keeps_the_world()
    {
        EnterWorld();
        var world = Read("world-name");
        // Answering No must leave the 777 gold alone. Only then is the dialog opened a second time
        // and confirmed.
        Drive($"balance gold 777\n{OpenFromWorld}\nclick object AccountTab\nclick object ResetProgress\nwait 0.2\nclick object No\nexpect gold = 777");
        Drive("wait 0.2\nclick object ResetProgress\nwait 0.2");
        UseMainContext();
        SceneObject.FindFirst<YesNoDialogView>()!.yesButton.OnClick.Invoke();
        RunUntil(static () => App.IsQuitting);
        PlayerPrefs.Close();
        Assert.Equal(0, CurrencyManager.GetCurrency(CurrencyType.Gold));
        Assert.True(WorldSaveUtil.Exists(world));
    }

    /// <summary>
    /// Inactive objects are included because controls on a tab that is not open can still be set.
    /// Single throws when a name is missing or occurs twice, so a renamed control fails the test at
    /// once.
    /// </summary>
    static T FindControl<T>(string name) where T : Component => SceneObject.FindAll<T>(includeInactive: true).Single(control => control.Name == name);

    /// <summary>The view direction after a small mouse movement to the right and up, starting from +z.</summary>
    static Vector3 MeasureTurn()
    {
        // Both angles are reset so that measurements before and after saving start from the same
        // direction.
        Local.ForceRotate(0, 0);
        Drive("look 20 20 0.1\nwait 0.3");
        return Camera.Main!.Transform.Forward;
    }
}
