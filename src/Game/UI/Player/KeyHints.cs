/*
 * Shows the key list in a label that fades out after 20 seconds and then destroys itself.
 * BuildOnce builds nothing once the stored flag is set, and OnFrame sets that flag only when the
 * time is up.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Tells those who play for the first time which keys they need. Later the pause menu keeps the list.</summary>
public sealed class KeyHints : Component
{
    const string SeenKey = "KEYS_SEEN";

    /// <summary>Seconds.</summary>
    const float Stay = 20;
    const float Fade = 1;

    float endTime;
    CanvasGroup group = null!;

    /// <summary>The keys, one line for each group.</summary>
    public static string[] Lines
    {
        // Built anew on each read, so the lines use the current texts and key names.
        get
        {
            var (texts, keys) = (LocalizationManager.GetLocalizeData(), Keys.Instance);
            return
            [
                Tell(texts.keysWalk, keys.forward, keys.left, keys.back, keys.right, keys.jump),
                Tell(texts.keysBuild, keys.hit, keys.use),
                texts.keysChoose,
                Tell(texts.keysFly, keys.fly, keys.passTime),
            ];
        }
    }

    public static void BuildOnce(Transform parent)
    {
        if (PlayerPrefs.GetBool(SeenKey))
            return;
        var label = Ui.Label(parent, string.Join('\n', [.. Lines, Tell(LocalizationManager.GetLocalizeData().keysPause, Keys.Instance.freeMouse)]), alignment: TextAnchor.UpperLeft);
        label.OutlineWidth = 2;
        label.OutlineColor = Theme.Current.textDark;
        label.Rect.Fill(20, 14, 20, 14);
        var hints = label.SceneObject.Add<KeyHints>();
        hints.group = label.SceneObject.Add<CanvasGroup>();
        hints.endTime = Time.Now + Stay;
    }

    protected override void OnFrame()
    {
        // Above 1 until the last second, then falling: 0.5 seconds before the end it is 0.5.
        group.Alpha = (endTime - Time.Now) / Fade;
        if (Time.Now < endTime)
            return;
        // Who left earlier has not read them yet.
        PlayerPrefs.SetBool(SeenKey, true);
        Destroy(SceneObject);
    }

    /// <summary>
    /// The keys fill the text's placeholders in order, {0} being the first. A text with more
    /// placeholders than keys makes string.Format throw.
    /// </summary>
    static string Tell(string text, params KeyBinding[] keys) => string.Format(CultureInfo.InvariantCulture, text, [.. keys.Select(static key => key.Name)]);
}
