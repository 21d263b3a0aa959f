/*
 * Leads the player through one building as a chain of overlay steps: open the shop, pick the
 * entry, place the template, wait for the teleport, fill in blocks, finish. Each step names its
 * successor in a When condition or a button call, so the step on the overlay is the only record of
 * progress. Closing the shop or losing the template leads back to ShowBuildingsView. The way out
 * is orbitExpose, which leads through WaitForOrbit to ShowEndView.
 */
namespace Tamberlyn.Game;

/// <summary>The steps that teach building from a template, block by block.</summary>
public sealed partial class PlayerTutorialView
{
    /// <summary>
    /// Has to match both a building's id in the game data and an entry's name in the shop, because
    /// both are looked up with First, which throws when nothing matches.
    /// </summary>
    const string BuildingId = "starterHut";

    /// <summary>The share of the blocks after which the tutorial suggests finishing at once.</summary>
    public float buildingRatioToGuideInstant = 0.12f;

    /// <summary>
    /// Looked up on first use and then kept, so repeated attempts after a cancel pass the same
    /// object to the card view.
    /// </summary>
    BuildingProductData tutorialBuildingTemplate => field ??= GameDataBase.Instance.buildingsItemDataList.First(static building => building.id == BuildingId).CopyForFree();

    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    static bool IsShopOpen => Hub.manualShopMenu.SceneObject.ActiveSelf;

    static void KeepBuildingBlocks() => KeepPlanksInHand(Mesher._blocks.Count(static block => block.IsActive));

    void ShowBuildingsView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_builder_menu");
        overlay.Show(CreateButtonStep("TutorialOpenBuildings", HudButtonId.Construction, static texts => texts.tutorialOpenBuildings, static texts => texts.tutorialOpenBuildingsKeys)
            .When(static () => IsShopOpen, ShowChooseWellView));
    }

    void ShowChooseWellView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_click_well");
        var wellButton = Hub.manualShopMenu.entries.First(static entry => entry.Name == BuildingId);
        wellButton.infoIcon.Hide();
        // This call is what leads onward. The step below has just one condition, and that one goes
        // back when the shop closes.
        wellButton.OverrideCalls(ShowBuilderMenuView);
        overlay.Show(new TutorialStep("TutorialChooseBuilding", static texts => texts.tutorialChooseWell) { IsModal = true, Target = () => wellButton }
            .When(static () => !IsShopOpen, ShowBuildingsView));
    }

    void ShowBuilderMenuView()
    {
        // ReleaseControl undoes this restriction and the BuildAllowed one. Hiding the shop fulfils
        // the going-back condition of the step that is still showing, so the placing step has to
        // replace it within this same call.
        Hub.RestrictButtons(static _ => false);
        Hub.manualShopMenu.Hide();
        Player.Actions.BuildAllowed = false;
        Hub.manualCardView.Build(tutorialBuildingTemplate);
        ShowBuildingStep(new TutorialStep("TutorialPlaceBuilding", ChooseText(static texts => texts.tutorialPlaceWell, static texts => texts.tutorialPlaceWellKeys))
        {
            Target = static () => IsTouch ? TutorialOverlay.FindControl(Hub, "ConfirmPlacing") : null,
            Keys = KeysUnlessTouch(Keys.Instance.placeBuilding),
        }.When(static () => Mesher.IsManualActive, WaitForCamera));
    }

    /// <summary>The player is being teleported beside the building, and the view can only be aimed once the camera has followed.</summary>
    void WaitForCamera()
    {
        // Both conditions must hold: a teleport done after 0.1 seconds still waits until 0.3, and
        // one that takes 0.5 moves on at 0.5.
        var endTime = Time.UnscaledNow + 0.3f;
        ShowBuildingStep(new TutorialStep("TutorialTeleport").When(() => !Player.NeedTeleport && Time.UnscaledNow >= endTime, ShowGoCloserAndClickTransparentView));
    }

    void ShowGoCloserAndClickTransparentView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_build_well");
        // Without a next block the view isn't turned, but the step is shown all the same.
        if (Mesher.NextBlock is { } block)
            Player.SmoothRotateTo(Mesher.GetCell(block), Mesher.rotationTime);
        var progress = Hub.manualProgressView;
        // The fill must exceed the ratio, so at exactly 0.12 the step stays.
        ShowBuildingStep(new TutorialStep("TutorialBuild", ChooseText(static texts => texts.tutorialClickTransparentBlock, static texts => texts.tutorialClickTransparentBlockKeys))
        {
            Keys = KeysUnlessTouch(Keys.Instance.use),
            OnFrame = KeepBuildingBlocks,
        }.When(() => progress.FillAmount > buildingRatioToGuideInstant, ShowCompleteInstantView));
    }

    /// <summary>
    /// Has no condition of its own, so it ends through the two that ShowBuildingStep adds.
    /// </summary>
    void ShowCompleteInstantView() => ShowBuildingStep(new TutorialStep("TutorialFinishBuilding", ChooseText(static texts => texts.tutorialBuildInstant, static texts => texts.tutorialBuildInstantKeys))
    {
        Target = static () => TutorialOverlay.FindControl(Hub, "FinishBuilding"),
        Keys = KeysUnlessTouch(Keys.Instance.finishBuilding),
        OnFrame = KeepBuildingBlocks,
    });

    /// <summary>The player can finish or cancel the building during any of its steps.</summary>
    void ShowBuildingStep(TutorialStep step) => overlay.Show(step
        .When(static () => Mesher.orbitExpose, WaitForOrbit)
        .When(static () => !Mesher.isSpawned, ShowBuildingsView));

    /// <summary>
    /// Bypasses ShowBuildingStep on purpose: there a vanished template means a cancelled building
    /// and a restart, but after orbitExpose it means a finished one.
    /// </summary>
    void WaitForOrbit() => overlay.Show(new TutorialStep("TutorialOrbit").When(static () => !Mesher.isSpawned, ShowEndView));
}
