/*
 * Builds a modal window with one input field and hands the typed text to the caller's callback.
 * The field's submit event and the join button both go through Submit, while the back action and
 * the window's close button only call Close and leave the callback uncalled.
 */
namespace Tamberlyn.Game;

/// <summary>Asks for the password of a world that the player wants to join.</summary>
public static class PasswordDialog
{
    public const int MaxPasswordLength = 64;

    public static void Show(Transform parent, Action<string> onSubmit)
    {
        var root = Ui.Backdrop(parent).Named(nameof(PasswordDialog)).SceneObject;
        ModalScreen.AddTo(root, onBack: Close);
        var content = GameUi.Window(root.Transform, static texts => texts.password, 720, onClose: Close).Content.Transform;
        Ui.Label(content, alignment: TextAnchor.MiddleCenter).Localize(static texts => texts.passwordEnterBody);
        var input = Ui.Input(content).Named("JoinPassword");
        input.CharacterLimit = MaxPasswordLength;
        input.OnSubmit.AddListener(Submit);
        GameUi.Button(content, "SubmitPassword", static texts => texts.join, () => Submit(input.Text), ButtonKind.Primary);
        input.Activate();

        void Close()
        {
            root.SetActive(false);
            EngineObject.Destroy(root);
        }

        void Submit(string password)
        {
            // Closes first, so that the dialog is already hidden if the callback opens another
            // window.
            Close();
            onSubmit(password);
        }
    }
}
