using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Connects the local recorder and the remote players' speakers to a session's voice channel.
/// The channel shares the session's connection, so joining takes effect immediately.
/// </summary>
public sealed class VoiceClient(Runner session, VoiceRecorder recorder) : IRunnerListener
{
    public bool IsJoined { get; private set; }

    /// <summary>Returns false if the session has ended.</summary>
    public bool ConnectAndJoin()
    {
        if (IsJoined || !session.IsOnline)
            return IsJoined;
        session.AddListener(this);
        recorder.FrameEncoded += session.SendVoice;
        return IsJoined = true;
    }

    /// <summary>Closes the microphone and stops all voices.</summary>
    public void Disconnect()
    {
        IsJoined = false;
        session.RemoveListener(this);
        recorder.FrameEncoded -= session.SendVoice;
        recorder.SetRecording(false);
        foreach (var player in PlayerEntity.All)
            player.voiceSpeaker.OrNull()?.Stop();
    }

    void IRunnerListener.OnVoice(Runner runner, PlayerRef speaker, ushort sequence, ReadOnlySpan<byte> frame)
    {
        for (var i = 0; i < PlayerEntity.All.Count; i++)
        {
            if (PlayerEntity.All[i] is not { IsMine: false } player || player.Object?.InputAuthority != speaker)
                continue;
            player.ReceiveVoice(sequence, frame);
            return;
        }
    }
}
