using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>The server's copy of a networked object, used for late joiners and delta updates. Field values are stored as opaque bytes.</summary>
sealed class ReplicatedObject(uint id, int slot, MemoryBudget budget, RoomMember? spawner)
{
    /// <summary>The memory of this record and of its entries in the room's and the players' tables.</summary>
    const int ObjectOverhead = 512;

    int overhead;

    /// <summary>Total size of the field values in bytes.</summary>
    int size;

    /// <summary>The guest who spawned it and is charged for it as long as it exists. Null if the master spawned it.</summary>
    public RoomMember? Spawner { get; } = spawner;

    /// <summary>The bytes charged to its budget.</summary>
    public int Cost => overhead + size;

    public uint Id { get; } = id;

    /// <summary>Its index in the room's slot list and in <see cref="ClientConnection.ReplicationStates"/>.</summary>
    public int Slot { get; } = slot;

    public string TemplatePath { get; private set; } = "";
    public SpawnFlags Flags { get; private set; }
    public int StateAuthority { get; set; }
    public int InputAuthority { get; set; }
    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; }
    public ReplicatedBehaviour[] Behaviours { get; private set; } = [];

    public bool IsAvatar => (Flags & SpawnFlags.IsAvatar) != 0;
    public bool HasTransform => (Flags & SpawnFlags.HasTransform) != 0;

    /// <summary>The room version at the latest change of a field or of the rest pose.</summary>
    public long ChangedVersion { get; set; }

    public long RestVersion { get; private set; }

    /// <summary>Room-wide sequence number of its latest pose update; 0 while at rest.</summary>
    public long PoseSequence { get; private set; }

    public NetworkPose Pose { get; private set; }

    /// <summary>Server time at which the pose was received, in seconds.</summary>
    public double PoseTime { get; private set; }

    /// <summary>Reads the part of a spawn message that follows the id.</summary>
    public bool ReadSpawn(ref WireReader message, long version)
    {
        TemplatePath = message.ReadCompactString(Protocol.MaxStringBytes);
        Flags = (SpawnFlags)message.ReadByte() & ~SpawnFlags.SpawnedByMaster | (Spawner is null ? SpawnFlags.SpawnedByMaster : 0);
        StateAuthority = message.ReadVarInt(Protocol.MaxPlayerId);
        InputAuthority = message.ReadVarInt(Protocol.MaxPlayerId);
        Position = message.Read<Vector3>();
        Rotation = message.Read<Quaternion>();
        Behaviours = new ReplicatedBehaviour[message.ReadVarInt(Protocol.MaxBehaviours)];
        overhead = ObjectOverhead + TemplatePath.Length * sizeof(char);
        for (var i = 0; i < Behaviours.Length && !message.Failed; i++)
        {
            Behaviours[i] = new ReplicatedBehaviour(ref message, version, Spawner is null);
            overhead += Behaviours[i].Overhead;
            size += Behaviours[i].InitialSize;
        }
        ChangedVersion = version;
        return message.IsFullyRead;
    }

    public bool TryCharge() => size <= Protocol.MaxObjectBytes && budget.TryCharge(Cost);

    public void Release() => budget.Release(Cost);

    /// <summary>
    /// Accounts for a field that changes its size. Returns false if the object or its budget has no space for it.
    /// Master-only fields may exceed a guest's limits, since the guest could otherwise block them by using those up.
    /// </summary>
    public bool TryGrow(int bytes, bool isMasterOnly)
    {
        var hasSpace = isMasterOnly && Spawner is not null
            ? size + bytes <= 2 * Protocol.MaxObjectBytes && budget.Parent?.HasSpace(bytes) != false
            : size + bytes <= Protocol.MaxObjectBytes && budget.HasSpace(bytes);
        if (bytes > 0 && !hasSpace)
            return false;
        budget.Charge(bytes);
        size += bytes;
        return true;
    }

    public void WriteSpawn(WireWriter writer)
    {
        var message = writer.BeginMessage(MessageKind.Spawn);
        writer.Write(Id);
        writer.WriteCompactString(TemplatePath);
        writer.WriteByte((byte)Flags);
        writer.WriteVarInt(StateAuthority);
        writer.WriteVarInt(InputAuthority);
        writer.Write(Position);
        writer.Write(Rotation);
        writer.WriteVarInt(Behaviours.Length);
        foreach (var behaviour in Behaviours)
            behaviour.WriteAll(writer);
        writer.EndMessage(message);
    }

    /// <summary>Detects out-of-order poses. The tick is one byte and wraps around, so it is compared only within a second of the last pose.</summary>
    public bool IsOutdated(in NetworkPose pose, double now) => now - PoseTime < 1 && (sbyte)(pose.Tick - Pose.Tick) <= 0;

    public void UpdatePose(in NetworkPose pose, double now, long sequence)
    {
        SetPose(pose, now);
        PoseSequence = sequence;
    }

    public void SetRestPose(in NetworkPose pose, double now, long version)
    {
        SetPose(pose, now);
        PoseSequence = 0;
        RestVersion = ChangedVersion = version;
    }

    void SetPose(in NetworkPose pose, double now)
    {
        Pose = pose;
        Position = pose.Position;
        Rotation = pose.Rotation;
        PoseTime = now;
    }

    /// <summary>Writes all changes since the given version, except those the player made itself.</summary>
    public void WriteChanges(WireWriter writer, long knownVersion, int player)
    {
        for (var i = 0; i < Behaviours.Length; i++)
            Behaviours[i].WriteChanges(writer, Id, i, knownVersion, player);
        if (RestVersion <= knownVersion || StateAuthority == player)
            return;
        var message = writer.BeginMessage(MessageKind.RestPose);
        writer.Write(Id);
        Pose.Write(writer);
        writer.EndMessage(message);
    }
}
