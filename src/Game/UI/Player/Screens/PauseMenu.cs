namespace Tamberlyn.Game;

/// <summary>Opens on Escape in a world. Offers to resume, to respawn nearby or to exit to the lobby.</summary>
public sealed partial class PauseMenu : Component
{
    public bool IsActive => SceneObject.ActiveInHierarchy;

    /// <summary>Builds the menu, closed.</summary>
    public static PauseMenu Build(Transform parent, Action onLeave, Action onStuck)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(PauseMenu));
        backdrop.SceneObject.SetActive(false);
        var menu = backdrop.SceneObject.Add<PauseMenu>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack: menu.Hide);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.pause, 720).Content.Transform;
        GameUi.Button(content, "Resume", static texts => texts.resume, menu.Hide, ButtonKind.Primary);
        GameUi.Button(content, "Stuck", static texts => texts.stuckRespawn, menu.Hide).OnClick.AddListener(onStuck);
        GameUi.Button(content, "Leave", static texts => texts.exit, menu.Hide).OnClick.AddListener(onLeave);
        GameUi.Hint(content, static _ => string.Join('\n', KeyHints.Lines)).Alignment = TextAnchor.MiddleCenter;
        return menu;
    }

    public void SetActive(bool value) => SceneObject.SetActive(value);
}
