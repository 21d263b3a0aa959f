/*
 * Shows a password field over the menu and hands the text to the callback of the latest ShowDialog
 * call. One instance is built hidden and reused; Enter in the field and the OK button both lead to
 * OkPressed, while closing the window only hides it and calls nothing.
 */
namespace Tamberlyn.Game;

/// <summary>Asks for the password of a world that the player wants to host or join.</summary>
public sealed class PasswordDialog : Component
{
    const int MaxPasswordLength = 64;

    Text descriptionText = null!;
    InputField passwordInputField = null!;
    Action<string>? PasswordEntered;

    /// <summary>Hidden until <see cref="ShowDialog"/>.</summary>
    public static PasswordDialog Build(Transform parent)
    {
        var root = Ui.Backdrop(parent).Named(nameof(PasswordDialog)).SceneObject;
        var dialog = root.Add<PasswordDialog>();
        var content = GameUi.Window(root.Transform, static texts => texts.password, 720, onClose: dialog.Hide).Content.Transform;
        dialog.descriptionText = Ui.Label(content, alignment: TextAnchor.MiddleCenter);
        dialog.passwordInputField = Ui.Input(content).Named("Password");
        dialog.passwordInputField.CharacterLimit = MaxPasswordLength;
        dialog.passwordInputField.OnSubmit.AddListener(_ => dialog.OkPressed());
        GameUi.Button(content, "SubmitPassword", static texts => texts.ok, dialog.OkPressed, ButtonKind.Primary);
        root.SetActive(false);
        return dialog;
    }

    public void ShowDialog(Action<string> onEntered, TextSource? description = null)
    {
        // Replaces the previous callback, so an earlier request that was closed can't be answered
        // later.
        PasswordEntered = onEntered;
        descriptionText.Localize(description ?? (static texts => texts.passwordEnterBody));
        SceneObject.SetActive(true);
        passwordInputField.Activate();
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        passwordInputField.SetSilently("");
    }

    void OkPressed()
    {
        // Read before Hide, which empties the field. The callback runs last, so it can open the
        // dialog again without having it hidden afterwards.
        var password = passwordInputField.Text;
        Hide();
        PasswordEntered?.Invoke(password);
    }
}
