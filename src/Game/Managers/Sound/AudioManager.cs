namespace Tamberlyn.Game;

/// <summary>Plays music, ambience, the sounds of the interface and short sounds at places in the world, as loud as the player set them.</summary>
public sealed class AudioManager : BehaviourSingleton<AudioManager>
{
    /// <summary>The square of the distance from which a sound in the world is not worth playing.</summary>
    public float maxSoundDistance = 256;

    public AudioSource audioSourceAmbient = null!;
    public AudioSource audioSourceMusic = null!;
    public AudioSource audioSourceSound = null!;

    float ambientRelative = 1;

    /// <summary>Takes the volumes from the settings.</summary>
    public void UpdateSettings()
    {
        audioSourceAmbient.Volume = SettingsManager.AmbientVolume;
        audioSourceMusic.Volume = SettingsManager.MusicVolume;
        audioSourceSound.Volume = SettingsManager.SoundVolume;
    }

    public void PlayMusic(AudioClip? clip, bool looping) => Play(audioSourceMusic, clip, looping);

    public void StopMusic() => audioSourceMusic.Stop();

    public bool IsPlayMusic() => audioSourceMusic.IsPlaying;

    public void PlayAmbient(AudioClip? clip)
    {
        if (clip is not null)
            ambientRelative = 1;
        Play(audioSourceAmbient, clip, looping: true);
    }

    /// <summary>Scales the ambience where it is only partly heard, such as at the edge of rain.</summary>
    public void SetAmbientVolumeRelative(float factor)
    {
        ambientRelative = factor;
        SetAmbientVolume(SettingsManager.AmbientVolume);
    }

    public void StopAmbient() => audioSourceAmbient.Stop();

    /// <summary>Plays over everything else.</summary>
    public void PlaySound(AudioClip? clip) => audioSourceSound.PlayOneShot(clip);

    /// <summary>Plays at a place in the world when the player is near enough; the multiplier scales the square of the distance.</summary>
    public void PlaySoundAtPosition(AudioClip? clip, Vector3 position, float distanceMultiplier = 1)
    {
        if (clip is null || AudioListener.Current is not { } ears)
            return;
        if (Vector3.DistanceSquared(ears.Transform.Position, position) <= maxSoundDistance * distanceMultiplier)
            AudioSource.PlayAt(clip, position, audioSourceSound.Volume);
    }

    public void PlayRandomSoundAtPosition(AudioClip?[] clips, Vector3 position, float distanceMultiplier = 1)
    {
        if (clips.Length > 0)
            PlaySoundAtPosition(ArrayUtil.GetRandomElement(clips), position, distanceMultiplier);
    }

    public void SetSoundVolume(float volume) => audioSourceSound.Volume = volume;

    public void SetMusicVolume(float volume) => audioSourceMusic.Volume = volume;

    public void SetAmbientVolume(float volume) => audioSourceAmbient.Volume = ambientRelative * volume;

    public void OnEnableSound(bool on) => audioSourceSound.Enabled = on;

    public void OnEnableMusic(bool on) => audioSourceMusic.Enabled = on;

    /// <summary>Silence until <see cref="UpdateSettings"/>.</summary>
    public void ZeroAll()
    {
        SetAmbientVolume(0);
        SetSoundVolume(0);
        SetMusicVolume(0);
    }

    public void PlaySoundClick() => PlaySound(GameDataBase.Instance.buttonClickSound);

    public void PlaySoundSuccess() => PlaySound(GameDataBase.Instance.buttonSuccessSound);

    public void PlaySoundError() => PlaySound(GameDataBase.Instance.buttonErrorSound);

    public void PlaySoundPurchase() => PlaySound(GameDataBase.Instance.buttonPurchaseSound);

    protected override void Initialize()
    {
        Scenes.Keep(SceneObject);
        audioSourceAmbient = AddSource();
        audioSourceMusic = AddSource();
        audioSourceSound = AddSource();
        UpdateSettings();
    }

    AudioSource AddSource()
    {
        var source = SceneObject.Add<AudioSource>();
        source.PlayOnStart = false;
        return source;
    }

    static void Play(AudioSource source, AudioClip? clip, bool looping)
    {
        if (clip is null)
            return;
        source.Clip = clip;
        source.Loop = looping;
        source.Play();
    }
}
