/*
 * Leads the player from the main menu's play button through the world template to its preview
 * page, where a click starts the tutorial world offline. Each overlay step passes control to the
 * next method once the world menu reaches the expected state, and Complete reports to the main.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby tutorial's section that starts the tutorial world.</summary>
public sealed class LobbyWorldView(TutorialOverlay overlay) : ITutorialStep
{
    /// <summary>
    /// Position in worldsItemDataList, so reordering that list changes which world the tutorial
    /// starts.
    /// </summary>
    public const int mapIndex = 1;

    ITutorialMain? tutorialMain;

    public static WorldProductData World => GameDataBase.Instance.worldsItemDataList[mapIndex];

    static WorldMenu menu => WorldMenu.Instance;

    public void SetTutorialMain(ITutorialMain main) => tutorialMain = main;

    public void Open() => overlay.Show(
        new TutorialStep("TutorialPlay", static texts => texts.worldTutorialDialog) { IsModal = true, Target = static () => TutorialOverlay.FindControl(MainMenu.Instance!, "Play") }
            .When(static () => menu.SceneObject.ActiveSelf, ShowSelectWorld));

    public void Close() => overlay.Clear();

    void ShowSelectWorld()
    {
        AnalyticsManager.LogEvent("tutorial_show_lobby_play");
        overlay.Show(new TutorialStep("TutorialSelectWorld", static texts => texts.tutorialCreateWorld) { IsModal = true, Target = static () => TutorialOverlay.FindControl(menu, $"Template_{World.id}") }
            .When(static () => menu.activeMenu == WorldMenu.ActiveMenuEnum.TemplatePreview, ShowPlayWorld));
    }

    void ShowPlayWorld()
    {
        menu.ShowUnfinishedTutorialName();
        // The button's own action may show an ad first. The preview page restores it when it opens next.
        var button = menu.playTemplatePreviewButton;
        // Both actions would run on a click if the old listeners stayed.
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(static () => menu.Tutor_CreateOfflineWorld(World));
        // Ends on the click itself and doesn't wait for the world to load.
        overlay.Show(new TutorialStep("TutorialStartWorld", static texts => texts.tutorialPlayWorld) { IsModal = true, Target = () => button }
            .When(() => overlay.WasClicked, Complete));
    }

    void Complete()
    {
        AnalyticsManager.LogEvent("tutorial_lobby_complete");
        tutorialMain?.OnStepCompleted();
    }
}
