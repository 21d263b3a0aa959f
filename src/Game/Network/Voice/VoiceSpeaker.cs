namespace Tamberlyn.Game;

/// <summary>Plays a remote player's voice at this object's position. It holds an audio voice only while that player talks.</summary>
public sealed class VoiceSpeaker : Component
{
    /// <summary>The voice has full volume within this distance, in blocks.</summary>
    const float FullVolumeDistance = 8;
    const float IdleSeconds = 1;

    double lastPacketTime;

    public AudioSource Source { get; private set; } = null!;

    /// <summary>Kept while the player is silent, because it has learned how evenly that player's voice arrives.</summary>
    internal VoiceStream Stream { get; } = new();

    public void Receive(ushort sequence, ReadOnlySpan<byte> packet)
    {
        lastPacketTime = Time.RealTimeSeconds;
        if (Source.Clip is null)
        {
            Source.Clip = AudioClip.CreateLive(Name, VoiceFormat.SampleRate, VoiceFormat.FrameSize, Stream.Read);
            Source.Play();
        }
        Stream.Add(sequence, packet);
    }

    public void Stop()
    {
        Source.Clip = null;
        Stream.Clear();
    }

    protected override void OnCreate()
    {
        Source = SceneObject.Add<AudioSource>();
        (Source.SpatialBlend, Source.MinDistance, Source.MaxDistance) = (1, FullVolumeDistance, Session.Runner.VoiceRange);
    }

    protected override void OnFrame()
    {
        if (Source.Clip is not null && Time.RealTimeSeconds > lastPacketTime + IdleSeconds)
            Stop();
    }
}
