using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// The local player's end of a session: starts single player, hosts or joins, owns the networked objects, runs the ticks, and sends calls and data.
/// Put it on its own scene object, which survives scene loads and is destroyed when the runner shuts down.
/// </summary>
public sealed partial class Runner : Component, IConnectionListener
{
    public const int TickRate = 60;

    /// <summary>Seconds between two ticks.</summary>
    public const float TickDelta = 1f / TickRate;

    /// <summary>Bounds the set of logged warnings, since remote peers can trigger any number of distinct ones.</summary>
    const int MaxWarnings = 1000;

    static readonly List<Runner> instances = [];
    readonly List<PlayerRef> players = [];
    readonly HashSet<string> warnings = [];

    /// <summary>Copy-on-write, so that listeners can be added or removed during a callback.</summary>
    IRunnerListener[] listeners = [];

    /// <summary>All runners that have not shut down. Copy it before shutting them down in a loop.</summary>
    public static IReadOnlyList<Runner> Instances => instances;

    /// <summary>True while in a session, single player or online.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>True while in a multiplayer session.</summary>
    public bool IsOnline => IsRunning && options.Mode is not StartMode.Single;

    /// <summary>True if the local player is the master, who has authority over session-wide state.</summary>
    public bool IsMaster => IsRunning && LocalPlayer == MasterPlayer;

    public PlayerRef LocalPlayer { get; private set; }

    public PlayerRef MasterPlayer { get; private set; }

    /// <summary>All players in the session, including the local one.</summary>
    public IReadOnlyList<PlayerRef> ActivePlayers => players;

    /// <summary>True if messages can currently be sent to at least one other player.</summary>
    public bool HasConnections => Outbox is not null && players.Count > 1;

    /// <summary>This session's entry in the session list.</summary>
    public SessionInfo Session { get; private set; } = new();

    /// <summary>The buffer of outgoing reliable messages. Null in single player and during host migration.</summary>
    internal WireWriter? Outbox => IsRunning && !isMigrating ? connection?.Outbox : null;

    internal TrafficStats Traffic => connection?.Traffic ?? default;

    public bool IsActive(PlayerRef player) => players.Contains(player);

    public void AddListener(IRunnerListener listener)
    {
        if (!listeners.Contains(listener))
            listeners = [.. listeners, listener];
    }

    public void RemoveListener(IRunnerListener listener) => listeners = [.. listeners.Where(existing => existing != listener)];

    /// <summary>Opens or closes the session to new players. Master only.</summary>
    public void SetOpen(bool open) => ChangeSession(Session with { IsOpen = open });

    /// <summary>Replaces the properties published in the session list. Master only.</summary>
    public void SetProperties(IReadOnlyDictionary<string, object> properties) => ChangeSession(Session with { Properties = properties });

    protected override void OnCreate()
    {
        instances.Add(this);
        FrameLoop.NetworkUpdate += UpdateNetwork;
    }

    protected override void OnDestroy()
    {
        EndSession(ShutdownReason.Ok);
        FrameLoop.NetworkUpdate -= UpdateNetwork;
        instances.Remove(this);
    }

    internal void WarnOnce(string text)
    {
        if (warnings.Count < MaxWarnings && warnings.Add(text))
            Log.Warning(text);
    }

    void ChangeSession(SessionInfo updated)
    {
        if (!IsMaster)
        {
            WarnOnce("Only the master can change the session");
            return;
        }
        if (updated.Validate() is { } error)
        {
            Log.Error($"The session was not changed: {error}");
            return;
        }
        Session = updated;
        if (Outbox is not { } outbox)
            return;
        var message = outbox.BeginMessage(MessageKind.SessionUpdate);
        updated.Write(outbox);
        outbox.EndMessage(message);
    }

    /// <summary>Calls every listener, even if one of them throws.</summary>
    void Notify<T>(Action<IRunnerListener, Runner, T> callback, T value)
    {
        foreach (var listener in listeners)
        {
            try
            {
                callback(listener, this, value);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
