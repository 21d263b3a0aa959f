/*
 * Builds the windows for placing buildings, wires them to each other and to their keys, and adds
 * the HUD buttons that open them. AddBuildings fills the fields, so it has to run before
 * ShowBuildingShop or other users of them. The card view is built before the completed view, which
 * takes the card view's OnOrbitOkClicked as its handler.
 */
namespace Tamberlyn.Game;

/// <summary>The windows and HUD elements for placing buildings.</summary>
public sealed partial class PlayerInterface
{
    public TemplatePlacingView templatePlacingView = null!;
    public ManualBuildingShopMenu manualShopMenu = null!;
    public ManualBuildingCardView manualCardView = null!;
    public ManualBuildingProgressView manualProgressView = null!;
    public ManualBuildingCompletedView manualCompletedView = null!;

    public void ShowBuildingShop()
    {
        if (BuildingPlacement.CheckCanBegin())
            ShowView(manualShopMenu);
    }

    void AddBuildings()
    {
        var keys = Keys.Instance;
        manualShopMenu = AddWindow(ManualBuildingShopMenu.Build(windows), closeKey: keys.buildings);
        manualCardView = ManualBuildingCardView.Build(windows, mainView.Transform, isTouch);
        AddWindow(manualCardView, onClose: manualCardView.OnBackButton);
        templatePlacingView = TemplatePlacingView.Build(windows, isTouch);
        // HidePreview as the close handler, rather than a plain hide, gives the player back the
        // camera and movement that ShowPreview took.
        AddWindow(templatePlacingView, onClose: templatePlacingView.HidePreview, isAtBottom: true);
        manualCompletedView = ManualBuildingCompletedView.Build(windows, isTouch, manualCardView.OnOrbitOkClicked);
        AddWindow(manualCompletedView, onClose: manualCardView.OnOrbitOkClicked, isAtBottom: true);
        manualProgressView = ManualBuildingProgressView.Build(mainView.Transform, isTouch);

        var button = AddButton(HudButtonId.Construction, "hudBuildings", static texts => texts.manualBuildingMenu, keys.buildings, ShowBuildingShop);
        var mark = Ui.Icon(button.Transform, Theme.Current.Sprite("star"), 32).Named("NewBuildingsMark");
        mark.Rect.Pin(Vector2.One, new(8), new(32));
        (mark.Color, manualCardView.newBuildingsMark) = (Theme.Current.gold, mark.SceneObject);
        // The mark starts hidden. The card view now holds its scene object and can show it later.
        mark.Hide();
        if (Config.TestBuild)
        {
            BuildingModeButton.AddTo(this, static texts => texts.buildingMode, BuildingModeView.AddTo(this, isTouch).ShowBuildingModeMenu);
            DeveloperMenu.AddTo(this);
        }
        else if (PlayerBuilderManager.Instance.GetDataList().Count > 0)
        {
            // The structures are counted once, here, so a first one added afterwards does not
            // bring up the button through this code.
            var playerStructures = StructureListView.AddTo(this, keys.buildingMode);
            BuildingModeButton.AddTo(this, static texts => texts.structures, () => playerStructures.Open(includesGameStructures: false));
        }
    }
}
