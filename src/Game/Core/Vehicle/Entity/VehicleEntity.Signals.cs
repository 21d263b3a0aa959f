/*
 * Each switch method sends the opposite of its local state to all peers, and the state changes
 * only when the matching handler runs and accepts the caller. The handler then stores the value
 * and passes it to the sound, the visual or both. SetUpSounds creates the audio sources and must
 * run before UpdateSounds, which Render calls each frame to set volume and engine pitch.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Sounds, and the switches of horn, turn signal, alarm and lights. A peer that joins later starts with all switches off.</summary>
public sealed partial class VehicleEntity
{
    const float MinEngineVolume = 0.25f;
    const float IdlePitch = 0.8f, FullLoadPitch = 1.5f;

    // In blocks.
    const float FullVolumeDistance = 4, AudibleDistance = 48;

    AudioSource? movementAudio, alarmAudio, signalAudio, hornAudio, burningAudio;

    public bool IsHornPlaying => hornAudio is { IsPlaying: true };

    public void SetSignalLPC() => SetSignalRPC(!state.bSignal);

    public void SetAlarmLPC() => SetAlarmRPC(!state.bAlarm);

    public void SetLightLPC() => SetLightsRPC(!state.bLight);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public partial void HornRPC();

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    private partial void SetSignalRPC(bool isOn);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    private partial void SetAlarmRPC(bool isOn);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    private partial void SetLightsRPC(bool isOn);

    /// <summary>
    /// Calls Play only on a stopped source, so it can be called every frame. A null source is
    /// ignored.
    /// </summary>
    static void SetPlaying(AudioSource? source, bool isPlaying)
    {
        if (!isPlaying)
            source?.Stop();
        else if (source is { IsPlaying: false })
            source.Play();
    }

    void ShowSignal(bool isOn)
    {
        // The assignment inside the argument stores the switch even if the source does not exist
        // yet.
        SetPlaying(signalAudio, state.bSignal = isOn);
        visual?.SetSignal(isOn);
    }

    void ShowAlarm(bool isOn)
    {
        SetPlaying(alarmAudio, state.bAlarm = isOn);
        visual?.SetAlarm(isOn);
    }

    /// <summary>
    /// A local call passes without an ownership check. A remote sender must resolve to a player who
    /// owns this vehicle, so an unknown sender is refused.
    /// </summary>
    bool IsFromOwner(CallInfo call) => call.IsLocal || PlayerEntity.GetPlayerByRef(call.Sender) is { } sender && IsOwnedBy(sender);

    void OnHornRPC(CallInfo call)
    {
        if (IsFromOwner(call) && NetworkManager.AllowsEffect(call))
            hornAudio?.Play();
    }

    void OnSetSignalRPC(bool isOn, CallInfo call)
    {
        if (IsFromOwner(call))
            ShowSignal(isOn);
    }

    void OnSetAlarmRPC(bool isOn, CallInfo call)
    {
        if (IsFromOwner(call))
            ShowAlarm(isOn);
    }

    void OnSetLightsRPC(bool isOn, CallInfo call)
    {
        if (!IsFromOwner(call))
            return;
        state.bLight = isOn;
        visual?.SetLights(isOn);
    }

    void SetUpSounds(VehicleData tuning)
    {
        movementAudio = AddSource(tuning.movementOverride ?? settings.defaultMovementSound);
        alarmAudio = AddSource(tuning.alarmOverride ?? settings.defaultAlarmSound);
        signalAudio = AddSource(tuning.signalOverride ?? settings.defaultSignalSound);
        // Does not loop, because no switch ever stops the horn: each accepted call plays the clip
        // once.
        hornAudio = AddSource(tuning.hornOverride ?? settings.defaultHornSound, loops: false);
        burningAudio = AddSource(settings.burningSound);
    }

    AudioSource AddSource(AudioClip? clip, bool loops = true)
    {
        var source = SceneObject.Add<AudioSource>();
        (source.PlayOnEnable, source.Loop, source.Clip) = (false, loops, clip);
        (source.SpatialBlend, source.MinDistance, source.MaxDistance) = (1, FullVolumeDistance, AudibleDistance);
        return source;
    }

    /// <summary>
    /// Relies on Render having refreshed isMovingCache earlier in the same frame.
    /// </summary>
    void UpdateSounds(VehicleData tuning)
    {
        var volume = SettingsManager.SoundVolume;
        alarmAudio!.Volume = signalAudio!.Volume = hornAudio!.Volume = burningAudio!.Volume = volume;
        // The larger of the driving and lifting ratios; a vehicle without vertical speed skips the
        // division by zero. At 10 of 20 blocks per second the load is 0.5, which gives a pitch of
        // 1.15.
        var load = Math.Max(VelocityRatio, tuning.maxVerticalVelocity > 0 ? Math.Abs(state.accumulatedHeight) / tuning.maxVerticalVelocity : 0);
        // Can exceed 1, because steering is limited to maxSteer times steerMultiplier; the clamp
        // below caps the volume.
        var steeringLoad = state.accumulatedSteering / tuning.maxSteer;
        movementAudio!.Volume = state.isMovingCache ? Math.Clamp(Math.Max(load, steeringLoad), MinEngineVolume, 1) * volume : 0;
        movementAudio.Pitch = float.Lerp(IdlePitch, FullLoadPitch, load);
        // A parked vehicle must not occupy one of the sound device's voices.
        SetPlaying(movementAudio, state.isMovingCache || IsActiveVehicle);
    }
}
