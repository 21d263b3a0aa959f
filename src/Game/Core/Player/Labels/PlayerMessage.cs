/*
 * Shows one chat message at a time in a bubble that hides itself. Build assembles the hidden
 * canvas, ShowMessage fills and activates it, and OnFrame deactivates it once hideTime has passed.
 */
namespace Tamberlyn.Game;

/// <summary>The speech bubble over a player.</summary>
public sealed class PlayerMessage : Component
{
    const float TimeoutSeconds = 3;
    const float MaxTextWidth = 520;
    const float Padding = 18;

    Image bubble = null!;
    Text label = null!;
    float hideTime;

    /// <summary>Null while the bubble is hidden.</summary>
    public string? Message => SceneObject.ActiveSelf ? label.Value : null;

    public static PlayerMessage Build(Transform parent)
    {
        var rect = Billboard.Build("SpeechBubble", parent, 2.2f, default);
        var message = rect.SceneObject.Add<PlayerMessage>();
        message.bubble = Ui.Image(rect, null, Theme.Current.text, "Bubble");
        message.bubble.Rect.Pin(new(0.5f, 0), new(0, 14), default);
        // The tail fills the 14 units left free under the bubble and overlaps it by 2.
        Ui.Image(rect, null, Theme.Current.text, "Tail").Rect.Pin(new(0.5f, 0), default, new(20, 16));
        var column = message.bubble.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Padding) = (true, new Padding(Padding, Padding, Padding / 2, Padding / 2));
        message.bubble.Rect.FitContents();
        message.label = Ui.Label(message.bubble.Transform, size: 36, color: Theme.Current.textDark, alignment: TextAnchor.MiddleCenter);
        message.label.SpriteTagsOnly = true;
        return message;
    }

    public void ShowMessage(string text)
    {
        SceneObject.SetActive(true);
        label.Value = text;
        // The text's own width plus 2 counts up to the maximum, then the padding is added: 100.3
        // gives 103 + 36 = 139, and a long text stops at 520 + 36 = 556.
        bubble.Rect.Width = Math.Min(MathF.Ceiling(label.NaturalSize.X) + 2, MaxTextWidth) + 2 * Padding;
        // Another message replaces the text and starts the three seconds again.
        hideTime = Time.Now + TimeoutSeconds;
    }

    protected override void OnFrame()
    {
        if (Time.Now >= hideTime)
            SceneObject.SetActive(false);
    }
}
