namespace Tamberlyn.Game;

/// <summary>The player's voice chat components. They are added on first use, since most worlds never need them.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Remote players only.</summary>
    public VoiceSpeaker? voiceSpeaker;

    VoiceSpeaker Speaker => voiceSpeaker ??= new SceneObject("Voice", headTransform).Add<VoiceSpeaker>();

    public void SetMuted(bool state) => Speaker.Source.Volume = state ? 0 : 1;

    /// <summary>Mutes this player if everyone is muted or its nickname is on the muted list. Never unmutes.</summary>
    void CheckMuted()
    {
        if (NetworkManager.Instance is { allMuted: true } || NetworkManager.IsPlayerMuted(Nickname))
            SetMuted(true);
    }

    internal void ReceiveVoice(ushort sequence, ReadOnlySpan<byte> frame)
    {
        CheckMuted();
        if (Speaker.Source.Volume > 0 && PlayerSocialManager.Existing?.IsBlocked(this) != true)
            Speaker.Receive(sequence, frame);
    }
}
