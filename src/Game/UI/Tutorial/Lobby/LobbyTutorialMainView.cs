namespace Tamberlyn.Game;

/// <summary>Leads a new player from choosing a nickname and a look to the start of the tutorial world.</summary>
public sealed class LobbyTutorialMainView : Component, ITutorialMain
{
    public const string Path = "Prefabs/UI/LobbyTutorialView";

    ITutorialStep[] tutorialSteps = [];
    TutorialOverlay overlay = null!;
    int currentStepIndex;

    ITutorialStep? currentStep => tutorialSteps.ElementAtOrDefault(currentStepIndex);

    public static LobbyTutorialMainView Build()
    {
        var view = Ui.Rect(null, "LobbyTutorialView").SceneObject.Add<LobbyTutorialMainView>();
        view.overlay = TutorialOverlay.Build(view.Transform, view.Skip);
        view.tutorialSteps = [new LobbyCharacterCustomizationView(view.overlay), new LobbyWorldView(view.overlay)];
        return view;
    }

    public void ShowFirst() => OpenStep(0);

    public void OnStepCompleted()
    {
        currentStep?.Close();
        OpenStep(currentStepIndex + 1);
    }

    protected override void OnStart()
    {
        AnalyticsManager.LogEvent("tutorial_show_lobby_nickname");
        NicknameDialog.Instance.ShowDialog(ShowFirst);
        // Takes Escape back from the dialog: the key is shown on the button that skips the tutorial.
        overlay.Clear();
    }

    void OpenStep(int index)
    {
        currentStepIndex = index;
        currentStep?.SetTutorialMain(this);
        currentStep?.Open();
        if (currentStep is null)
            overlay.HideSkipButton();
    }

    void Skip()
    {
        TutorialManager.SkipInLobby();
        NicknameDialog.Instance.Hide();
        this.Hide();
        Destroy(SceneObject);
    }
}
