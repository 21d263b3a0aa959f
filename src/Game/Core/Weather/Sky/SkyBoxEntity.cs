using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Turns the sun and moon around the player, fades the stars and aims the light, all by the clock. <see cref="SkyBuilder"/> creates its objects.</summary>
public sealed partial class SkyBoxEntity : Component
{
    /// <summary>Between these fractions of the day the light follows the sun; otherwise the moon.</summary>
    const float Dawn = 0.18f;
    const float Dusk = 0.82f;

    /// <summary>From this sync interval on, in seconds, the light turns smoothly instead of jumping.</summary>
    const float MinSmoothInterval = 3;
    const float TurnSeconds = 0.6f;

    /// <summary>If the clock gets this far ahead of the light (a fraction of the day), it was set or fast-forwarded, and the light follows at once.</summary>
    const float MaxLightLag = 0.01f;

    /// <summary>Pivots that turn about their x axis. The first child of each is the disc.</summary>
    public SceneObject? sun, moon;

    public SceneObject? stars;

    /// <summary>Its forward direction is that of the light's rays.</summary>
    public Transform? directionalLight;

    /// <summary>Light color by the fraction of the day.</summary>
    public Gradient lightGradient = Color.White;

    /// <summary>In seconds. The light stands still in between, so that shadow edges don't shimmer.</summary>
    public float syncLightPositionInterval = MinSmoothInterval;

    internal SkyData data = null!;

    bool _lightIsAttachedToSun = true;
    float _syncLightPositionTime;
    float _realtime, _offset, _alpha;
    float _syncedRealtime = float.NegativeInfinity;
    MeshRenderer? _starsMeshRender;
    Transform? _sunQuadTransform, _moonQuadTransform;
    Routine? _lightTurn;

    /// <summary>Unit vector towards the sun, also while it is below the horizon.</summary>
    public Vector3 SunDirection => _sunQuadTransform?.Forward ?? Vector3.UnitY;

    public void ForceSyncLightPosition() => SyncLightPosition();

    /// <summary>Aims the light away from the sun by day and from the moon by night.</summary>
    public void SyncLightPosition() => AimLight(isSmooth: syncLightPositionInterval >= MinSmoothInterval);

    protected override void OnEnable() => WorldEntity.OnDayLightEvent += ForceSyncLightPosition;

    protected override void OnDisable() => WorldEntity.OnDayLightEvent -= ForceSyncLightPosition;

    protected override void OnStart()
    {
        _sunQuadTransform = sun?.Transform.Children[0];
        _moonQuadTransform = moon?.Transform.Children[0];
        _starsMeshRender = stars?.Get<MeshRenderer>();
    }

    protected override void OnPhysicsStep()
    {
        if (ServerScene.IsHeadLessServer)
        {
            Enabled = false;
            return;
        }
        if (WorldEntity.Instance.OrNull()?.biome is { } biome)
        {
            moon?.SetActive(biome.enableMoon);
            sun?.SetActive(biome.enableSun);
            stars?.SetActive(biome.enableStar);
        }
        if (LightDayNight.Instance is not { } clock)
            return;
        (_realtime, _offset, _alpha) = (clock.realtimeCurrent, clock.skyboxOffset, clock.starsAlpha);
        sun?.Transform.LocalEuler = new(_realtime * 360 + 90, 0, 0);
        moon?.Transform.LocalEuler = new(_realtime * 360 - 90, 0, 0);
        FadeStars();
        UpdateLight();
    }

    protected override void OnLateFrame()
    {
        if (PlayerEntity.Instance.OrNull() is { } player)
            Transform.Position = player.Transform.Position;
        ApplyAtmosphere();
    }

    void FadeStars()
    {
        _starsMeshRender?.Enabled = _alpha > 0;
        if (VisualSystem.Instance.isBloomActive)
            RenderUtil.SetAlphaLit(_starsMeshRender, _alpha);
        else
            RenderUtil.SetAlpha(_starsMeshRender, _alpha);
    }

    void UpdateLight()
    {
        _lightIsAttachedToSun = _realtime is > Dawn and < Dusk;
        if (PlayerEntity.Instance.OrNull() is null || WorldEntity.Instance is null || MathF.Abs(_realtime - _syncedRealtime) > MaxLightLag)
            AimLight(isSmooth: false);
        else if (_syncLightPositionTime < Time.Now)
            SyncLightPosition();
    }

    void AimLight(bool isSmooth)
    {
        if (directionalLight is null || (_lightIsAttachedToSun ? _sunQuadTransform : _moonQuadTransform) is not { } disc)
            return;
        _syncLightPositionTime = Time.Now + syncLightPositionInterval;
        _syncedRealtime = _realtime;
        var target = disc.Rotation * Angles.FromEuler(0, 180, 0);
        StopRoutine(_lightTurn);
        if (isSmooth)
            _lightTurn = StartRoutine(TurnLight(directionalLight, target));
        else
            directionalLight.Rotation = target;
    }

    static IEnumerator TurnLight(Transform light, Quaternion target)
    {
        var start = light.Rotation;
        for (var elapsed = 0f; elapsed < TurnSeconds;)
        {
            yield return Wait.EndOfFrame;
            elapsed += Time.Delta;
            light.Rotation = Quaternion.Lerp(start, target, Math.Min(elapsed / TurnSeconds, 1));
        }
    }
}
