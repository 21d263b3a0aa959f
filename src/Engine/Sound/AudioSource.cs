using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Plays audio at its object's position: one main clip that can be paused and stopped, plus any number of one-shots.
/// Disabling the source stops them all.
/// </summary>
public sealed class AudioSource : Component
{
    /// <summary>Sounds of <see cref="PlayAt"/> have full volume within this distance, so that what the player does up close is equally loud.</summary>
    const float FullVolumeDistance = 4;

    /// <summary>The sources of <see cref="PlayAt"/>. Each is reused once its sound has ended.</summary>
    static readonly List<AudioSource> positionalPool = [];

    readonly List<(IVoice Voice, float Volume)> oneShots = [];
    IVoice? mainVoice;
    AudioClip? clip;
    bool isPaused;
    bool loop;

    /// <summary>The main clip. Changing it stops the old clip but not the one-shots; call <see cref="Play"/> to start the new one.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Stop();
            clip = value;
        }
    }

    /// <summary>Linear gain from 0 to 16; 1 is the recorded volume.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Playback speed: 2 is an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (mainVoice is not null)
                mainVoice.Loop = value;
        }
    }

    /// <summary>Plays the main clip whenever the source is enabled.</summary>
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>0 is 2D (no distance attenuation), 1 is fully 3D.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>The sound has full volume within this distance. Beyond it, the volume halves each time the distance doubles.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>The sound is silent from this distance on.</summary>
    public float MaxDistance { get; set; } = 500;

    /// <summary>True while the main clip is playing and not paused. One-shots don't count.</summary>
    public bool IsPlaying => mainVoice is { IsDone: false } && !isPaused;

    /// <summary>The main clip's playback position, in seconds.</summary>
    public float Time
    {
        get => mainVoice?.Time ?? 0;
        set
        {
            if (mainVoice is not null)
                mainVoice.Time = value;
        }
    }

    /// <summary>Plays the main clip from the start. Does nothing without a clip.</summary>
    public void Play()
    {
        mainVoice?.Stop();
        isPaused = false;
        mainVoice = IsActiveAndEnabled && clip is not null ? Sound.Device.Play(clip, Loop, GetVoiceState(1)) : null;
    }

    public void Stop()
    {
        mainVoice?.Stop();
        mainVoice = null;
        isPaused = false;
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    /// <summary>Plays a clip without interrupting other sounds. Does nothing if the clip is null.</summary>
    public void PlayOneShot(AudioClip? oneShot, float volume = 1)
    {
        if (oneShot is null || !IsActiveAndEnabled)
            return;
        oneShots.RemoveAll(static oneShot => oneShot.Voice.IsDone);
        if (Sound.Device.Play(oneShot, false, GetVoiceState(volume)) is { } voice)
            oneShots.Add((voice, volume));
    }

    /// <summary>Plays a 3D one-shot at a world position. It stops if the active scene is unloaded.</summary>
    public static void PlayAt(AudioClip? clip, Vector3 position, float volume = 1, float maxDistance = 500)
    {
        if (clip is null)
            return;
        var source = GetIdlePositionalSource();
        (source.Transform.Position, source.MaxDistance) = (position, maxDistance);
        source.PlayOneShot(clip, volume);
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable && clip is not null)
            Play();
    }

    protected override void OnLateFrame()
    {
        if (mainVoice is { IsDone: false })
            mainVoice.SetState(GetVoiceState(1));
        oneShots.RemoveAll(static oneShot => oneShot.Voice.IsDone);
        foreach (var (voice, volume) in oneShots)
            voice.SetState(GetVoiceState(volume));
    }

    protected override void OnDisable()
    {
        Stop();
        foreach (var (voice, _) in oneShots)
            voice.Stop();
        oneShots.Clear();
    }

    static AudioSource GetIdlePositionalSource()
    {
        positionalPool.RemoveAll(static source => !source.Exists());
        foreach (var pooled in positionalPool)
            if (pooled.oneShots.TrueForAll(static oneShot => oneShot.Voice.IsDone))
                return pooled;
        var created = new SceneObject("Sound").Add<AudioSource>();
        (created.SpatialBlend, created.MinDistance) = (1, FullVolumeDistance);
        positionalPool.Add(created);
        return created;
    }

    void SetPaused(bool value)
    {
        if (mainVoice is null || isPaused == value)
            return;
        isPaused = value;
        mainVoice.IsPaused = value;
    }

    VoiceState GetVoiceState(float volume)
    {
        volume *= Volume * AudioListener.Volume;
        if (SpatialBlend <= 0)
            return new(volume, Pitch, default);
        var offset = AudioListener.ToListenerSpace(Transform.Position);
        var distance = offset.Length();
        var attenuation = distance >= MaxDistance ? 0 : MinDistance / Math.Max(distance, MinDistance);
        return new(volume * float.Lerp(1, attenuation, SpatialBlend), Pitch, distance > 0.01f ? offset / distance : default);
    }
}
