/*
 * Sends the game's remote calls with extreme values, once as a guest and once as the host, and
 * checks that the other players can go on. For each number, the test prepares target objects,
 * builds the arguments of a call from their types through CreateArgument and CreateValue, and lets
 * Send address the matching objects. Send also notes which classes had a target, and
 * AssertReachedAll compares that with the registered calls at the end. In between, the real game
 * processes must still see each other's changes or report their world as ready.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

/// <summary>
/// Sends each registered remote call with extreme arguments, while honest players play on. An error in their logs fails the test. A new call is
/// covered by itself; only a class with a new kind of networked object needs one in <see cref="PrepareObjects"/>.
/// </summary>
public sealed class EveryCallTests : GuestTest
{
    const string World = $"{FlatWorld} mode=Building bots=true";

    /// <summary>
    /// Chosen for the edges of the conversions below: 1e-30 is positive but becomes 0 as an
    /// integer, and 1e15 is beyond an int. NaN is missing because it gets the sender kicked, so the
    /// tests add it last.
    /// </summary>
    static readonly double[] numbers = [0, 1, -1, 20, 1e-30, 1e15, 65_535, float.MaxValue, float.MinValue];

    /// <summary>
    /// Filled by Send, and read by AssertReachedAll at the end of a test.
    /// </summary>
    readonly HashSet<Type> reachedClasses = [];

    /// <summary>Those that end the receiver's session come last.</summary>
    static IEnumerable<RemoteCall> Calls => ForgedCalls.All.OrderBy(ForgedCalls.IsFarewell);

    [Fact]
    public void A_hostile_guest_disturbs_nobody_with_any_call()
    {
        var host = Host(World);
        var home = $"teleport {host.Read("cell")}";
        var honest = JoinProcess();
        host.Drive(home);
        honest.Drive($"{home}\nwait-for players = 2");
        foreach (var peer in (GameProcess[])[host, honest])
            AllowRefusals(peer.AllowError);
        JoinAgain(home);

        var sent = 0;
        foreach (var number in numbers)
            foreach (var victim in Victims)
            {
                host.Drive(PrepareObjects);
                // Gives the new objects time to arrive here, since Send looks for its targets
                // among those that this side knows.
                RunFrames();
                foreach (var call in Calls)
                {
                    // A call may have cost the guest its connection. Without a new one the
                    // remaining calls would reach nobody and the test would pass without trying
                    // them.
                    if (!NetworkManager.IsRunning)
                        JoinAgain(home);
                    sent += Send(call, victim, number, repetitions: number == 1 ? 10 : 1);
                    RunFrames();
                }
                PlayOn(host, honest);
            }
        if (!NetworkManager.IsRunning)
            JoinAgain(home);
        // The master kicks the sender of a NaN, but the server has relayed the others by then.
        foreach (var victim in Victims)
            foreach (var call in Calls)
                sent += Send(call, victim, double.NaN, repetitions: 1);
        // The host and the honest guest remain, and the sender is gone.
        RunUntil(() => host.Read("players") == "2");
        // The lower bound catches a run that passes because hardly anything was sent.
        Assert.InRange(sent, 5000, 100_000);
        AssertReachedAll();

        PlayOn(host, honest);
        const string Hash = "world-hash ~-8 ~-4 ~-8 ~8 ~8 ~8";
        // Compares the blocks around both players, so a change that reached just one of them shows
        // up here.
        honest.Drive($"wait-for {Hash} = {host.Read(Hash)}");
    }

    [Fact]
    public void A_hostile_host_can_send_any_call_and_the_guest_goes_on()
    {
        HostHere(World);
        var guest = JoinProcess();
        AllowRefusals(guest.AllowError);
        Drive("wait-for players = 2");
        LogGuard.Allow("");
        var victim = Victims.Single();
        foreach (var number in numbers.Append(double.NaN))
        {
            Drive(PrepareObjects);
            // Calls that end the guest's session are left out, since more numbers follow. They are
            // sent after this loop, where the guest must end up in the lobby.
            foreach (var call in Calls.Where(static call => !ForgedCalls.IsFarewell(call)))
                Send(call, victim, number, repetitions: 1);
            RunFrames();
            guest.Drive("expect world = ready\nwait 0.1");
        }
        foreach (var call in Calls)
            Send(call, victim, 1, repetitions: 1);
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}");
        AssertReachedAll();
    }

    /// <summary>One object of each class that has remote calls. Earlier rounds may have killed theirs.</summary>
    const string PrepareObjects = """
        spawn pig ~3 ~ ~
        villager robberIdle ~-3 ~ ~
        bot ~ ~ ~3
        vehicle roadster ~6 ~ ~6
        wait-for creatures > 0
        wait-for villagers > 0
        wait-for vehicles > 0
        """;

    /// <summary>
    /// Worked out anew at each use, because players come and go during a test.
    /// </summary>
    static PlayerRef[] Victims => [.. Runner.ActivePlayers.Where(static player => player != Runner.LocalPlayer)];

    /// <summary>
    /// Calls without a class are dropped by OfType. What remains after Except are classes for which
    /// no object was ever found, and the failed assertion lists them by name.
    /// </summary>
    void AssertReachedAll() => Assert.Equal([], Calls.Select(static call => call.Behaviour).OfType<Type>().Except(reachedClasses));

    static void AllowRefusals(Action<string> allow)
    {
        allow("was ignored");
        allow("can't be read");
    }

    static void PlayOn(GameProcess host, GameProcess honest)
    {
        // Covers both directions: the host must see the honest guest's stone, and the guest must
        // see its removal. The cell is air again for the next round.
        honest.Drive("set-block ~ ~5 ~ stone");
        host.Drive("wait-for block ~ ~5 ~ = stone\nset-block ~ ~5 ~ air");
        honest.Drive("wait-for block ~ ~5 ~ = air");
    }

    void JoinAgain(string home)
    {
        LogGuard.Allow("");
        Join();
        Drive(home);
    }

    /// <summary>Returns the number of messages.</summary>
    int Send(RemoteCall call, PlayerRef victim, double number, int repetitions)
    {
        // A call that belongs to a class goes to at most three of its objects, any other call to
        // target 0. Without a matching object the list is empty, nothing is sent and the class
        // doesn't count as reached.
        uint[] targets = call.Behaviour is { } type ? [.. ForgedCalls.FindTargets(Runner, type).Select(static target => target.Id).Take(3)] : [0];
        if (call.Behaviour is not null && targets.Length > 0)
            reachedClasses.Add(call.Behaviour);
        object?[] arguments = [.. call.Parameters.Select(parameter => CreateArgument(parameter, victim, number))];
        var sent = 0;
        // Stops when the outbox is gone, so the result counts messages that were really handed
        // over.
        foreach (var target in targets)
            for (var i = 0; i < repetitions && Runner.Outbox is not null; i++, sent++)
                ForgedCalls.Send(Runner, call, target, victim, arguments);
        return sent;
    }

    static object? CreateArgument(Type type, PlayerRef victim, double number)
    {
        // Gives an empty text for 0, the victim's own name for 1, and otherwise 40 characters that
        // reverse the direction of writing.
        if (type == typeof(string))
            return number switch { 0 => "", 1 => PlayerEntity.GetPlayerByRef(victim)?.Nickname ?? "", _ => new string('\u202E', 40) };
        if (ForgedCalls.IsReference(type))
            return number == 0 ? null : PlayerEntity.GetPlayerByRef(victim)?.Object;
        if (type.GetElementType() is not { } item)
            return CreateValue(type, victim, number);
        // The length follows the number too: empty for 0, six items for 1, twelve for the rest.
        var array = Array.CreateInstance(item, number switch { 0 => 0, 1 => 6, _ => 12 });
        for (var i = 0; i < array.Length; i++)
            array.SetValue(CreateValue(item, victim, number), i);
        return array;
    }

    static object CreateValue(Type type, PlayerRef victim, double number)
    {
        var position = PlayerEntity.GetPlayerByRef(victim)?.Transform.Position ?? default;
        if (type == typeof(PlayerRef))
            return victim;
        if (type == typeof(bool))
            return number > 0;
        // The first value for 0, otherwise the last.
        if (type.IsEnum)
            return Enum.GetValues(type) is var values ? values.GetValue(number == 0 ? 0 : values.Length - 1)! : 0;
        if (type.IsPrimitive)
            return type == typeof(float) ? (float)number : ToInteger(type, number);
        // In the sender's reach for small numbers.
        if (type == typeof(Vector3))
            return Math.Abs(number) <= 20 ? position + new Vector3((float)number / 10) : new Vector3((float)number);
        if (type == typeof(Vector3Int))
            return Vector3Int.CellOf(position) + Vector3Int.One * (int)ToInteger(typeof(int), number);
        // A valid rotation for 1 alone. Other numbers fill the four components below, so 0 gives a
        // quaternion of length zero.
        if (type == typeof(Quaternion) && number == 1)
            return Quaternion.Identity;
        return ForgedCalls.CreateStruct(type, field => CreateValue(field, victim, number));
    }

    /// <summary>The nearest value of the type, and 0 for NaN.</summary>
    static object ToInteger(Type type, double number)
    {
        // The limits are returned as the type's own constants, not converted back: the largest
        // long rounds up as a double, and converting that would overflow. So 1e15 becomes the
        // largest int, and -1 becomes 0 for a ushort. NaN fails both comparisons and reaches the
        // conversion, where it is replaced by 0.
        var (min, max) = (Convert.ToDouble(type.GetField("MinValue")!.GetValue(null)), Convert.ToDouble(type.GetField("MaxValue")!.GetValue(null)));
        return number <= min ? type.GetField("MinValue")!.GetValue(null)! : number >= max ? type.GetField("MaxValue")!.GetValue(null)!
            : Convert.ChangeType(double.IsNaN(number) ? 0 : Math.Truncate(number), type);
    }
}
