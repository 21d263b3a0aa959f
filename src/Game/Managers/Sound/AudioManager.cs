namespace Tamberlyn.Game;

/// <summary>Plays music, ambience, UI sounds and positional one-shot sounds at the volumes from the settings.</summary>
public sealed partial class AudioManager : BehaviourSingleton<AudioManager>
{
    /// <summary>Squared distance from the listener beyond which positional sounds are skipped.</summary>
    public float maxSoundDistance = 256;

    public AudioSource audioSourceAmbient = null!;
    public AudioSource audioSourceMusic = null!;
    public AudioSource audioSourceSound = null!;

    float ambientRelative = 1;

    /// <summary>Applies the volumes from the settings.</summary>
    public void UpdateSettings()
    {
        SetAmbientVolume(SettingsManager.AmbientVolume);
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

    /// <summary>Plays a non-positional one-shot without interrupting other sounds.</summary>
    public void PlaySound(AudioClip? clip) => audioSourceSound.PlayOneShot(clip);

    /// <summary>Plays a positional sound if the local player is in range. The multiplier scales <see cref="maxSoundDistance"/>, which is squared.</summary>
    public void PlaySoundAtPosition(AudioClip? clip, Vector3 position, float distanceMultiplier = 1)
    {
        if (clip is null || LocalPlayer.Instance is not { } player)
            return;
        if (Vector3.DistanceSquared(player.CachedPos, position) <= maxSoundDistance * distanceMultiplier)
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

    /// <summary>Mutes everything until <see cref="UpdateSettings"/>.</summary>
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
        Scenes.MakePersistent(SceneObject);
        audioSourceAmbient = AddSource();
        audioSourceMusic = AddSource();
        audioSourceSound = AddSource();
        UpdateSettings();
    }

    AudioSource AddSource()
    {
        var source = SceneObject.Add<AudioSource>();
        source.PlayOnEnable = false;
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
