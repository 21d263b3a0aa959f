/*
 * Starts the game from scene 0 and follows it to the lobby, through the terms dialog, broken
 * settings files and a failing initialization. Most tests load the scene and then run frames until
 * the lobby or a dialog appears. The typo test is the largest: it builds a copy of the assets with
 * broken files, repairs whichever file an error names, retries, and reports the files that no
 * error mentioned.
 */
namespace Tamberlyn.Game.Tests.Scene;

public class StartTests : GameTest
{
    public StartTests()
    {
        GameStart.RegisterContent();
        GameStart.RegisterScenes();
        // The terms count as accepted by default, or their dialog would hold up the other tests
        // before the lobby.
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
    }

    static bool IsInLobby => Engine.Scene.Active.Name == SceneUtil.LobbyScene;

    [Fact]
    public void Startup_counts_the_launch_logs_its_steps_and_reaches_the_lobby()
    {
        var launches = LaunchManager.GetLaunchAmount();
        Scenes.Load(0);
        RunUntil(() => IsInLobby);
        Assert.Equal(launches + 1, LaunchManager.GetLaunchAmount());
        Assert.True(GameManager.IsInitialized);
        RunFrames(5);
        Assert.False(LoadingMenu.Instance.SceneObject.ActiveInHierarchy);
        // The events must be written out before the file is read.
        EventLogFile.Flush();
        var events = File.ReadAllText(EventLogFile.FilePath);
        Assert.Contains("event: complete_initialize_game_data", events);
    }

    [Fact]
    public void New_players_agree_to_the_terms_first()
    {
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", false);
        Scenes.Load(0);
        RunUntil(() => SceneObject.FindFirst<TermOfUseDialog>() is not null);
        // The extra frames give a start that ignores the dialog time to reach the lobby and be
        // noticed.
        RunFrames(20);
        Assert.False(IsInLobby);
        SceneObject.FindFirst<TermOfUseDialog>()!.OnClickButton();
        RunUntil(() => IsInLobby);
        Assert.True(TermOfUseDialog.UserIsConsent());
    }

    /// <summary>Of files that no screen could do without, and some whose loss only the log would mention.</summary>
    static readonly string[] settingFiles =
    [
        "Interface/theme", "Textures/Interface/Borders", "Settings/Keys", "Settings/Network", "Settings/Player", "Settings/HeldPoses", "Models/Figures/person", "Animations/person",
        "Animations/hands", "Data/Lobby", "Data/World/Sky", "Data/Settings/BuildManager", "Data/Effects/Torch", "DataBase/Achievements", "DataBase/ActionNames", "DataBase/BotsDatabase",
        "DataBase/ConverterDataBase", "DataBase/LuckyBox", "DataBase/MaterialAnimatorDatabase", "DataBase/ParticleDataBase", "DataBase/VideoRewards",
    ];

    /// <summary>
    /// The result lists the files whose typo was never reported, so an empty text means success and
    /// a failure names the culprits.
    /// </summary>
    [Fact]
    public void A_typo_in_any_settings_file_is_shown_at_the_start_and_can_be_corrected_there() => Assert.Equal("", FreshStatics.Run(FindUnreportedTypos));

    static string FindUnreportedTypos()
    {
        var (original, folder) = (Assets.Root, Directory.CreateTempSubdirectory("tamberlyn-assets"));
        try
        {
            Assets.Root = Path.Combine(folder.FullName, "assets");
            LinkWithTypos("");
            // The copy replaces the broken file in the temporary folder. A new instance runs the
            // constructor, which registers content and scenes.
            return new StartTests().CorrectTypos(file => File.Copy(Path.Combine(original, file), Path.Combine(Assets.Root, file), overwrite: true));
        }
        finally
        {
            // Deleting recursively removes the symbolic links themselves and does not follow them,
            // so the real assets stay.
            folder.Delete(recursive: true);
        }

        void LinkWithTypos(string path)
        {
            Directory.CreateDirectory(Path.Combine(Assets.Root, path));
            foreach (var source in Directory.EnumerateFileSystemEntries(Path.Combine(original, path)))
            {
                var name = Path.GetRelativePath(original, source);
                var link = Path.Combine(Assets.Root, name);
                // Only folders that lead to a listed file are made anew: "Data" is, because
                // "Data/Lobby" starts with "Data/". Everything else becomes a link, which saves
                // copying it. The listed files get an unclosed bracket at the end, which is
                // invalid YAML.
                if (Array.Exists(settingFiles, file => file.StartsWith(name + "/", StringComparison.Ordinal)))
                    LinkWithTypos(name);
                else if (Array.Exists(settingFiles, file => file + ".yaml" == name))
                    File.WriteAllText(link, File.ReadAllText(source) + "\ntypo: [\n");
                else
                    File.CreateSymbolicLink(link, source);
            }
        }
    }

    /// <summary>Starts the game, and corrects each file that an error names. Returns the other ones.</summary>
    string CorrectTypos(Action<string> correct)
    {
        var wrong = settingFiles.Select(static file => file + ".yaml").ToList();
        // Files needed for dialogs come first, since without them no dialog could show an error.
        // The loop ends because each round corrects one file or throws.
        while (FindDialogError() is { } error)
            Correct(error.Message);
        Scenes.Load(0);
        while (true)
        {
            RunUntil(static () => IsInLobby || FindQuestion() is not null);
            // Without a question the wait can only have ended in the lobby, so the files still in
            // the list were never reported.
            if (FindQuestion() is not { } question)
                return string.Join(", ", wrong);
            // The file has to be corrected before the click, because "yes" starts the retry that
            // reads it again.
            Correct(question.descriptionText.Value);
            question.yesButton.Click();
            RunFrames();
        }

        void Correct(string message)
        {
            var file = wrong.Find(message.Contains) ?? throw new InvalidOperationException($"No file is named in: {message}");
            // A corrected file leaves the list, so a second error about it finds no match and
            // throws instead of looping forever.
            wrong.Remove(file);
            correct(file);
        }

        static DataException? FindDialogError()
        {
            try
            {
                SettingFiles.LoadForDialogs();
                return null;
            }
            catch (DataException error)
            {
                return error;
            }
        }

        // Inactive dialogs are passed over, or one that has been answered could be taken for a new
        // question.
        static YesNoDialogView? FindQuestion() => SceneObject.FindAll<YesNoDialogView>().FirstOrDefault(static question => question.IsActiveAndEnabled);
    }

    [Fact]
    public void A_failed_start_offers_a_retry()
    {
        // The error is announced beforehand because the failed start is expected to log it.
        LogGuard.Expect("broken data");
        void Fail() => throw new InvalidOperationException("broken data");
        GameManager.OnInitialized += Fail;
        Scenes.Load(0);
        RunUntil(() => SceneObject.FindFirst<YesNoDialogView>() is not null);
        var question = SceneObject.FindFirst<YesNoDialogView>()!;
        Assert.Contains("broken data", question.descriptionText.Value);
        question.yesButton.Click();
        RunUntil(() => IsInLobby);
    }
}
