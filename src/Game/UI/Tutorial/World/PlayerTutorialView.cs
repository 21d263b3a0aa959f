namespace Tamberlyn.Game;

/// <summary>
/// The tutorial in the first world. The player uses the real controls and windows, while the rest of the HUD is locked.
/// This file has its start and its two endings.
/// </summary>
public sealed partial class PlayerTutorialView : Singleton<PlayerTutorialView>
{
    const int RewardGold = 100;

    /// <summary>No block can be reached there, so restricting an action to this cell forbids it.</summary>
    static readonly Vector3Int unreachableCell = new(1, 1, 1);

    /// <summary>The middle of the tutorial world's clearing.</summary>
    public Vector3 spawnPoint = new(128, 77, 128);
    public float spawnRotation;

    /// <summary>True from the creation of the HUD until the player gets full control.</summary>
    public bool activeFlag;

    TutorialOverlay overlay = null!;

    /// <summary>From the creation of the HUD until the quests take over or the player skips.</summary>
    public static bool IsRunning { get; private set; }

    static LocalPlayer Player => LocalPlayer.Instance!;

    static PlayerInterface Hub => Player.playerInterface;

    static bool IsTouch => Hub.mobileInput.Exists();

    public static PlayerTutorialView Build()
    {
        var canvas = Ui.Canvas(nameof(PlayerTutorialView), CanvasOrder.Tutorial);
        var view = canvas.SceneObject.Add<PlayerTutorialView>();
        view.blockArea = Ui.Image(canvas.Transform, null, Color.Clear, "TutorialBlockArea");
        view.blockArea.Rect.Pin(new(0.5f), default, new(BlockAreaSize));
        view.overlay = TutorialOverlay.Build(canvas.Transform, view.ConfirmSkip);
        return view;
    }

    public void ShowTutorial()
    {
        activeFlag = IsRunning = true;
        Player.Actions.RestrictDestroy(unreachableCell);
        Player.Actions.RestrictBuild(unreachableCell);
        Hub.RestrictButtons(static _ => false);
        Hub.SetOnFootControlsVisible(false);
        Hub.currencyArea.SceneObject.SetActive(false);
        Hub.tipsView.Avoid(overlay.bubble);
        overlay.Show(new TutorialStep("TutorialLoading").When(static () => WorldEntity.IsGameReady && Player.Entity.IsLoaded, () =>
        {
            Player.TeleportPlayerLPC(spawnPoint, new(spawnRotation, 0));
            ShowCameraView();
        }));
    }

    public void ConfirmSkip()
    {
        AnalyticsManager.LogEvent("tutorial_player_skip");
        overlay.Clear();
        Hub.CloseAllWindows();
        if (Player.IsHoldingManualPreview || Mesher.IsManualActive)
            Hub.manualCardView.OnCancelButton();
        BlockOverlay.Delete(placeBlockPos);
        SetPlankCount(Math.Min(PlankCount, PlankRecipe.outputCount));
        ReleaseControl();
        End();
        QuestSystem.Instance.ShowCurrentTutorial();
    }

    protected override void OnDestroy()
    {
        IsRunning = false;
        base.OnDestroy();
    }

    void ShowEndView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_end_view");
        SetPlankCount(PlankRecipe.outputCount);
        Hub.manualCardView.AddMarkToBuildingsButton();
        overlay.Show(new TutorialStep("TutorialEnd", static texts => texts.endTutorialDialog) { IsModal = true, Buttons = [("FinishTutorial", static texts => texts.ok, Complete)] });
    }

    void Complete()
    {
        overlay.Clear();
        RewardDialog.Show(new Currency(CurrencyType.Gold, RewardGold), "tutorial_reward", CurrencySourceType.RewardBonus, TutorialManager.MarkComplete, ShowResourceRewardDialog);
        ReleaseControl();
    }

    void ReleaseControl()
    {
        activeFlag = false;
        overlay.HideSkipButton();
        StopListening();
        UnlockView();
        (Player.Actions.MiningCoefficient, Player.Actions.BuildAllowed) = (1, true);
        Player.Actions.UnRestrictBuild();
        Player.Actions.UnRestrictDestroy();
        Player.SetFlyRestriction(false);
        Hub.RestrictButtons(null);
        Hub.SetOnFootControlsVisible(true);
        Hub.currencyArea.SceneObject.SetActive(true);
        AnalyticsManager.LogEvent("tutorial_player_complete");
        TutorialManager.MarkComplete();
    }

    /// <summary>The starter pack waits at its button, so that nothing interrupts the player's first free steps.</summary>
    void ShowResourceRewardDialog()
    {
        Hub.OfferStarterPackLater();
        OnRewardsEnded();
    }

    void OnRewardsEnded()
    {
        End();
        Hub.questMessageView.InitializeAsTutorialStep();
    }

    void End()
    {
        IsRunning = false;
        Destroy(SceneObject);
    }
}
