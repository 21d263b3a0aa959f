/*
 * Keeps the icon images of two HUD buttons and shows each state by swapping sprite and tint. Until
 * SetVoiceButtons has run, both fields are null and state changes do nothing.
 */
namespace Tamberlyn.Game;

/// <summary>The states of the voice chat buttons, which exist only in online worlds.</summary>
public sealed partial class MainView
{
    static readonly Color VoiceOnColor = new(0.55f, 1, 0.45f);

    Image? microImage;
    Image? voiceChatImage;

    public void SetVoiceButtons(HudButton microphone, HudButton channel)
    {
        (microImage, voiceChatImage) = (microphone.Icon, channel.Icon);
        SetMicroActive(false);
        SetVoiceChannelActive(false);
    }

    public void SetMicroActive(bool state)
    {
        SetVoiceIcon(microImage, "microphone", state);
        // Turning the microphone on also lights the channel icon, but turning it off leaves the
        // channel as it is.
        if (state)
            SetVoiceChannelActive(true);
    }

    public void SetVoiceChannelActive(bool state) => SetVoiceIcon(voiceChatImage, "sound", state);

    static void SetVoiceIcon(Image? icon, string sprite, bool isOn)
    {
        if (icon is not null)
            (icon.Sprite, icon.Color) = (Theme.Current.Sprite(isOn ? sprite : sprite + "Off"), isOn ? VoiceOnColor : Color.White);
    }
}
