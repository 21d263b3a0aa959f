namespace Tamberlyn.Game;

/// <summary>A HUD button that is shown only in the Building mode: in test builds that of the in-world builder, otherwise that of the player's own structures.</summary>
public sealed class BuildingModeButton : Component
{
    HudButton button = null!;

    public static void AddTo(PlayerInterface hub, TextSource caption, Action onClick) => hub.SceneObject.Add<BuildingModeButton>().button =
        hub.AddButton(HudButtonId.BuildingMode, "cube", caption, Keys.Instance.buildingMode, onClick);

    // Polled, because guests get no event when the mode changes.
    protected override void OnFrame() => button.SceneObject.SetActive(WorldEntity.Instance is { mode: WorldMode.Building });
}
