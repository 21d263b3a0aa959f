/*
 * Decides for one remote call whether it is sent, run on this peer, both or neither. The public
 * Begin overloads gather the target and player for object and static calls, and the private one
 * makes the decision and writes the header. Send then completes or cancels the message. It is a
 * mutable struct, so Send must act on the same variable whose RunsLocally is read afterwards.
 */
using System.ComponentModel;
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// A remote call under construction. Generated code calls Begin, writes the arguments and calls <see cref="Send"/> if there is a
/// <see cref="Payload"/>, then invokes the handler if <see cref="RunsLocally"/>.
/// </summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public struct OutgoingCall
{
    readonly Runner? runner;
    readonly string signature;
    /// <summary>
    /// Where the size count starts: after the origin and radius of a Nearby call, but before the
    /// ids, which count towards the limit.
    /// </summary>
    int payloadStart;

    OutgoingCall(Runner? runner, string signature)
    {
        this.runner = runner;
        this.signature = signature;
    }

    /// <summary>The writer for the arguments; null when nothing is sent.</summary>
    public WireWriter? Payload { get; private set; }

    public bool RunsLocally { get; private set; }

    public readonly CallInfo Info => new(runner, runner?.LocalPlayer ?? default);

    public static OutgoingCall Begin(uint id, string signature, To to, NetworkBehaviour caller, PlayerRef player = default, bool receiversOnly = false, float radius = 0)
    {
        // Without an object the runner is null too, so a single-target call counts as one to self
        // and a broadcast sends nothing.
        var target = caller.Object;
        if (to is To.StateAuthority)
            player = target?.StateAuthority ?? default;
        else if (to is To.InputAuthority)
            player = target?.InputAuthority ?? default;
        return Begin(id, signature, to, target?.Runner, target, player, receiversOnly, to is To.Nearby ? caller.Transform.Position : default, radius);
    }

    public static OutgoingCall Begin(uint id, string signature, To to, Runner? runner, PlayerRef player = default, bool receiversOnly = false, Vector3 origin = default, float radius = 0) =>
        Begin(id, signature, to, runner, null, player, receiversOnly, origin, radius);

    /// <summary>Sends the call. A call over the size limit is neither sent nor run locally.</summary>
    public void Send()
    {
        var size = Payload!.Length - payloadStart;
        if (size <= Protocol.MaxCallBytes)
        {
            runner!.EndCall(Payload);
            return;
        }
        Log.Warning($"{signature} was not sent: its {size} bytes are over the limit of {Protocol.MaxCallBytes}");
        runner!.CancelCall(Payload);
        // Keeps peers in step: the caller must not run a broadcast that the others never receive.
        RunsLocally = false;
    }

    static OutgoingCall Begin(uint id, string signature, To to, Runner? runner, NetworkObject? target, PlayerRef player, bool receiversOnly, Vector3 origin, float radius)
    {
        var call = new OutgoingCall(runner, signature);
        if (to is To.Master)
            player = runner?.MasterPlayer ?? default;
        var hasSingleTarget = !to.IsBroadcast();
        // Without a runner this peer stands in for any single target.
        var isToSelf = hasSingleTarget && (runner is null || player == runner.LocalPlayer);
        if (isToSelf && receiversOnly)
        {
            Log.Info($"{signature} was not run: it is for other players only");
            return call;
        }
        // With an outbox the caller waits for the echo, so the call is sent even when there are no
        // connections, and isn't run here as well, which would run it twice.
        var isEchoed = to is To.AllInOrder && runner?.Outbox is not null;
        call.RunsLocally = isToSelf || to is To.All || to is To.AllInOrder && !isEchoed || to is To.Nearby && !receiversOnly;
        // A broadcast without connections ends here silently, and its local run, if any, still
        // happens. A single target other than the caller is lost, hence the warning.
        if (isToSelf || runner is null || !runner.HasConnections && !isEchoed)
        {
            if (hasSingleTarget && !isToSelf)
                Log.Warning($"{signature} was not sent: {player} can't be reached");
            return call;
        }
        if (hasSingleTarget && !runner.IsActive(player))
        {
            Log.Warning($"{signature} was not sent: {player} can't be reached");
            return call;
        }
        call.Payload = runner.BeginCall(target, to, hasSingleTarget ? player : default);
        if (to is To.Nearby)
        {
            call.Payload.Write(origin);
            call.Payload.Write(radius);
        }
        call.payloadStart = call.Payload.Length;
        call.Payload.Write(id);
        // A static call has no target and writes 0 in place of the object's id.
        call.Payload.Write(target?.Id ?? 0);
        return call;
    }
}
