/*
 * Builds the death screen, hidden, with a message and a respawn button. Nothing here closes it:
 * the button and the back action only run the callbacks passed to Build, so the caller must show
 * and hide it.
 */
namespace Tamberlyn.Game;

/// <summary>The death screen. It stays open until the player is revived.</summary>
public sealed partial class DeathView : Component
{
    static readonly Color Tint = new(0.35f, 0.02f, 0.02f, 0.5f);

    Text message = null!;

    /// <summary>Builds the screen, closed.</summary>
    public static DeathView Build(Transform parent, Action onRespawn, Action onBack)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(DeathView));
        backdrop.Color = Tint;
        // Deactivated before its components are added, so that they don't become active while the
        // screen is being built.
        backdrop.SceneObject.SetActive(false);
        var view = backdrop.SceneObject.Add<DeathView>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.yourDied, 720).Content.Transform;
        view.message = Ui.Label(content, alignment: TextAnchor.MiddleCenter);
        // Markup in a death message is shown as plain characters.
        view.message.RichText = false;
        GameUi.Button(content, "Respawn", static texts => texts.respawn, onRespawn, ButtonKind.Primary);
        return view;
    }

    /// <summary>Shows how the player died.</summary>
    public void SetMessage(string text) => message.Value = text;
}
