using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>The server's copy of a networked object, used for late joiners and delta updates. Field values are stored as opaque bytes.</summary>
sealed class SharedObject(uint id, int slot)
{
    public uint Id { get; } = id;

    /// <summary>Its index in the room's slot list and in <see cref="ClientConnection.ReplicationStates"/>.</summary>
    public int Slot { get; } = slot;

    public string Source { get; private set; } = "";
    public byte Flags { get; private set; }
    public int StateAuthority { get; set; }
    public int InputAuthority { get; set; }
    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; }
    public SharedBehaviour[] Behaviours { get; private set; } = [];

    public bool IsClaimable => (Flags & 1) != 0;
    public bool IsMobile => (Flags & 2) != 0;
    public bool IsMasters => (Flags & 4) != 0;

    public bool IsTooLarge
    {
        get
        {
            var size = 0;
            foreach (var behaviour in Behaviours)
                size += behaviour.Size;
            return size > Protocol.MostObjectBytes;
        }
    }

    /// <summary>The room version at the latest change of a field or of the rest pose.</summary>
    public long ChangedAt { get; set; }

    public long RestedAt { get; private set; }

    /// <summary>Room-wide sequence number of its latest pose update; 0 while at rest.</summary>
    public long MovedAt { get; private set; }

    public Place Place { get; private set; }

    /// <summary>Server time at which the pose was received, in seconds.</summary>
    public double PlacedAt { get; private set; }

    /// <summary>Reads the part of a spawn message that follows the id.</summary>
    public bool Read(ref WireReader message, long version)
    {
        Source = message.Text(Protocol.MostTextBytes);
        Flags = message.Byte();
        StateAuthority = message.Number(Protocol.LastPlayer);
        InputAuthority = message.Number(Protocol.LastPlayer);
        Position = message.Read<Vector3>();
        Rotation = message.Read<Quaternion>();
        Behaviours = new SharedBehaviour[message.Number(Protocol.MostBehaviours)];
        for (var i = 0; i < Behaviours.Length && !message.Failed; i++)
            Behaviours[i] = new SharedBehaviour(ref message, version);
        ChangedAt = version;
        return message.IsComplete && !IsTooLarge;
    }

    public void WriteSpawn(WireWriter writer)
    {
        var message = writer.Begin(MessageKind.Spawn);
        writer.Write(Id);
        writer.Text(Source);
        writer.Byte(Flags);
        writer.Number(StateAuthority);
        writer.Number(InputAuthority);
        writer.Write(Position);
        writer.Write(Rotation);
        writer.Number(Behaviours.Length);
        foreach (var behaviour in Behaviours)
            behaviour.WriteAll(writer);
        writer.End(message);
    }

    /// <summary>Detects out-of-order poses. The tick is one byte and wraps around, so it is compared only within a second of the last pose.</summary>
    public bool IsOutdated(in Place place, double now) => now - PlacedAt < 1 && (sbyte)(place.Tick - Place.Tick) <= 0;

    public void Move(in Place place, double now, long report)
    {
        Put(place, now);
        MovedAt = report;
    }

    public void Rest(in Place place, double now, long version)
    {
        Put(place, now);
        MovedAt = 0;
        RestedAt = ChangedAt = version;
    }

    void Put(in Place place, double now)
    {
        Place = place;
        Position = place.Position;
        Rotation = place.Rotation;
        PlacedAt = now;
    }

    /// <summary>Writes all changes since the given version, except those the player made itself.</summary>
    public void WriteChanges(WireWriter writer, long known, int player)
    {
        for (var i = 0; i < Behaviours.Length; i++)
            Behaviours[i].WriteChanges(writer, Id, i, known, player);
        if (RestedAt <= known || StateAuthority == player)
            return;
        var message = writer.Begin(MessageKind.Rest);
        writer.Write(Id);
        Place.Write(writer);
        writer.End(message);
    }
}
