using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    public const int MaxVoiceFrameBytes = 400;

    /// <summary>Voice is forwarded within this many blocks, measured between the players' avatars.</summary>
    public const float VoiceRange = 64;

    /// <summary>A listener receives only this many speakers at a time, the nearest ones.</summary>
    public const int MaxAudibleSpeakers = 4;

    ushort voiceSequence;

    /// <summary>
    /// Sends an encoded audio frame, unreliably, to <see cref="IRunnerListener.OnVoice"/> of the players nearby.
    /// The server drops what exceeds 60 frames or 6 kB per second.
    /// </summary>
    public void SendVoice(ReadOnlySpan<byte> frame)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(frame.Length, MaxVoiceFrameBytes);
        if (!HasConnections)
            return;
        packetWriter.Clear();
        packetWriter.WriteByte((byte)MessageKind.Voice);
        packetWriter.WriteVarInt((int)voiceSequence++);
        packetWriter.WriteBytes(frame);
        connection!.SendUnreliable(packetWriter);
    }

    void ReceiveVoice(ref WireReader packet)
    {
        var speaker = new PlayerRef(packet.ReadVarInt(Protocol.MaxPlayerId));
        var sequence = (ushort)packet.ReadVarInt(ushort.MaxValue);
        if (packet.Failed || !IsActive(speaker))
            return;
        foreach (var listener in listeners)
        {
            try
            {
                listener.OnVoice(this, speaker, sequence, packet.Remaining);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
