/*
 * Keeps moving objects in step between peers. SendPoses packs the poses of objects this peer has
 * authority over into unreliable packets, while a rest pose takes the ordered channel because no
 * later pose would make up for its loss. ReceivePoses and ReceiveRestPose hand what arrives to the
 * object's NetworkTransform.
 */
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Scratch buffer for packets outside the ordered channel.</summary>
    readonly WireWriter packetWriter = new();

    /// <summary>Sends the poses of this player's moving objects unreliably. The final pose of an object that has stopped is sent reliably.</summary>
    void SendPoses()
    {
        poseAccumulator += Time.UnscaledDelta;
        if (poseAccumulator < PoseSendInterval)
            return;
        // Carries over at most one interval, so a long frame causes one early send and not a
        // burst.
        poseAccumulator = Math.Min(poseAccumulator - PoseSendInterval, PoseSendInterval);
        if (Outbox is not { } outbox)
            return;
        // ContinueDownload writes its acknowledgements into this buffer too, so old content has to
        // go first.
        packetWriter.Clear();
        foreach (var target in orderedObjects)
        {
            if (target is not { NetworkTransform: { } networkTransform, HasStateAuthority: true, IsSpawned: true } || !networkTransform.TryGetPoseUpdate(Tick, out var pose, out var isRestPose))
                continue;
            if (isRestPose)
            {
                var message = outbox.BeginMessage(MessageKind.RestPose);
                outbox.Write(target.Id);
                pose.Write(outbox);
                outbox.EndMessage(message);
                continue;
            }
            if (packetWriter.Length > Protocol.FragmentSize)
            {
                connection!.SendUnreliable(packetWriter);
                packetWriter.Clear();
            }
            // ReceiveUnreliable picks the handler by this byte, so each packet needs it, also one
            // begun after a flush. Writing it late leaves the buffer empty when nothing moves.
            if (packetWriter.Length == 0)
                packetWriter.WriteByte((byte)MessageKind.Poses);
            packetWriter.WriteObjectId(target.Id);
            pose.Write(packetWriter);
        }
        if (packetWriter.Length > 0)
            connection!.SendUnreliable(packetWriter);
    }

    void ReceivePoses(ref WireReader packet)
    {
        var origin = packet.Read<Vector3>();
        // The poses are read relative to this origin, so an impossible one spoils the whole
        // packet.
        if (!WorldBounds.IsPossible(origin))
            return;
        while (!packet.Failed && !packet.Remaining.IsEmpty)
        {
            var target = Find(packet.ReadObjectId());
            var pose = NetworkPose.ReadRelative(ref packet, origin);
            if (!packet.Failed)
                target?.NetworkTransform?.ReceivePose(pose, isRestPose: false);
        }
    }

    void ReceiveRestPose(ref WireReader message)
    {
        var target = Find(message.Read<uint>());
        var pose = NetworkPose.Read(ref message);
        if (!message.Failed)
            target?.NetworkTransform?.ReceivePose(pose, isRestPose: true);
    }
}
