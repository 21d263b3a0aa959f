namespace Tamberlyn.Game;

/// <summary>The HUD button of the in-world builder. It is shown only in the Building mode.</summary>
public sealed class BuildingModeButton : Component
{
    HudButton button = null!;

    public static void AddTo(PlayerInterface hub, BuildingModeView view) => hub.SceneObject.Add<BuildingModeButton>().button =
        hub.AddButton(HudButtonId.BuildingMode, "cube", static texts => texts.buildingMode, Keys.Instance.buildingMode, view.ShowBuildingModeMenu);

    // Polled, because guests get no event when the mode changes.
    protected override void OnFrame() => button.SceneObject.SetActive(WorldEntity.Instance is { mode: WorldMode.Building });
}
