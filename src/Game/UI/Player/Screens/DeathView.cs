namespace Tamberlyn.Game;

/// <summary>The death screen. It stays open until the player is revived.</summary>
public sealed partial class DeathView : Component
{
    const float PortraitSize = 300;

    static readonly Color Tint = new(0.35f, 0.02f, 0.02f, 0.5f);

    Text message = null!;
    RawImage selfImage = null!;
    RawImage killerImage = null!;

    /// <summary>Builds the screen, closed.</summary>
    public static DeathView Build(Transform parent, Action onRespawn, Action onBack)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(DeathView));
        backdrop.Color = Tint;
        backdrop.SceneObject.SetActive(false);
        var view = backdrop.SceneObject.Add<DeathView>();
        ModalScreen.AddTo(backdrop.SceneObject, onBack);
        var content = GameUi.Window(backdrop.Transform, static texts => texts.yourDied, 720).Content.Transform;
        var portraits = Ui.Row(content, name: "Portraits");
        portraits.ChildAlignment = TextAnchor.MiddleCenter;
        portraits.Rect.SetLayoutSize(height: PortraitSize);
        view.killerImage = AddPortrait(portraits.Transform, "KillerPortrait");
        view.selfImage = AddPortrait(portraits.Transform, "SelfPortrait");
        view.message = Ui.Label(content, alignment: TextAnchor.MiddleCenter);
        view.message.RichText = false;
        GameUi.Button(content, "Respawn", static texts => texts.respawn, onRespawn, ButtonKind.Primary);
        return view;
    }

    /// <summary>Shows how the player died.</summary>
    public void SetMessage(string text) => message.Value = text;

    /// <summary>Null hides the portrait.</summary>
    public void ShowSelfImage(Texture? texture) => ShowPortrait(selfImage, texture);

    /// <summary>Null hides the portrait.</summary>
    public void ShowKillerImage(Texture? texture) => ShowPortrait(killerImage, texture);

    static RawImage AddPortrait(Transform parent, string name)
    {
        var image = Ui.Rect(parent, name).SetLayoutSize(PortraitSize, PortraitSize).SceneObject.Add<RawImage>();
        ShowPortrait(image, null);
        return image;
    }

    static void ShowPortrait(RawImage image, Texture? texture)
    {
        image.Texture = texture;
        image.SceneObject.SetActive(texture is not null);
    }
}
