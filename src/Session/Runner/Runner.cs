using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// The local player's end of a session: starts single player, hosts or joins, owns the networked objects, runs the ticks, and sends calls and data.
/// Put it on its own scene object, which survives scene loads and is destroyed when the runner shuts down.
/// </summary>
public sealed partial class Runner : Component, ILinkOwner
{
    public const int TickRate = 60;

    /// <summary>Seconds between two ticks.</summary>
    public const float TickDelta = 1f / TickRate;

    /// <summary>Bounds the set of logged warnings, since remote peers can trigger any number of distinct ones.</summary>
    const int MostWarnings = 1000;

    static readonly List<Runner> live = [];
    readonly List<PlayerRef> players = [];
    readonly HashSet<string> warnings = [];

    /// <summary>Copy-on-write, so that listeners can be added or removed during a callback.</summary>
    IRunnerListener[] listeners = [];

    /// <summary>All runners that have not shut down. Copy it before shutting them down in a loop.</summary>
    public static IReadOnlyList<Runner> Live => live;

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
    internal WireWriter? Outbox => IsRunning && !isMoving ? link?.Outbox : null;

    internal Traffic Traffic => link?.Traffic ?? default;

    public bool IsActive(PlayerRef player) => players.Contains(player);

    public void AddListener(IRunnerListener listener)
    {
        if (!listeners.Contains(listener))
            listeners = [.. listeners, listener];
    }

    public void RemoveListener(IRunnerListener listener) => listeners = [.. listeners.Where(known => known != listener)];

    /// <summary>Opens or closes the session to new players. Master only.</summary>
    public void SetOpen(bool open) => ChangeSession(Session with { IsOpen = open });

    /// <summary>Replaces the properties published in the session list. Master only.</summary>
    public void SetProperties(IReadOnlyDictionary<string, object> properties) => ChangeSession(Session with { Properties = properties });

    /// <summary>Disconnects a player, who receives the reason. Master only.</summary>
    public void Kick(PlayerRef player, string why = "Removed by the host")
    {
        if (!IsMaster || player == LocalPlayer || Outbox is not { } outbox)
            return;
        var message = outbox.Begin(MessageKind.Kick);
        outbox.Number(player.Number);
        outbox.Text(why);
        outbox.End(message);
    }

    protected override void OnCreate()
    {
        live.Add(this);
        FrameLoop.Network += Step;
    }

    protected override void OnDestroy()
    {
        End(ShutdownReason.Ok);
        FrameLoop.Network -= Step;
        live.Remove(this);
    }

    internal void WarnOnce(string text)
    {
        if (warnings.Count < MostWarnings && warnings.Add(text))
            Log.Warning(text);
    }

    void ChangeSession(SessionInfo changed)
    {
        if (!IsMaster)
        {
            WarnOnce("Only the master can change the session");
            return;
        }
        if (changed.Check() is { } fault)
        {
            Log.Error($"The session was not changed: {fault}");
            return;
        }
        Session = changed;
        if (Outbox is not { } outbox)
            return;
        var message = outbox.Begin(MessageKind.Session);
        changed.Write(outbox);
        outbox.End(message);
    }

    /// <summary>Calls every listener, even if one of them throws.</summary>
    void Notify<T>(Action<IRunnerListener, Runner, T> notice, T value)
    {
        foreach (var listener in listeners)
        {
            try
            {
                notice(listener, this, value);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
