using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Plays sounds from where its object is: one main clip that can be stopped, and any number of short ones over it.
/// Switching it off ends them all.
/// </summary>
public sealed class AudioSource : Component
{
    readonly List<(IVoice Voice, float Volume)> shots = [];
    IVoice? main;
    AudioClip? clip;
    bool isPaused;
    bool loop;

    /// <summary>The main clip. A new one takes effect at the next <see cref="Play"/> and cuts off the old one, but no short sounds.</summary>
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

    /// <summary>1 is as recorded; up to 16 is louder.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Speed and height: 2 is an octave up.</summary>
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

    /// <summary>Begins whenever the source is switched on.</summary>
    public bool PlayOnStart { get; set; } = true;

    /// <summary>0 sounds the same everywhere, 1 comes from the object's place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Up to this distance the sound is at its full volume; from there it halves with each doubling.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>From this distance on nothing is heard.</summary>
    public float MaxDistance { get; set; } = 500;

    /// <summary>The main clip is being played and not paused; short sounds don't count.</summary>
    public bool IsPlaying => main is { IsDone: false } && !isPaused;

    /// <summary>Seconds from the start of the main clip.</summary>
    public float Time
    {
        get => main?.Time ?? 0;
        set
        {
            if (main is not null)
                main.Time = value;
        }
    }

    /// <summary>Plays the main clip from its start. Without a clip nothing happens.</summary>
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

    /// <summary>Plays a short sound over everything else. Without a clip nothing happens.</summary>
    public void PlayOneShot(AudioClip? shot, float volume = 1)
    {
        if (shot is null || !IsActiveAndEnabled)
            return;
        shots.RemoveAll(static shot => shot.Voice.IsDone);
        if (Sound.Device.Play(shot, false, StateOf(volume)) is { } voice)
            shots.Add((voice, volume));
    }

    /// <summary>Plays a sound at a place in the world; it belongs to the scene and ends with it.</summary>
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
