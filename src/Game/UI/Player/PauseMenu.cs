namespace Tamberlyn.Game;

/// <summary>Opens when the player releases the cursor. Offers to resume or to exit to the lobby.</summary>
public sealed partial class PauseMenu : Component
{
    public bool IsActive => SceneObject.ActiveInHierarchy;

    public static PauseMenu Build(Transform parent)
    {
        var texts = LocalizationManager.GetLocalizeData();
        var backdrop = Ui.Backdrop(parent);
        backdrop.SceneObject.Name = nameof(PauseMenu);
        var menu = backdrop.SceneObject.Add<PauseMenu>();
        var window = Ui.Window(backdrop.Transform, texts.pause, 620);
        Ui.Button(window.Content.Transform, texts.resume, () => menu.SetActive(false), ButtonKind.Primary);
        Ui.Button(window.Content.Transform, texts.exit, menu.Leave);
        var warning = Ui.Hint(window.Content.Transform, texts.worldIsNotKept);
        (warning.Alignment, warning.Color) = (TextAnchor.MiddleCenter, Theme.Current.gold);
        foreach (var line in KeyHints.Lines)
            Ui.Hint(window.Content.Transform, line).Alignment = TextAnchor.MiddleCenter;
        backdrop.SceneObject.SetActive(false);
        return menu;
    }

    /// <summary>Opens or closes the menu. While it is open, the cursor is unlocked and player input is disabled.</summary>
    public void SetActive(bool value)
    {
        SceneObject.SetActive(value);
        if (PlayerEntity.Instance.OrNull() is not { } player)
            return;
        player.SetCursorLocked(!value);
        player.inputEnable = !value;
    }

    void Leave()
    {
        this.Hide();
        GameManager.QuitToMainMenu().Forget();
    }
}
