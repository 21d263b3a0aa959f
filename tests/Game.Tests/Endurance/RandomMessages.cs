using System.Diagnostics;
using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>Whatever a modified game could send: calls, block changes, records, positions, properties, objects and authority. Nothing here knows an attack.</summary>
sealed class RandomMessages(Runner runner, Random random)
{
    const int MaxRemembered = 100;
    const int MessagesPerSecond = 600;
    const int MaxMessagesPerFrame = 20;

    /// <summary>One message in so many. The master soon removes a guest who replaces, despawns or gives away its own player object.</summary>
    const int SelfRemovalOdds = 100;

    static readonly FieldInfo connectionOfRunner = typeof(Runner).GetField("connection", BindingFlags.Instance | BindingFlags.NonPublic)!;

    static readonly int[] blockStreams = [NetworkManager.BULK_UPDATE_BLOCK_STREAM_KEY, NetworkManager.RECIEVE_TICK_BLOCK_DATA_STREAM_KEY];

    static readonly int[] downloadStreams =
    [
        NetworkManager.UPDATE_CLIENT_DATA_STREAM_KEY, NetworkManager.SEND_BLOCKS_KEY, NetworkManager.SEND_ROTATIONS_KEY, NetworkManager.SEND_CHESTS_KEY, NetworkManager.SEND_SCRIPTS_KEY,
    ];

    readonly RemoteCall[] calls = [.. ForgedCalls.All.Where(call => runner.IsMaster || call.From is not From.Master).OrderBy(static call => call.Id)];
    readonly RandomValues values = new(runner, random);
    readonly List<Message> sent = [];
    readonly Stopwatch play = Stopwatch.StartNew();

    /// <summary>In a batch. Half of the sessions stay small, because the master soon removes a guest who changes many blocks.</summary>
    readonly int maxBlockChanges = random.Next(2) == 0 ? 10 : 2000;

    int sentCount;

    /// <summary>What the next messages are about, mostly.</summary>
    public Vector3Int Place => values.Place;

    /// <summary>Without their repetitions.</summary>
    public IEnumerable<string> Latest => sent.Select(static message => message.Text);

    /// <inheritdoc cref="RandomValues.ChoosePlace"/>
    public void ChoosePlace(CellBox box) => values.ChoosePlace(box);

    /// <summary>Sends as much as the server relays for a guest. Ends early when the session does.</summary>
    public void SendFor(double seconds, Action runFrame)
    {
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < seconds && runner.Outbox is not null;)
        {
            for (var i = 0; i < MaxMessagesPerFrame && sentCount < play.Elapsed.TotalSeconds * MessagesPerSecond; i++)
                Send();
            runFrame();
            // Leaves some processor time to the other peers.
            Thread.Sleep(5);
        }
    }

    /// <summary>Sends a new message or repeats some of the last ones, which may only work in a row or in great numbers.</summary>
    void Send()
    {
        if (sent.Count > 0 && random.Next(8) == 0)
        {
            var start = random.Next(sent.Count);
            var messages = sent.GetRange(start, Math.Min(random.Next(1, 6), sent.Count - start));
            for (var times = random.Next(4) == 0 ? 20 : 2; times > 0; times--, sentCount += messages.Count)
                foreach (var message in messages.Where(IsAllowed))
                    message.Send();
            return;
        }
        var created = Create();
        while (!RandomPlayOptions.Messages.IsMatch(created.Text) || !IsAllowed(created))
            created = Create();
        created.Send();
        sentCount++;
        sent.Add(created);
        if (sent.Count > MaxRemembered)
            sent.RemoveAt(0);
    }

    /// <summary>A guest is elsewhere only when the test says so, with <see cref="ClaimPosition"/>.</summary>
    bool IsAllowed(Message message) => runner.IsMaster || !message.MovesPlayer;

    /// <summary>Claims that this peer's player is somewhere, until it moves: with a new position or a new player object.</summary>
    public void ClaimPosition(Vector3 position)
    {
        if (random.Next(SelfRemovalOdds) == 0)
            SpawnPlayer(position);
        else
            MoveTo(position);
    }

    /// <summary>Sends the position as while walking. It overtakes what waits at the server.</summary>
    public void MoveTo(Vector3 position)
    {
        if (PlayerEntity.Instance?.Object is not { } player || connectionOfRunner.GetValue(runner) is not ServerConnection connection)
            return;
        var packet = new WireWriter();
        packet.WriteByte((byte)MessageKind.Poses);
        packet.WriteObjectId(player.Id);
        new NetworkPose((byte)runner.Tick, position, Quaternion.Identity).Write(packet);
        connection.SendUnreliable(packet);
    }

    Message Create() => random.Next(20) switch
    {
        0 or 1 => CreateBlockChanges(),
        2 => runner.IsMaster ? CreateDownload() : CreateRecord(),
        3 or 4 or 5 => CreateObjectMessage(),
        6 => CreateProperty(),
        _ => CreateCall(),
    };

    Message CreateCall()
    {
        var call = values.Pick(calls);
        // Now and then is enough, because the sender's session ends with the receiver's.
        if (ForgedCalls.IsFarewell(call) && random.Next(20) > 0)
            return CreateCall();
        var target = call.Behaviour is { } behaviour ? values.PickObject(behaviour)?.Id ?? 0 : 0;
        var receiver = values.Pick(runner.ActivePlayers);
        object?[] arguments = [.. call.Parameters.Select(type => values.Create(type))];
        return new($"{call.Signature} on {target} to {receiver}: {string.Join(", ", arguments.Select(RandomValues.Describe))}", () => ForgedCalls.Send(runner, call, target, receiver, arguments),
            MovesPlayer: call.Signature.Contains("RPC_DiePlayer") || call.Signature.Contains("RPC_ReviwePlayer"));
    }

    Message CreateBlockChanges()
    {
        // The server disconnects a guest at once for the other streams.
        var stream = runner.IsMaster ? values.Pick(blockStreams) : NetworkManager.REQUEST_CHANGES_STREAM_KEY;
        var (block, count) = (random.Next(3) == 0 ? 0 : values.Pick(RandomValues.Blocks), random.Next(1, random.Next(2) == 0 ? 10 : maxBlockChanges));
        var keepsBlocks = random.Next(4) == 0;
        var changes = new BlockChange[count];
        for (var i = 0; i < count; i++)
        {
            var cell = values.PickCell();
            changes[i] = new BlockChange(cell, (byte)random.Next(4), keepsBlocks ? RandomValues.GetBlock(cell) : (ushort)block);
        }
        var data = BlockChange.Write(changes);
        return new($"stream {stream}: {count} cells like {changes[0]}", () =>
        {
            if (runner.IsMaster)
                runner.BroadcastReliable(new(0, 0, 0, stream), data);
            else
                SendToMaster(stream, data);
        });
    }

    /// <summary>What a joining player gets from the master: its own record, blocks, their states, chests or scripts.</summary>
    Message CreateDownload()
    {
        var (stream, receiver) = (values.Pick(downloadStreams), values.Pick(runner.ActivePlayers));
        object content = random.Next(5) switch
        {
            0 => values.Create(typeof(PlayerSave)) ?? new PlayerSave(),
            1 => ((int[])values.Create(typeof(int[]))!).Cast<object>().ToArray(),
            2 => values.Create(typeof(ushort[]))!,
            3 => values.Create(typeof(ChestSave[]))!,
            _ => ((Vector3Int[])values.Create(typeof(Vector3Int[]))!).Select(cell => (BlockUtil.GetIndexByWorldPosition(cell), values.PickText())).ToArray(),
        };
        var data = BinarySerializer.Serialize(content);
        return new($"stream {stream} to {receiver}: {RandomValues.Describe(content)}", () =>
        {
            if (receiver != runner.LocalPlayer && runner.IsActive(receiver))
                runner.SendReliable(receiver, new(0, 0, 0, stream), data);
        });
    }

    /// <summary>The player's record, or a request for chunks.</summary>
    Message CreateRecord()
    {
        if (random.Next(2) == 0)
        {
            var chunks = Enumerable.Range(0, random.Next(1, 500)).Select(_ => random.Next(ChunkProvider.Chunks!.Length)).ToArray();
            return new($"request for {chunks.Length} chunks", () => SendToMaster(NetworkManager.VIRTUAL_CHUNK_REQUEST_STREAM_KEY, BinarySerializer.Serialize(chunks)));
        }
        if (LocalPlayer.Instance?.GenerateSaveData() is not { } record)
            return new("nothing", static () => { });
        var changed = typeof(PlayerSave).GetFields().Where(field => field.Name != nameof(PlayerSave.id) && random.Next(4) == 0).ToArray();
        foreach (var field in changed)
            field.SetValue(record, values.Create(field.FieldType));
        var data = BinarySerializer.Serialize(record);
        var request = random.Next(3);
        return new($"record with {string.Join(", ", changed.Select(field => $"{field.Name} {RandomValues.Describe(field.GetValue(record))}"))}", () => SendToMaster(NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY, data, request));
    }

    void SendToMaster(int kind, byte[] data, int request = 0)
    {
        if (!runner.IsMaster)
            runner.SendReliable(runner.MasterPlayer, new(request, 0, 0, kind), data);
    }

    Message CreateObjectMessage()
    {
        if (values.PickObject(typeof(NetworkBehaviour)) is not { } target)
            return new("nothing", static () => { });
        if (!runner.IsMaster && target == PlayerEntity.Instance?.Object && random.Next(SelfRemovalOdds) > 0)
            return CreateObjectMessage();
        var (id, player, position, name) = (target.Id, random.Next(5) == 0 ? default : values.Pick(runner.ActivePlayers), values.PickPosition(), target.Name);
        return random.Next(runner.IsMaster ? 6 : 5) switch
        {
            5 => new Message($"spawn {target.TemplatePath} at {position}", () => runner.Spawn(target.TemplatePath, position, Quaternion.Identity, player)),
            0 => new($"state authority over {name} to {player}", () => SendAuthority(MessageKind.StateAuthority, id, player)),
            1 => new($"input authority over {name} to {player}", () => SendAuthority(MessageKind.InputAuthority, id, player)),
            2 => new($"pose of {name} at {position}", () => SendPose(id, position), MovesPlayer: id == PlayerEntity.Instance?.Object?.Id),
            3 => new($"despawn {name}", () => SendMessage(MessageKind.Despawn, writer => writer.Write(id))),
            _ => new($"player at {position}", () => SpawnPlayer(position), MovesPlayer: true),
        };
    }

    /// <summary>The own player's object is replaced by one in another place.</summary>
    void SpawnPlayer(Vector3 position)
    {
        if (PlayerEntity.Instance?.Object is not { } player)
            return;
        SendMessage(MessageKind.Despawn, writer => writer.Write(player.Id));
        var real = player.Transform.Position;
        player.Transform.Position = position;
        typeof(Runner).GetMethod("SendSpawn", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(runner, [player]);
        player.Transform.Position = real;
    }

    Message CreateProperty()
    {
        var owned = SceneObject.FindAll<NetworkObject>().Where(target => target.Runner == runner && target.HasStateAuthority).SelectMany(static target => target.Behaviours).ToArray();
        var properties = owned.SelectMany(static behaviour => behaviour.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(static property => property.IsDefined(typeof(NetworkedAttribute))).Select(property => (behaviour, property))).ToArray();
        if (properties.Length == 0)
            return new("nothing", static () => { });
        var (target, property) = values.Pick(properties);
        var value = ForgedCalls.IsReference(property.PropertyType) ? null : values.Create(property.PropertyType);
        return new($"{property.Name} of {target.Name} is {RandomValues.Describe(value)}", () =>
        {
            if (target.Exists() && target.Runner is not null)
                property.SetValue(target, value);
        });
    }

    void SendPose(uint id, Vector3 position) => SendMessage(MessageKind.RestPose, writer =>
    {
        writer.Write(id);
        new NetworkPose((byte)runner.Tick, position, Quaternion.Identity).Write(writer);
    });

    void SendAuthority(MessageKind kind, uint id, PlayerRef player) => SendMessage(kind, writer =>
    {
        writer.Write(id);
        writer.WriteVarInt(player.RawId);
    });

    void SendMessage(MessageKind kind, Action<WireWriter> write)
    {
        if (runner.Outbox is not { } writer)
            return;
        var message = writer.BeginMessage(kind);
        write(writer);
        writer.EndMessage(message);
    }

    sealed record Message(string Text, Action Send, bool MovesPlayer = false);
}
