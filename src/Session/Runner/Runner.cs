using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// One player's part in one session: it starts alone, hosts or joins, keeps the shared objects, runs the ticks and carries calls and data.
/// Put it on an object of its own; that object survives scene loads and goes when the runner shuts down.
/// </summary>
public sealed partial class Runner : Component, ILinkOwner
{
    public const int TickRate = 60;

    /// <summary>Seconds between two ticks.</summary>
    public const float TickDelta = 1f / TickRate;

    /// <summary>Others can cause new ones without end.</summary>
    const int MostWarnings = 1000;

    static readonly List<Runner> live = [];
    readonly List<PlayerRef> players = [];
    readonly HashSet<string> warnings = [];

    /// <summary>Replaced at each change, so that listeners may come and go inside a notice.</summary>
    IRunnerListener[] listeners = [];

    /// <summary>All runners that have not shut down. Copy it before shutting them down in a loop.</summary>
    public static IReadOnlyList<Runner> Live => live;

    /// <summary>In a session, alone or with others.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>In a session that others can be in; false for one who plays alone.</summary>
    public bool IsOnline => IsRunning && options.Mode is not StartMode.Single;

    /// <summary>This player decides what concerns the whole session.</summary>
    public bool IsMaster => IsRunning && LocalPlayer == MasterPlayer;

    public PlayerRef LocalPlayer { get; private set; }

    public PlayerRef MasterPlayer { get; private set; }

    /// <summary>Everybody in the session, the local player included.</summary>
    public IReadOnlyList<PlayerRef> ActivePlayers => players;

    /// <summary>There is somebody to send to.</summary>
    public bool HasConnections => Outbox is not null && players.Count > 1;

    /// <summary>The session as the list shows it.</summary>
    public SessionInfo Session { get; private set; } = new();

    /// <summary>Where messages to the others go, or null when nobody can get any: alone, or while the session moves.</summary>
    internal WireWriter? Outbox => IsRunning && !isMoving ? link?.Outbox : null;

    internal Traffic Traffic => link?.Traffic ?? default;

    public bool IsActive(PlayerRef player) => players.Contains(player);

    public void AddListener(IRunnerListener listener)
    {
        if (!listeners.Contains(listener))
            listeners = [.. listeners, listener];
    }

    public void RemoveListener(IRunnerListener listener) => listeners = [.. listeners.Where(known => known != listener)];

    /// <summary>The master opens the session to newcomers or closes it.</summary>
    public void SetOpen(bool open) => ChangeSession(Session with { IsOpen = open });

    /// <summary>The master replaces the properties that the session list shows.</summary>
    public void SetProperties(IReadOnlyDictionary<string, object> properties) => ChangeSession(Session with { Properties = properties });

    /// <summary>The master removes a player, who is told why.</summary>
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
            WarnOnce("Only the master changes the session");
            return;
        }
        if (changed.Check() is { } fault)
        {
            Log.Error($"The session stays as it was: {fault}");
            return;
        }
        Session = changed;
        if (Outbox is not { } outbox)
            return;
        var message = outbox.Begin(MessageKind.Session);
        changed.Write(outbox);
        outbox.End(message);
    }

    /// <summary>One faulty listener must not keep the notice from the others.</summary>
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
