/*
 * Exchanges the places of moving objects. SendPlaces batches those still in motion into loose
 * packets and puts a final one in the outbox as a message of its own; ReceivePlaces and
 * ReceiveRest pass them to the object's Movement.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    readonly WireWriter places = new();

    /// <summary>Sends the poses of this player's moving objects unreliably. The final pose of an object that has stopped is sent reliably.</summary>
    void SendPlaces()
    {
        placeTime += Time.UnscaledDelta;
        if (placeTime < PlaceInterval)
            return;
        // Keeps the remainder, but at most one interval. With an interval of 0.1 s and 0.35 s
        // gathered, 0.1 s stays: the next call sends again, and the rest of the backlog is
        // dropped.
        placeTime = Math.Min(placeTime - PlaceInterval, PlaceInterval);
        if (Outbox is not { } outbox)
            return;
        places.Clear();
        foreach (var target in order)
        {
            if (target is not { Movement: { } movement, HasStateAuthority: true, IsSpawned: true } || !movement.Report(Tick, out var place, out var isFinal))
                continue;
            if (isFinal)
            {
                var message = outbox.Begin(MessageKind.Rest);
                outbox.Write(target.Id);
                place.Write(outbox);
                outbox.End(message);
                continue;
            }
            // The size is checked before an entry is added, so a packet can exceed ChunkSize by up
            // to one entry.
            if (places.Length > Protocol.ChunkSize)
            {
                link!.SendLoose(places);
                places.Clear();
            }
            places.ObjectId(target.Id);
            place.Write(places);
        }
        if (places.Length > 0)
            link!.SendLoose(places);
    }

    void ReceivePlaces(WireReader packet)
    {
        while (!packet.Failed && !packet.Rest.IsEmpty)
        {
            var target = Find(packet.ObjectId());
            // Read even if the object is unknown, because the next entry starts right behind it.
            var place = Place.Read(ref packet);
            if (!packet.Failed)
                target?.Movement?.Hear(place, isFinal: false);
        }
    }

    void ReceiveRest(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        var place = Place.Read(ref message);
        if (!message.Failed)
            target?.Movement?.Hear(place, isFinal: true);
    }
}
