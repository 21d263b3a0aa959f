using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Shows the key bindings to first-time players. Afterwards they are listed in the pause menu.</summary>
public sealed class KeyHints : Component
{
    const string SeenKey = "KEYS_SEEN";

    const float DisplaySeconds = 20;
    const float FadeSeconds = 1;

    float endTime;
    CanvasGroup group = null!;

    /// <summary>The localized hints, one line per group of keys.</summary>
    public static string[] Lines
    {
        get
        {
            var (texts, keys) = (LocalizationManager.GetLocalizeData(), Keys.Instance);
            return
            [
                FormatHint(texts.keysWalk, keys.forward, keys.left, keys.back, keys.right, keys.jump),
                FormatHint(texts.keysBuild, keys.hit, keys.use),
                FormatHint(texts.keysChoose, keys.quickbarPage),
                FormatHint(texts.keysFly, keys.fly, keys.passTime),
                FormatHint(texts.keysView, keys.cameraView, keys.emotes, keys.wave),
            ];
        }
    }

    public static void BuildIfUnseen(Transform parent)
    {
        if (PlayerPrefs.GetBool(SeenKey))
            return;
        var label = Ui.Label(parent, alignment: TextAnchor.UpperLeft)
            .Localize(static texts => string.Join('\n', [.. Lines, FormatHint(texts.keysPause, Keys.Instance.freeMouse)]));
        label.OutlineWidth = 2;
        label.OutlineColor = Theme.Current.textDark;
        label.Rect.Fill(20, 14, 20, 14);
        var hints = label.SceneObject.Add<KeyHints>();
        hints.group = label.SceneObject.Add<CanvasGroup>();
        hints.endTime = Time.Now + DisplaySeconds;
    }

    protected override void OnFrame()
    {
        group.Alpha = (endTime - Time.Now) / FadeSeconds;
        if (Time.Now < endTime)
            return;
        // Saved only now, so that a player who leaves early sees the hints again.
        PlayerPrefs.SetBool(SeenKey, true);
        Destroy(SceneObject);
    }

    static string FormatHint(string text, params KeyBinding[] keys) => string.Format(CultureInfo.InvariantCulture, text, [.. keys.Select(static key => key.DisplayName)]);
}
