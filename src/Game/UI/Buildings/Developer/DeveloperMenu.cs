namespace Tamberlyn.Game;

/// <summary>The HUD button of test builds that lists the game's own structures, in any world mode.</summary>
static class DeveloperMenu
{
    public static void AddTo(PlayerInterface hub)
    {
        var structureMenu = StructureListView.AddTo(hub, closeKey: Keys.Instance.developerMenu);
        hub.AddButton(HudButtonId.Developer, "gear", static texts => texts.structures, Keys.Instance.developerMenu, () => structureMenu.Open(includesPlayerStructures: false));
    }
}
