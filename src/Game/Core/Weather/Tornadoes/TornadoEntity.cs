namespace Tamberlyn.Game;

/// <summary>
/// A tornado. Every peer moves its own copy over the height map and stops it at obstacles; the master picks each new direction
/// and sends it together with its position.
/// </summary>
public sealed partial class TornadoEntity : Component
{
    public const string Path = "Prefabs/Weather/TornadoPrefab";

    /// <summary>Limits the messages of a tornado that is blocked on all sides.</summary>
    const float MinSecondsBetweenTurns = 0.25f;

    const float SpinDegreesPerSecond = 150;

    AudioSource _audioSource = null!;
    float _height;
    bool _waitingRedirrect;
    float lastTurnTime;
    float nextTurnTime;

    /// <summary>Raised on the master with the id and the current direction when the tornado needs a new one.</summary>
    public event Action<int, Vector2>? RedirectionRequired;

    public TornadoState State { get; private set; }

    /// <summary>Sound and damage settings.</summary>
    public TornadoData? Settings { get; private set; }

    public static void Register() => Template.Register(Path, static () =>
    {
        var tornado = LoopingEffect.Load("Tornado").Create();
        tornado.Add<AudioSource>();
        tornado.Add<TornadoEntity>();
        return tornado;
    });

    /// <param name="data">Sound and damage. Null if this peer doesn't know the weather that spawned the tornado.</param>
    public void Init(TornadoState state, TornadoData? data)
    {
        (State, Settings) = (state, data);
        Transform.LocalScale = new Vector3(state.Size);
        SetPosition(state.Position);
        SetDirection(state.Direction);
        ScheduleTurn();
        // The volume is faded here; the source only pans.
        _audioSource = Get<AudioSource>()!;
        (_audioSource.Clip, _audioSource.Loop, _audioSource.Volume) = (data?.tornadoSound, true, 0);
        (_audioSource.SpatialBlend, _audioSource.MinDistance) = (1, _audioSource.MaxDistance);
        _audioSource.Play();
    }

    public void SetPosition(Vector2 position)
    {
        _height = GetGroundHeight(position);
        MoveTo(position);
    }

    public void SetDirection(Vector2 direction)
    {
        (_waitingRedirrect, lastTurnTime) = (false, Time.Now);
        State = State with { Direction = direction.Length() > 1e-5f ? Vector2.Normalize(direction) : Vector2.Zero };
    }

    protected override void OnFrame()
    {
        Transform.LocalRotation = Angles.FromEuler(0, Time.Now * SpinDegreesPerSecond % 360, 0);
        if (!NetworkManager.Instance.Exists())
            return;
        if (!_waitingRedirrect)
            Move();
        UpdateVolume();
        if (!NetworkManager.IsMasterClient)
            return;
        UpdateEffects();
        if (Time.Now >= nextTurnTime)
        {
            ScheduleTurn();
            _waitingRedirrect = true;
        }
        if (_waitingRedirrect && Time.Now >= lastTurnTime + MinSecondsBetweenTurns)
            RedirectionRequired?.Invoke(State.Id, State.Direction);
    }

    static float GetGroundHeight(Vector2 position) => Math.Clamp(PerlinNoise.GetHeightMap((int)MathF.Round(position.X), (int)MathF.Round(position.Y)) + 1,
        WeatherSystem.Biome.waterLevel, WorldConstants.WorldBlockSizeY - 1);

    void ScheduleTurn() =>
        nextTurnTime = Settings is { redirectionInterval: var range } ? Time.Now + new FloatRange(range.X, range.Y).PickRandom() : float.PositiveInfinity;

    void Move()
    {
        var ahead = State.Position + State.Direction;
        _waitingRedirrect = !CanEnter(ahead);
        if (_waitingRedirrect)
            return;
        // After a long frame it must not pass the column that was checked.
        var step = Math.Min(State.Speed * Time.Delta, 1);
        _height = float.Lerp(_height, GetGroundHeight(ahead), step);
        MoveTo(State.Position + State.Direction * step);
    }

    bool CanEnter(Vector2 position) => TornadoState.IsInsideWorld(position) && GetGroundHeight(position) is var ground
        && Math.Abs(ground - _height) <= State.MaxStepUp && (State.CanClimbMountains || ground <= WeatherSystem.MountainLevel);

    void MoveTo(Vector2 position)
    {
        State = State with { Position = position };
        Transform.Position = new Vector3(position.X, _height, position.Y);
    }

    void UpdateVolume()
    {
        if (Settings is { soundDistance: > 0 and var range } && PlayerEntity.Instance.OrNull() is { } player)
            _audioSource.Volume = Math.Max(1 - Vector3.Distance(Transform.Position, player.Transform.Position) / range, 0) * SettingsManager.SoundVolume;
    }
}
