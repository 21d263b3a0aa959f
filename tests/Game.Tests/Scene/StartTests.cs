namespace Tamberlyn.Game.Tests.Scene;

public class StartTests : GameTest
{
    public StartTests()
    {
        GameStart.RegisterContent();
        GameStart.RegisterScenes();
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
        RunFrames(20);
        Assert.False(IsInLobby);
        SceneObject.FindFirst<TermOfUseDialog>()!.OnClickButton();
        RunUntil(() => IsInLobby);
        Assert.True(TermOfUseDialog.UserIsConsent());
    }

    [Fact]
    public void A_failed_start_offers_a_retry()
    {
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
