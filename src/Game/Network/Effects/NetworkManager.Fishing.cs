/*
 * Shows a fishing rod's bobber and line on the peers. Each OnRPC_ handler finds the rod through
 * call.Sender, so a call needs no owner argument. The bobber lives in the sender's
 * PlayerEntity.bobber, and the far end of the HeldLine is attached to it or to a dragged player.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The bobber and the line of a fishing rod. The calls always concern the sender's own rod.</summary>
public sealed partial class NetworkManager
{
    const float MaxCastDistance = 64;

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_ServerSpawnBobber(Runner? runner, Vector3 position);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_ServerDeSpawnBobber(Runner? runner);

    /// <summary>Draws the line to a player who is being dragged.</summary>
    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_ShowLine(Runner? runner, PlayerEntity? target);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_HideLine(Runner? runner);

    static void OnRPC_ServerSpawnBobber(Vector3 position, CallInfo call)
    {
        if (FindActor(call.Sender) is not { } player || !player.CanReach(position, MaxCastDistance))
            return;
        // A repeated cast moves the bobber that is already there, so a player has one at a time.
        if (player.bobber.Exists())
            player.bobber.Transform.Position = position;
        else
            player.bobber = EffectTemplates.Spawn(BobblerRenderingHelper.Path, position)?.Get<BobblerRenderingHelper>();
        // Comes after the bobber is set, because the line ends at its RopeAttachment.
        if (player.HeldLine is { } line)
            (line.RopeEnd, line.EndOffset) = (player.bobber?.RopeAttachment, Vector3.Zero);
    }

    /// <summary>
    /// The bobber field is not cleared here. The Exists check of the next cast notices the
    /// destroyed object and spawns another.
    /// </summary>
    static void OnRPC_ServerDeSpawnBobber(CallInfo call) => Destroy(PlayerEntity.GetPlayerByRef(call.Sender)?.bobber.OrNull()?.SceneObject);

    static void OnRPC_ShowLine(PlayerEntity? target, CallInfo call)
    {
        // Without an existing target the line stays as it was. Otherwise it ends one unit above
        // the target's origin.
        if (target.Exists() && PlayerEntity.GetPlayerByRef(call.Sender)?.HeldLine is { } line)
            (line.RopeEnd, line.EndOffset) = (target.Transform, Vector3.UnitY);
    }

    static void OnRPC_HideLine(CallInfo call) => PlayerEntity.GetPlayerByRef(call.Sender)?.HeldLine?.Clear();
}
