using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Plays audio at its object's position: one main clip that can be paused and stopped, plus any number of one-shots.
/// Disabling the source stops them all.
/// </summary>
public sealed class AudioSource : Component
{
    readonly List<(IVoice Voice, float Volume)> shots = [];
    IVoice? main;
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
            if (main is not null)
                main.Loop = value;
        }
    }

    /// <summary>Plays the main clip whenever the source is enabled.</summary>
    public bool PlayOnStart { get; set; } = true;

    /// <summary>0 is 2D (no distance attenuation), 1 is fully 3D.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>The sound has full volume within this distance. Beyond it, the volume halves each time the distance doubles.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>The sound is silent from this distance on.</summary>
    public float MaxDistance { get; set; } = 500;

    /// <summary>True while the main clip is playing and not paused. One-shots don't count.</summary>
    public bool IsPlaying => main is { IsDone: false } && !isPaused;

    /// <summary>The main clip's playback position, in seconds.</summary>
    public float Time
    {
        get => main?.Time ?? 0;
        set
        {
            if (main is not null)
                main.Time = value;
        }
    }

    /// <summary>Plays the main clip from the start. Does nothing without a clip.</summary>
    public void Play()
    {
        main?.Stop();
        isPaused = false;
        main = IsActiveAndEnabled && clip is not null ? Sound.Device.Play(clip, Loop, StateOf(1)) : null;
    }

    public void Stop()
    {
        main?.Stop();
        main = null;
        isPaused = false;
    }

    public void Pause() => SetPaused(true);

    public void Resume() => SetPaused(false);

    /// <summary>Plays a clip without interrupting other sounds. Does nothing if the clip is null.</summary>
    public void PlayOneShot(AudioClip? shot, float volume = 1)
    {
        if (shot is null || !IsActiveAndEnabled)
            return;
        shots.RemoveAll(static shot => shot.Voice.IsDone);
        if (Sound.Device.Play(shot, false, StateOf(volume)) is { } voice)
            shots.Add((voice, volume));
    }

    /// <summary>Plays a 3D one-shot at a world position. It stops if the active scene is unloaded.</summary>
    public static void PlayAt(AudioClip? clip, Vector3 place, float volume = 1, float maxDistance = 500)
    {
        if (clip is null)
            return;
        var holder = new SceneObject("Sound");
        holder.Transform.Position = place;
        var source = holder.Add<AudioSource>();
        (source.SpatialBlend, source.MaxDistance) = (1, maxDistance);
        source.PlayOneShot(clip, volume);
        Destroy(holder, clip.Length + 0.1f);
    }

    protected override void OnEnable()
    {
        if (PlayOnStart && clip is not null)
            Play();
    }

    protected override void OnLateFrame()
    {
        if (main is { IsDone: false })
            main.Change(StateOf(1));
        foreach (var (voice, volume) in shots)
            if (!voice.IsDone)
                voice.Change(StateOf(volume));
    }

    protected override void OnDisable()
    {
        Stop();
        foreach (var (voice, _) in shots)
            voice.Stop();
        shots.Clear();
    }

    void SetPaused(bool value)
    {
        if (main is null || isPaused == value)
            return;
        isPaused = value;
        main.IsPaused = value;
    }

    VoiceState StateOf(float volume)
    {
        volume *= Volume * AudioListener.Volume;
        if (SpatialBlend <= 0)
            return new(volume, Pitch, default);
        var way = AudioListener.WayTo(Transform.Position);
        var distance = way.Length();
        var heard = distance >= MaxDistance ? 0 : MinDistance / Math.Max(distance, MinDistance);
        return new(volume * float.Lerp(1, heard, SpatialBlend), Pitch, distance > 0.01f ? way / distance : default);
    }
}
