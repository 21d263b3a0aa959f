/*
 * Sends a host everything that a client can send, in plausible, extreme and malformed form, and
 * checks that the world, the chest and the other players stay as they were. SendEveryCall finds
 * the calls by reflection and FillWith makes up their arguments. SayAndWait then marks the end of
 * the stream with a chat line, so the peers are examined only after they have received what came
 * before it. The expected state, such as the world hash, has to be read before the sending starts.
 */
using System.Reflection;
using System.Runtime.InteropServices;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

/// <summary>The test's own game is the hostile client. The host and an honest player are real processes.</summary>
public sealed class HostileClientTests : GuestTest
{
    [Fact]
    public void A_client_that_sends_every_call_changes_nothing_without_the_right_and_stalls_nobody()
    {
        var host = Host();
        var home = $"teleport {host.Read("cell")}";
        // The chest is left open after the stones went in, so the test also covers a container
        // that is in use.
        host.Drive($"{home}\nset-block ~2 ~ ~ chest\nopen-chest ~2 ~ ~\nclose-chest stone 5\nopen-chest ~2 ~ ~");
        var honest = JoinProcess();
        var (nick, honestId) = (honest.Read("nickname"), honest.Read("user-id"));
        honest.Drive($"{home}\ngive glassBlue 9\nleave\nwait-for scene {SceneUtil.LobbyScene}");
        Join();
        Drive(home);
        var forged = Local.GenerateSaveData();
        // The save carries the honest player's id but comes from this client. If the host stored
        // it, the honest player would return without the glass.
        forged.id = honestId;
        Runner.SendReliable(Runner.MasterPlayer, new(0, 0, 0, NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY), BinarySerializer.Serialize(forged));
        SayAndWait("forged", host);
        honest.Drive($"join {WorldName}\nwait-for world = ready\nexpect slot 1 = \"glassBlue 9\"\n{home}");
        Drive("wait-for players = 3");
        host.AllowError("was ignored");
        honest.AllowError("was ignored");
        const string Hash = "world-hash ~-8 ~-4 ~-8 ~8 ~4 ~8";
        host.Drive($"wait-for {Hash} != none");
        var hash = host.Read(Hash);

        // Calls also run on the caller, whose own game may suffer.
        LogGuard.Allow("");
        // One believable value for each of several types, so that some calls get past simple range
        // checks. Types that are missing here are filled with zeros.
        object[] plausible = [true, honestId, PlayerCell + new Vector3Int(2, 0, 0), new ulong[] { 1ul << 48 | 1 << 8 }, 0.9f];
        foreach (var target in Runner.ActivePlayers.Where(static player => player != Runner.LocalPlayer).ToArray())
        {
            SendEveryCall(target, type => Array.Find(plausible, value => value.GetType() == type) ?? FillWith(type, 0));
            foreach (var pattern in (byte[])[0x7F, 0xFE, 0x01])
                SendEveryCall(target, type => FillWith(type, pattern));
        }
        // An empty message, a few stray bytes and two well-formed ones with impossible contents,
        // so both the decoding and the handling of the result are exercised.
        foreach (var data in (byte[][])[[], [1, 2, 3], BinarySerializer.Serialize(new[] { -1, int.MaxValue }), BinarySerializer.Serialize(new object[] { -1, (byte)0, (ushort)9999 })])
        {
            foreach (var kind in (int[])[NetworkManager.BULK_UPDATE_BLOCK_STREAM_KEY, NetworkManager.RECIEVE_TICK_BLOCK_DATA_STREAM_KEY])
                Runner.BroadcastReliable(new(0, 0, 0, kind), data);
            foreach (var kind in (int[])[NetworkManager.REQUEST_CHANGES_STREAM_KEY, NetworkManager.VIRTUAL_CHUNK_REQUEST_STREAM_KEY, NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY])
                Runner.SendReliable(Runner.MasterPlayer, new(0, 0, 0, kind), data);
        }
        NetworkManager.SendVirtualChunkRequest([.. Enumerable.Range(0, ChunkProvider.Chunks!.Length)]);
        NetworkManager.RPC_ReceiveChatMessageEvent(Runner, $"{nick}: impersonated");
        // Tries to add players, half of them owned by this client and half by nobody. The count of
        // three below shows that none remained.
        for (var i = 0; i < 20; i++)
            Runner.Spawn(PlayerTemplate.Path, default, Quaternion.Identity, i % 2 == 0 ? Runner.LocalPlayer : default);
        SayAndWait("done", host, honest);

        foreach (var peer in (GameProcess[])[host, honest])
        {
            // Both peers are asked, because a change could reach the honest player directly even
            // if the host ignored it.
            peer.Drive($"expect world = ready\nexpect players = 3\nexpect admin = false\nexpect muted = false\nexpect hour < 18\nexpect chest ~2 ~ ~ = \"stone 5\"\nwait-for {Hash} = {hash}");
            Assert.DoesNotMatch("impersonated|banned", peer.Read("chat-log"));
        }

        // A muted client that sends anyway is not heard, but its block change is seen.
        host.Drive($"console \"mute {Player.Nickname}\"");
        Drive("wait-for muted = true");
        NetworkManager.RPC_ReceiveChatMessageEvent(Runner, $"{Player.Nickname}: unheard");
        Drive("set-block ~ ~3 ~ stone\nwait 0.1");
        honest.Drive("wait-for block ~ ~3 ~ = stone\nset-block ~ ~4 ~ stone");
        Assert.DoesNotContain("unheard", honest.Read("chat-log"));
        host.Drive("wait-for block ~ ~4 ~ = stone");

        // A flood of block changes waits at the server, and the others play on, even from the same address.
        var flood = BlockChange.Write([.. Enumerable.Range(0, 16_000).Select(static i => new BlockChange(PlayerCell + new Vector3Int(i % 40 - 20, 10 + i / 1600, i / 40 % 40 - 20), 0, BlockDataBase.TorchID))]);
        // Sends 60 messages with 16,000 changes each, 960,000 in all. Within one message each
        // change has a cell of its own, in a box of 40 by 40 by 10.
        for (var i = 0; i < 60; i++)
            Runner.SendReliable(Runner.MasterPlayer, new(0, 0, 0, NetworkManager.REQUEST_CHANGES_STREAM_KEY), flood);
        RunFrames(100);
        honest.Drive("set-block ~ ~5 ~ stone");
        host.Drive("wait-for block ~ ~5 ~ = stone");
    }

    /// <summary>Calls every static RPC of the game, with the target as each player argument.</summary>
    static void SendEveryCall(PlayerRef target, Func<Type, object?> createArgument)
    {
        var victim = PlayerEntity.GetPlayerByRef(target);
        // Calls are found by their attribute, so a new one is covered without any change here. The
        // assertion below guards against a search that finds nothing.
        var calls = typeof(NetworkManager).Assembly.GetTypes().SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(static method => method.IsDefined(typeof(RemoteCallAttribute))).ToList();
        Assert.Contains(calls, static call => call.Name == nameof(NetworkManager.RPC_MutePlayer));
        foreach (var call in calls)
        {
            // A parameter takes the first of the known objects that fits its type, and a missing
            // victim fits none. Only the rest are made up.
            object?[] arguments = [.. call.GetParameters().Select(parameter => parameter.ParameterType is var type
                && Array.Find<object?>([Runner, target, victim, victim?.Object], type.IsInstanceOfType) is { } known ? known : createArgument(type))];
            try
            {
                // Reflection wraps what a call throws. Catching it here lets the remaining calls
                // go out even if one fails on this side.
                call.Invoke(null, arguments);
            }
            catch (TargetInvocationException) { }
        }
        RunFrames();
    }

    /// <summary>A value whose every byte is the pattern: a huge number for 0x7F, a negative one for 0xFE. The session layer itself refuses NaN and undefined enums.</summary>
    static object? FillWith(Type type, byte pattern)
    {
        if (type == typeof(string))
            return new string((char)pattern, 50);
        if (type == typeof(bool))
            return pattern != 0;
        // Bytes of the pattern would rarely form a defined value, so the last defined one is used.
        if (type.IsEnum)
            return Enum.GetValues(type).Cast<object>().Last();
        if (type.IsArray)
        {
            var array = Array.CreateInstanceFromArrayType(type, 20);
            for (var i = 0; i < array.Length; i++)
                array.SetValue(FillWith(type.GetElementType()!, pattern), i);
            return array;
        }
        // The buffer must be at least as large as any value type asked for, because Box reads the
        // type's full size from it. For an int, 0x7F gives 2139062143 and 0xFE gives -16843010.
        // Other reference types become null.
        var bytes = Enumerable.Repeat(pattern, 256).ToArray();
        return type.IsValueType ? System.Runtime.CompilerServices.RuntimeHelpers.Box(ref MemoryMarshal.GetArrayDataReference(bytes), type.TypeHandle) : null;
    }

    /// <summary>One sender's messages arrive in order, so the peers have then received everything before this line.</summary>
    static void SayAndWait(string text, params GameProcess[] listeners)
    {
        var nick = PlayerEntity.GetPlayerByRef(Runner.LocalPlayer)!.Nickname;
        NetworkManager.RPC_ReceiveChatMessageEvent(Runner, $"{nick}: {text}");
        // Also stops when the connection is gone, since the listeners would then wait in vain. The
        // check below turns that case into a clear failure.
        RunUntil(() => !NetworkManager.IsRunning || listeners.All(listener => listener.Read("chat-log").Contains($"{nick}: {text}")));
        if (!NetworkManager.IsRunning)
            throw listeners[0].Failure("disconnected the client before it had sent everything");
    }
}
