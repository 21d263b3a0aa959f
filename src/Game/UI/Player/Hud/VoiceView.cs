/*
 * Builds a row at the upper right with a tip line and two icon buttons, each with its key's name
 * below. Pointer clicks and key presses both end in the callbacks given to Build. A click changes
 * no icon by itself, so the owner must report the new state through SetState. Each frame first
 * expires the tip and then polls the keys.
 */
namespace Tamberlyn.Game;

/// <summary>The HUD's voice chat controls: a button and a key each for the microphone and the voice channel, and a line for tips.</summary>
public sealed class VoiceView : Component
{
    const float TipSeconds = 4;

    /// <summary>Brighter than the theme's green, which is hard to see on a button.</summary>
    static readonly Color activeColor = new(0.55f, 1, 0.45f);

    Button microphoneButton = null!;
    Button channelButton = null!;
    Image microphoneIcon = null!;
    Image channelIcon = null!;
    Text tip = null!;
    float tipEndTime;

    public static VoiceView Build(Transform parent, Action onToggleMicrophone, Action onToggleChannel)
    {
        var row = Ui.Row(parent, spacing: 8, name: nameof(VoiceView));
        row.ChildAlignment = TextAnchor.UpperRight;
        row.Rect.Pin(Vector2.One, new(-20, -64), new(900, 100));
        var view = row.SceneObject.Add<VoiceView>();
        view.tip = AddOutlinedLabel(row.Transform, TextAnchor.MiddleRight).Named("VoiceTip");
        view.tip.Rect.SetLayoutSize(width: 720, height: Theme.Current.controlHeight);
        (view.microphoneButton, view.microphoneIcon) = AddControl(row.Transform, "Microphone", Keys.Instance.microphone, onToggleMicrophone);
        (view.channelButton, view.channelIcon) = AddControl(row.Transform, "VoiceChat", Keys.Instance.voiceChat, onToggleChannel);
        // AddControl gives both buttons the "sound" sprite; this call puts in the proper ones.
        view.SetState(isMicrophoneOn: false, isChannelOn: false);
        return view;
    }

    public void SetState(bool isMicrophoneOn, bool isChannelOn)
    {
        SetIcon(microphoneIcon, "microphone", isMicrophoneOn);
        SetIcon(channelIcon, "sound", isChannelOn);
    }

    public void ShowTip(TextSource text)
    {
        tip.Localize(text).Show();
        // A new tip restarts the full 4 seconds, even while an older one is still showing.
        tipEndTime = Time.Now + TipSeconds;
    }

    protected override void OnFrame()
    {
        // Stands before the input check, so that a tip also expires while input is locked.
        if (Time.Now >= tipEndTime)
            tip.Hide();
        if (InputLock.Player.IsLocked || !KeyboardInput.IsInputEnable())
            return;
        // Clicks the button instead of calling the callback, so that key and pointer take the same
        // path.
        if (Keys.Instance.microphone.IsDown)
            microphoneButton.Click();
        if (Keys.Instance.voiceChat.IsDown)
            channelButton.Click();
    }

    static void SetIcon(Image icon, string sprite, bool isOn) =>
        (icon.Sprite, icon.Color) = (Theme.Current.Sprite(isOn ? sprite : sprite + "Off"), isOn ? activeColor : Theme.Current.text);

    static (Button, Image) AddControl(Transform parent, string name, KeyBinding key, Action onClick)
    {
        var column = Ui.Column(parent, spacing: 0);
        column.ExpandWidth = true;
        column.Rect.Stretch(width: 0, height: 0);
        var button = Ui.IconButton(column.Transform, "sound", onClick).Named(name);
        AddOutlinedLabel(column.Transform, TextAnchor.MiddleCenter).Localize(_ => key.DisplayName);
        // The icon is taken to be the last Image found under the button. If another image came
        // last, SetState would recolor that one instead.
        return (button, button.SceneObject.GetAllInChildren<Image>().Last());
    }

    static Text AddOutlinedLabel(Transform parent, TextAnchor alignment)
    {
        var label = Ui.Label(parent, alignment: alignment);
        (label.OutlineWidth, label.OutlineColor) = (2, Theme.Current.textDark);
        return label;
    }
}
