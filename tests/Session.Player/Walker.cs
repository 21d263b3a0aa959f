using System.Numerics;

namespace Tamberlyn.Session.Player;

/// <summary>A player object.</summary>
public partial class Walker : NetworkBehaviour
{
    public List<string> Events { get; } = [];

    [Networked(Capacity = 8)]
    public partial string Nick { get; set; }

    [Networked(MasterCanWrite = true)]
    public partial string Guid { get; set; }

    [Networked]
    public partial Vector3 Goal { get; set; }

    [Networked]
    public partial bool IsLoaded { get; set; }

    [Networked]
    public partial Cart? Ride { get; set; }

    [RemoteCall(To.All)]
    public partial void Say(string text);

    [RemoteCall(To.StateAuthority)]
    public partial void Hit(int damage);

    [RemoteCall(To.All, From = From.Owner)]
    public partial void Dress(string hat, int[] colours);

    [RemoteCall(To.Others)]
    public static partial void Wave(Runner runner, Walker who);

    [RemoteCall(To.Player)]
    public static partial void Whisper(Runner runner, PlayerRef to, Walker? who, string text);

    public static List<string> Whispers { get; } = [];

    public int Ticks { get; private set; }

    protected override void Spawned() => Events.Add($"spawned {Nick}");

    /// <summary>In blocks per second along x.</summary>
    public float Speed { get; set; }

    protected override void NetworkTick()
    {
        Ticks++;
        if (Speed != 0)
            Transform.Position += new Vector3(Speed * Runner.TickDelta, 0, 0);
    }

    void OnNickChanged(string previous, string current) => Events.Add($"{previous} is now {current}");

    void OnSay(string text, CallInfo call) => Events.Add($"{call.Sender.Id}: {text}");

    void OnHit(int damage) => Events.Add($"hit {damage}");

    void OnDress(string hat, int[] colours) => Events.Add($"{hat} in {string.Join('+', colours)}");

    static void OnWave(Walker who, CallInfo call) => who.Events.Add($"wave from {call.Sender.Id}");

    static void OnWhisper(Walker? who, string text, CallInfo call) =>
        Whispers.Add($"{call.Sender.Id} to {call.Runner!.LocalPlayer.Id} about {(who is null ? "nobody" : who.Nick)}: {text}");
}
