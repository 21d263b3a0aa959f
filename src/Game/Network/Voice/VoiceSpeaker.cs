namespace Tamberlyn.Game;

/// <summary>Plays a remote player's voice at this object's position. It holds an audio voice only while that player talks.</summary>
public sealed class VoiceSpeaker : Component
{
    /// <summary>The voice has full volume within this distance, in blocks.</summary>
    const float FullVolumeDistance = 8;
    const float IdleSeconds = 1;

    double lastPacketTime;

    public AudioSource Source { get; private set; } = null!;

    /// <summary>Null while the player is silent.</summary>
    internal VoiceStream? Stream { get; private set; }

    public void Receive(ushort sequence, ReadOnlySpan<byte> packet)
    {
        lastPacketTime = Time.RealTimeSeconds;
        if (Stream is null)
        {
            Stream = new VoiceStream();
            Source.Clip = AudioClip.CreateLive(Name, VoiceFormat.SampleRate, VoiceFormat.FrameSize, Stream.Read);
            Source.Play();
        }
        Stream.Add(sequence, packet);
    }

    public void Stop() => (Source.Clip, Stream) = (null, null);

    protected override void OnCreate()
    {
        Source = SceneObject.Add<AudioSource>();
        (Source.SpatialBlend, Source.MinDistance, Source.MaxDistance) = (1, FullVolumeDistance, Session.Runner.VoiceRange);
    }

    protected override void OnFrame()
    {
        if (Stream is not null && Time.RealTimeSeconds > lastPacketTime + IdleSeconds)
            Stop();
    }
}
