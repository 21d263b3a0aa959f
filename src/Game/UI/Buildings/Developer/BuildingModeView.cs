/*
 * Builds and runs the window in which the player picks how the in-world builder works. AddTo
 * creates one toggle per mode in a shared group, adds the button that leads to the structure list,
 * and registers the window with the hub. Opening and closing both go through ToggleBuilding, so
 * every ShowBuildingModeMenu needs its matching close.
 */
using static Tamberlyn.Game.InGameBuilder;

namespace Tamberlyn.Game;

/// <summary>The window that selects the mode of the in-world builder. Closing it in the standard mode returns to normal play.</summary>
public sealed class BuildingModeView : Component
{
    StructureListView structureMenu = null!;
    PlayerInterface hub = null!;

    public static BuildingModeView AddTo(PlayerInterface hub, bool isTouch)
    {
        var view = Ui.Rect(hub.windows, nameof(BuildingModeView)).SceneObject.Add<BuildingModeView>();
        view.hub = hub;
        var content = GameUi.Window(view.Transform, static texts => texts.buildingMode, 620, onClose: view.CloseBuildingModeMenu).Content;
        var group = content.SceneObject.Add<ToggleGroup>();
        AddMode(InGameBuilderMode.Standard, static texts => texts.builderStandard);
        AddMode(InGameBuilderMode.BuildMultiple, static texts => texts.builderFill);
        AddMode(InGameBuilderMode.DestroyMultiple, static texts => texts.builderClearBox);
        // This mode needs a second mouse button.
        if (!isTouch)
            AddMode(InGameBuilderMode.BuildDestroyMultiple, static texts => texts.builderFillAndClear);
        GameUi.Button(content.Transform, "StructureList", static texts => texts.buildings, view.ShowStructureList);
        view.structureMenu = StructureListView.AddTo(hub);
        return hub.AddWindow(view, onClose: ToggleBuilding, closeKey: Keys.Instance.buildingMode);

        // Picking a mode also switches the previous toggle of the group off, so only the toggle
        // that goes on may write the mode. Standard starts as the selected one.
        void AddMode(InGameBuilderMode mode, TextSource caption) => Ui.Toggle(content.Transform, caption(LocalizationManager.GetLocalizeData()), mode == InGameBuilderMode.Standard, group, isOn =>
        {
            if (isOn)
                Instance!.Mode = mode;
        }).Named($"{mode}").Caption().Localize(caption);
    }

    public static void ToggleBuilding() => Instance!.ToggleBuilding();

    public void ShowBuildingModeMenu()
    {
        hub.ShowView(this);
        ToggleBuilding();
    }

    public void CloseBuildingModeMenu()
    {
        hub.HideView(this);
        ToggleBuilding();
    }

    public void ShowStructureList()
    {
        // The menu is closed first, which hides it and toggles the builder again, so the list
        // doesn't open on top of it.
        CloseBuildingModeMenu();
        structureMenu.Open();
    }
}
