/*
 * Turns what reaches a networked player object into text lines that tests compare peer by peer. A
 * remote call is declared as a partial method whose attribute sets receivers, permitted senders
 * and rate; the handler with the same name after "On" notes its arrival, as OnSay does for Say.
 * Handlers that take a CallInfo also note the sender's id.
 */
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session.Player;

/// <summary>A player object.</summary>
public partial class Walker : NetworkBehaviour
{
    public List<string> Events { get; } = [];

    [Networked(Capacity = 8)]
    public partial string Nick { get; set; }

    [Networked(MasterOnly = true)]
    public partial string Guid { get; set; }

    [Networked]
    public partial Vector3 Goal { get; set; }

    [Networked]
    public partial bool IsLoaded { get; set; }

    [Networked]
    public partial Cart? Ride { get; set; }

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Crowd)]
    public partial void Say([MaxLength(Protocol.MaxCallBytes)] string text);

    [RemoteCall(To.StateAuthority, From = From.Anyone, Rate = Rate.Crowd)]
    public partial void Hit(int damage);

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Crowd)]
    public partial void Dress(string hat, int[] colours);

    [RemoteCall(To.Others, From = From.Anyone, Rate = Rate.Crowd)]
    public static partial void Wave(Runner runner, Walker who);

    [RemoteCall(To.Player, From = From.Anyone, Rate = Rate.Crowd)]
    public static partial void Whisper(Runner runner, PlayerRef to, Walker? who, string text);

    [RemoteCall(To.AllInOrder, From = From.Anyone, Rate = Rate.Crowd)]
    public partial void Vote([InRange(int.MinValue, int.MaxValue)] int number);

    [RemoteCall(To.Nearby, From = From.Anyone, Rate = Rate.Crowd, Radius = 20)]
    public partial void Stomp();

    [RemoteCall(To.Nearby, From = From.Anyone, Rate = Rate.Crowd, Radius = 20, ReceiversOnly = true)]
    public static partial void Bang(Runner runner, Vector3 position, Walker witness);

    [RemoteCall(To.Nearby, From = From.Anyone, Rate = Rate.Crowd, Radius = 20, ReceiversOnly = true)]
    public static partial void Ring(Runner runner, Vector3Int cell, Walker witness);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Crowd)]
    public partial void Report();

    /// <summary>
    /// One argument out of bounds voids the whole call: a pitch of 1.5 or four claps is ignored by
    /// receivers.
    /// </summary>
    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Rare)]
    public partial void Cheer([InRange(-1, 1)] float pitch, [MaxLength(3)] int[] claps, Vector3 at);

    /// <summary>
    /// Static because a whisper may concern no walker and so have no Events list to go to. Runners
    /// in one process share it.
    /// </summary>
    public static List<string> Whispers { get; } = [];

    public int Ticks { get; private set; }

    /// <summary>
    /// With Nick unset the line is "spawned " with its trailing space, which exact comparisons must
    /// include.
    /// </summary>
    protected override void Spawned() => Events.Add($"spawned {Nick}");

    /// <summary>In blocks per second along x.</summary>
    public float Speed { get; set; }

    protected override void NetworkTick()
    {
        Ticks++;
        // Scaling by the tick length makes Speed independent of the tick rate: 4 blocks per second
        // with ticks of 0.05 seconds moves 0.2 per tick. At zero, Transform is not written at all.
        if (Speed != 0)
            Transform.Position += new Vector3(Speed * Runner.TickDelta, 0, 0);
    }

    void OnNickChanged(string previous, string current) => Events.Add($"{previous} is now {current}");

    void OnSay(string text, CallInfo call) => Events.Add($"{call.Sender.Id}: {text}");

    void OnVote(int number, CallInfo call) => Events.Add($"{call.Sender.Id} votes {number}");

    void OnStomp() => Events.Add("stomp");

    /// <summary>
    /// A static call has no walker of its own, so the line goes to the witness passed along.
    /// </summary>
    static void OnBang(Vector3 position, Walker witness) => witness.Events.Add("bang");

    static void OnRing(Vector3Int cell, Walker witness) => witness.Events.Add("ring");

    void OnReport() => Events.Add("report");

    void OnCheer(float pitch, int[] claps, Vector3 at) => Events.Add("cheer");

    void OnHit(int damage) => Events.Add($"hit {damage}");

    void OnDress(string hat, int[] colours) => Events.Add($"{hat} in {string.Join('+', colours)}");

    static void OnWave(Walker who, CallInfo call) => who.Events.Add($"wave from {call.Sender.Id}");

    /// <summary>
    /// Names sender and receiver, since the list is shared: "2 to 1 about nobody: hi" is player 2
    /// whispering to player 1 without a walker.
    /// </summary>
    static void OnWhisper(Walker? who, string text, CallInfo call) =>
        Whispers.Add($"{call.Sender.Id} to {call.Runner!.LocalPlayer.Id} about {(who is null ? "nobody" : who.Nick)}: {text}");
}
