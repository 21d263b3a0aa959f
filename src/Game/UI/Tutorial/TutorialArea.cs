/*
 * Supplies the tutorial's sample screens, one for each introduction page and one for an overlay
 * step, and registers the builders of both lobby views under their template paths.
 */
namespace Tamberlyn.Game;

sealed class TutorialArea : GameArea
{
    /// <summary>
    /// PageNames follows the page table, so the position from Select is a valid index for ShowPage.
    /// </summary>
    public override IEnumerable<ScreenSample> Screens =>
    [
        .. LoadingTutorialView.PageNames.Select(static (name, page) =>
            new ScreenSample($"introduction-{name}", canvas => LoadingTutorialView.Build(canvas).ShowPage(page))),
        new("tutorial-step", OpenStep),
    ];

    public override void RegisterContent()
    {
        Template.Register(LoadingTutorialView.Path, static () => LoadingTutorialView.Build(null).SceneObject);
        Template.Register(LobbyTutorialMainView.Path, static () => LobbyTutorialMainView.Build().SceneObject);
    }

    static void OpenStep(Transform canvas) => TutorialOverlay.Build(canvas, static () => Log.Info("Chosen: skip"))
        .Show(new TutorialStep("TutorialJump", static texts => texts.jumpTutorialKeys) { Keys = [Keys.Instance.jump] });
}
