using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Voice chat control. It starts when the player first switches on the microphone or unmutes, and only in online worlds.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Mutes every other player's voice.</summary>
    public bool allMuted;

    /// <summary>The players who have spoken while the local one could not hear them. Each is announced once.</summary>
    readonly HashSet<PlayerRef> announcedSpeakers = [];

    VoiceClient? voiceClient;

    public bool VoiceChatInitialized => voiceClient is not null;

    public bool IsVoiceConnected => voiceClient is { IsJoined: true };

    public bool IsMicroActive { get; private set; }

    /// <summary>Leaves the voice chat: the player neither hears nor is heard.</summary>
    public static void MuteAll()
    {
        if (Instance is not { voiceClient: { } client } hub)
            return;
        client.Disconnect();
        SaveVoiceChatSetting(false);
        hub.IsMicroActive = false;
        hub.UpdateVoiceView();
    }

    /// <summary>Joins the voice chat with the microphone off. Returns false if it was joined already or can't be joined.</summary>
    public static bool UnmuteAll()
    {
        SaveVoiceChatSetting(true);
        if (Instance is not { } hub)
            return false;
        if (hub.IsVoiceConnected)
        {
            PlayerInterface.Notify(static texts => texts.tooFrequentRequests);
            return false;
        }
        hub.InitVoiceChat();
        return hub.IsVoiceConnected;
    }

    /// <summary>Returns whether voice chat is now on.</summary>
    public bool ToggleMuteAll()
    {
        if (!IsVoiceConnected)
            return UnmuteAll();
        MuteAll();
        return false;
    }

    /// <summary>Starts, rejoins or leaves the voice chat, according to the setting.</summary>
    public void InitVoiceChat()
    {
        if (!Runner.Exists())
            return;
        if (!SettingsManager.EnableVoiceChat)
        {
            MuteAll();
            return;
        }
        if (voiceClient is null && WorldEntity.Instance is { online: true } && Game.LocalPlayer.Instance is { } player)
        {
            player.SetMicVolume(SettingsManager.MicroVolume);
            voiceClient = new VoiceClient(Runner, player.voiceRecorder);
        }
        voiceClient?.ConnectAndJoin();
        UpdateVoiceView();
    }

    /// <summary>Switches the microphone on or off. Switching it on joins the voice chat first, if needed.</summary>
    public void EnableVoiceChat(bool state)
    {
        if (!IsVoiceConnected && !state)
        {
            PlayerInterface.Notify(static texts => texts.tooFrequentRequests);
            return;
        }
        if (!IsVoiceConnected)
            UnmuteAll();
        if (IsVoiceConnected)
            SetMicroState(state);
    }

    public void SetMicroState(bool state)
    {
        if (Game.LocalPlayer.Instance?.voiceRecorder is not { } recorder)
            return;
        recorder.SetRecording(state);
        var isRecording = IsMicroActive = recorder.IsRecording;
        PlayerInterface.Notify(texts => isRecording ? texts.voiceChatEnabled : state ? texts.noMicrophone : texts.voiceChatDisabled);
        UpdateVoiceView();
    }

    /// <summary>Voices also arrive while the voice chat is off, as it is at first. Nobody listens at the official server.</summary>
    void IRunnerListener.OnVoice(Runner runner, PlayerRef speaker, ushort sequence, ReadOnlySpan<byte> frame)
    {
        if (IsVoiceConnected || ServerScene.IsServerUsed || announcedSpeakers.Contains(speaker)
            || PlayerEntity.GetPlayerByRef(speaker) is not { Nickname: var nickname } player || IsPlayerMuted(nickname) || PlayerSocialManager.Existing?.IsBlocked(player) == true)
            return;
        announcedSpeakers.Add(speaker);
        var texts = LocalizationManager.GetLocalizeData();
        ShowChatLine(string.Format(texts.playerSpeaks, ForeignText.Isolate(nickname), Keys.Instance.Describe(Keys.Instance.voiceChat, texts.voiceChatButton)));
    }

    static void SaveVoiceChatSetting(bool isEnabled)
    {
        if (SettingsManager.EnableVoiceChat == isEnabled)
            return;
        SettingsManager.EnableVoiceChat = isEnabled;
        SettingsManager.Save();
    }

    void UpdateVoiceView()
    {
        MainView.Instance?.SetVoiceChannelActive(IsVoiceConnected);
        MainView.Instance?.SetMicroActive(IsMicroActive);
    }
}
