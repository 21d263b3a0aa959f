using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// Chooses the world's music and its looping ambience. Rain takes priority over water, water over caves, and caves over what is heard in the open.
/// It belongs to the world scene, so none of its state or sound reaches the next world.
/// </summary>
public sealed class AudioSystem : Component
{
    const int MaxRainVolume = 128;

    /// <summary>This many rain columns near the player give the normal ambience volume.</summary>
    const float NormalRainVolume = 20;

    const float MusicDelaySeconds = 30;

    /// <summary>Below this fraction of the terrain height, the player counts as being in a cave.</summary>
    const float CaveHeightFraction = 0.8f;

    bool isRaining;
    bool isInsideCave;
    bool isInsideWater;
    bool isNight;

    public static AudioSystem? Instance { get => field.OrNull(); private set; }

    static AudioManager Audio => AudioManager.Instance;

    public static bool IsBelowSurface(Vector3Int worldPos) =>
        !BlockUtil.IsOutsideWorld(worldPos with { Y = 0 }) && worldPos.Y < CaveHeightFraction * PerlinNoise.GetHeightMap(worldPos.X, worldPos.Z);

    /// <summary>Plays the sound of an item that the player throws out of the inventory.</summary>
    public static void OnDropItem(Vector3 pos) => Audio.PlaySoundAtPosition(GameDataBase.Instance.dropItemSound, pos);

    protected override void OnCreate()
    {
        Instance = this;
        // These events drop their subscribers when the world ends.
        WorldEntity.OnGameReadyEvent += OnGameReady;
        WeatherSystem.OnEnterWeatherZoneEvent += OnEnterRainZone;
        WeatherSystem.OnChangeWeatherZoneSizeEvent += OnChangeRainZoneSize;
        WeatherSystem.OnExitWeatherZoneEvent += OnExitRainZone;
        WeatherSystem.OnBreakEvent += OnExitRainZone;
        LocalPlayer.OnChangePosEvent += UpdateCaveState;
        LocalPlayer.OnWaterEvent += UpdateWaterState;
        DropZoneView.OnDropEvent += OnDropItem;
    }

    protected override void OnFrame()
    {
        if (WorldEntity.IsGameReady)
            SetState(ref isNight, LightDayNight.Instance is { timesOfDay: LightDayNight.TimesOfDay.Night });
    }

    protected override void OnDestroy()
    {
        AudioManager.Existing.OrNull()?.StopAmbient();
        AudioManager.Existing.OrNull()?.StopMusic();
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    static IEnumerator RepeatMusic()
    {
        var second = Wait.Seconds(1);
        while (GameDataBase.Instance.worldSceneMusic is { Length: > 0 } tracks)
        {
            Audio.PlayMusic(ArrayUtil.GetRandomElement(tracks), looping: false);
            do
                yield return second;
            while (Audio.IsPlayMusic());
            yield return Wait.Seconds(MusicDelaySeconds);
        }
    }

    void OnGameReady()
    {
        StartRoutine(RepeatMusic());
        UpdateAmbience();
    }

    void OnEnterRainZone(int volume, AudioClip? sound)
    {
        if (isRaining || sound is null)
            return;
        isRaining = true;
        Audio.PlayAmbient(sound);
        OnChangeRainZoneSize(volume, sound);
    }

    void OnChangeRainZoneSize(int volume, AudioClip? sound)
    {
        if (isRaining && sound is not null)
            Audio.SetAmbientVolumeRelative(Math.Clamp(volume, 0, MaxRainVolume) / NormalRainVolume);
    }

    void OnExitRainZone() => SetState(ref isRaining, false);

    void UpdateCaveState(Vector3Int pos) => SetState(ref isInsideCave, IsBelowSurface(pos));

    void UpdateWaterState(bool isInWater) => SetState(ref isInsideWater, isInWater);

    void SetState(ref bool state, bool value)
    {
        if (state == value)
            return;
        state = value;
        UpdateAmbience();
    }

    void UpdateAmbience()
    {
        if (isRaining)
            return;
        var sounds = GameDataBase.Instance;
        var open = WorldEntity.Instance?.biome?.ambience ?? (isNight ? sounds.nightAmbient : sounds.forestAmbient).FirstOrDefault();
        var clip = isInsideWater ? sounds.underwaterAmbient.FirstOrDefault() : isInsideCave ? sounds.caveAmbient.FirstOrDefault() : open;
        // Where night sounds like day, the loop goes on.
        if (Audio.audioSourceAmbient is not { IsPlaying: true } source || source.Clip != clip)
            Audio.PlayAmbient(clip);
        Audio.SetAmbientVolumeRelative(1);
    }
}
