/*
 * Relays voice frames as they arrive, limiting each speaker's rate and the voices per listener.
 * ReceiveVoice charges a frame to the speaker's VoiceBusyUntil, enters them in speakers and asks
 * IsAudible about listeners with an avatar. Replicate advances time, the clock for all this,
 * before RemoveSilentSpeakers frees the slots of those who paused or left.
 */
namespace Tamberlyn.Session;

/// <summary>Forwards voice frames, unreliably, to the listeners for whom the speaker is among the nearest.</summary>
sealed partial class Room
{
    const double VoiceFramesPerSecond = 60;
    const double VoiceBytesPerSecond = 6000;

    /// <summary>How far a speaker may run ahead of its rate, since frames arrive in bursts. Further frames are dropped.</summary>
    const double VoiceBurstSeconds = 0.5;

    /// <summary>A speaker keeps its slot through a pause of this length.</summary>
    const double VoiceHoldSeconds = 0.5;

    readonly List<ClientConnection> speakers = [];

    bool ReceiveVoice(ClientConnection speaker, ref WireReader message)
    {
        var sequence = message.ReadVarInt(ushort.MaxValue);
        var frame = message.Remaining;
        if (message.Failed || frame.Length > Runner.MaxVoiceFrameBytes)
            return false;
        var member = speaker.Member;
        if (member.Avatar is not { } avatar || member.VoiceBusyUntil > time + VoiceBurstSeconds)
            return true;
        // A frame costs the larger of two shares: 1/60 s up to 100 bytes, but 0.05 s for 300
        // bytes. Counting from the current time at the earliest keeps a pause from earning credit.
        member.VoiceBusyUntil = Math.Max(member.VoiceBusyUntil, time) + Math.Max(1 / VoiceFramesPerSecond, frame.Length / VoiceBytesPerSecond);
        if (!speakers.Contains(speaker))
            speakers.Add(speaker);
        packet.Clear();
        packet.WriteByte((byte)MessageKind.Voice);
        packet.WriteVarInt(speaker.PlayerId);
        packet.WriteVarInt(sequence);
        packet.WriteBytes(frame);
        // DistanceSquared is 0 for a listener without an avatar, who would otherwise count as in
        // range.
        foreach (var listener in players)
            if (listener != speaker && listener.Member.Avatar is not null && IsAudible(listener, speaker, DistanceSquared(listener, avatar.Position)))
                SendUnreliablePacket(listener);
        return true;
    }

    bool IsAudible(ClientConnection listener, ClientConnection speaker, float distanceSquared)
    {
        if (distanceSquared > Runner.VoiceRange * Runner.VoiceRange)
            return false;
        var nearer = 0;
        foreach (var other in speakers)
        {
            if (other == listener || other.Member.Avatar is not { } avatar)
                continue;
            var otherDistance = DistanceSquared(listener, avatar.Position);
            // Ties go to the lower player id, so speakers at equal distance can't all pass the
            // limit. The speaker, also listed, doesn't count against itself.
            var isNearer = otherDistance < distanceSquared || otherDistance == distanceSquared && other.PlayerId < speaker.PlayerId;
            if (isNearer && ++nearer == Runner.MaxAudibleSpeakers)
                return false;
        }
        return true;
    }

    void RemoveSilentSpeakers()
    {
        // Goes backwards, because RemoveAt shifts the entries behind the removed one.
        for (var i = speakers.Count - 1; i >= 0; i--)
            if (speakers[i].Room != this || time > speakers[i].Member.VoiceBusyUntil + VoiceHoldSeconds)
                speakers.RemoveAt(i);
    }
}
