using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Hits on a player. They only knock the player back: health stays untouched until players can die and respawn.</summary>
public sealed partial class PlayerEntity
{
    const float KnockBackLift = 3;
    const float MaxKickForce = 100;

    /// <summary>Called on the victim's object by the peer that detects the hit. Does nothing in modes without damage to players.</summary>
    /// <param name="direction">Yaw of the knock-back, in degrees.</param>
    public void TakeDamagePlayerLPC(string attackerName, int damage, float direction, float force)
    {
        if (WorldEntity.Instance is { modeData.noPvP: false })
            RPC_TakeDamagePlayer(attackerName, damage, direction, force);
    }

    /// <summary>Pushes the player on its own peer, where its movement is simulated.</summary>
    [RemoteCall(To.InputAuthority, From = From.Master)]
    public partial void RPC_Kick(Vector3 vector);

    [RemoteCall(To.All, From = From.Anyone)]
    private partial void RPC_TakeDamagePlayer(string attackerName, int damage, float direction, float force);

    void OnRPC_Kick(Vector3 vector)
    {
        if (vector.Length() <= MaxKickForce)
            controller.OrNull()?.TryKick(vector);
    }

    void OnRPC_TakeDamagePlayer(string attackerName, int damage, float direction, float force)
    {
        if (!IsMine || WorldEntity.Instance is not { modeData: { noPvP: false, noHealth: false } } || force is not (> 0 and <= MaxKickForce) || !float.IsFinite(direction))
            return;
        var (sin, cos) = MathF.SinCos(direction * Angles.ToRadians);
        controller.OrNull()?.TryKick(new Vector3(Time.PhysicsDelta * sin * force, KnockBackLift, Time.PhysicsDelta * cos * force));
    }
}
