using System.Numerics;

namespace Tamberlyn.Session;

/// <summary>What the server keeps of a networked object, for players who come later and for those who missed a change. The fields stay as they were written.</summary>
sealed class SharedObject(uint id, int slot)
{
    public uint Id { get; } = id;

    /// <summary>Its place in the lists of the room and of each player's knowledge.</summary>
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

    /// <summary>The version of the room at the latest change of a field or of the final place.</summary>
    public long ChangedAt { get; set; }

    public long RestedAt { get; private set; }

    /// <summary>The number of its latest report of a place; 0 while it rests.</summary>
    public long MovedAt { get; private set; }

    public Place Place { get; private set; }

    /// <summary>When the place was reported, in the server's seconds.</summary>
    public double PlacedAt { get; private set; }

    /// <summary>Reads an announcement behind the id.</summary>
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

    /// <summary>Reports can overtake each other. Their tick is a byte, which tells old from new only for a while.</summary>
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

    /// <summary>Everything the player hasn't been told since the given version, except what it said itself.</summary>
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
