/*
 * Copies the master's view of a creature to the other peers: motion, position, rotation, timers,
 * target and owner. The LPC methods read the values from the creature and send them, and the
 * OnRPC_ handlers write them into the receiver's own Creature. Motion goes only to peers within a
 * radius, and the rest to all, to the others or to one player. Every handler first checks that a
 * creature is linked, and some also skip a dead or ridden one.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The calls with which the master keeps the mirrors up to date. A guest that has no mirror yet ignores them; its spawned data is newer.</summary>
public sealed partial class CreatureEntity
{
    public void TeleportAtPointLPC(Vector3 currentPos) => RPC_TeleportAtPoint(currentPos);

    public void SetRotationAllLPC(float rotationY) => RPC_SetRotation(rotationY);

    /// <summary>
    /// Time.Now need not agree between peers, so end times travel as the time left. An idleTime of
    /// 105 sent at 100 becomes 5, and a receiver whose clock shows 40 stores 45. madTime is sent
    /// and stored unchanged.
    /// </summary>
    public void SetInitialTimersAndStateAllLPC() =>
        RPC_SetInitialTimersAndState(creature.idleTime - Time.Now, creature.damagedTime - Time.Now, creature.madTime, creature.scaredTime - Time.Now, creature.visibleState);

    internal void SyncMotionLPC(AgentMotion motion) => RPC_SyncMotion(motion);

    internal void SetTargetPlayerAllLPC() => RPC_SetTargetPlayerAll(creature.isScaryTarget, creature.targetPlayer.OrNull(), creature.targetBot.OrNull());

    internal void SetTargetPlayerAloneLPC(PlayerRef reciever) => RPC_SetTargetPlayer(reciever, creature.isScaryTarget, creature.targetPlayer.OrNull(), creature.targetBot.OrNull());

    /// <summary>
    /// The text parameters cannot be null, so a creature without an owner sends empty strings, and
    /// the receiver stores those instead of null.
    /// </summary>
    internal void SetTamedStateLPC(PlayerRef reciever) => RPC_SetTamedState(reciever, creature.creatureStats.isTamed, creature.isPet, creature.creatureStats.masterNick ?? "", creature.masterId ?? "");

    [RemoteCall(To.Nearby, From = From.Master, Rate = Rate.Crowd, Radius = AgentMotion.Radius, ReceiversOnly = true)]
    private partial void RPC_SyncMotion(AgentMotion motion);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_TeleportAtPoint(Vector3 currentPos);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetRotation(float rotationY);

    /// <summary>The timers are in seconds from now.</summary>
    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetInitialTimersAndState(float idleTime, float damagedTime, float madTime, float scaredTime, Creature.VisibleState visibleState);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetTargetPlayerAll(bool isScary, PlayerEntity? player, BotController? bot);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private partial void RPC_SetTargetPlayer(PlayerRef target, bool isScary, PlayerEntity? player, BotController? bot);

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private partial void RPC_SetTamedState(PlayerRef target, bool isTamed, bool isPet, string ownerNick, string ownerId);

    void OnRPC_SyncMotion(AgentMotion motion)
    {
        // A mount is left alone because its rider's peer moves it, and motion from the master
        // would pull it back.
        if (creature is not { isDead: false, usedAsMount: false })
            return;
        // The motion carries the visible state as a number. It is applied through CreatureSystem,
        // as in the other handlers, and not written to the field directly.
        CreatureSystem.ApplyClientStateToCreature(creature, (Creature.VisibleState)motion.State);
        motion.ApplyTo(creature);
    }

    void OnRPC_TeleportAtPoint(Vector3 currentPos)
    {
        // The pattern also fails for null, so a peer without a mirror does nothing.
        if (creature is { usedAsMount: false })
            CorrectPosition(currentPos);
    }

    void OnRPC_SetRotation(float rotationY)
    {
        // Unlike a teleport, a rotation also reaches a creature that is being ridden.
        if (IsLinked)
            creature.RotationY = rotationY;
    }

    void OnRPC_SetInitialTimersAndState(float idleTime, float damagedTime, float madTime, float scaredTime, Creature.VisibleState visibleState)
    {
        if (creature is not { isDead: false })
            return;
        CreatureSystem.ApplyClientStateToCreature(creature, visibleState);
        (creature.idleTime, creature.damagedTime, creature.madTime, creature.scaredTime) = (Time.Now + idleTime, Time.Now + damagedTime, madTime, Time.Now + scaredTime);
    }

    void OnRPC_SetTargetPlayerAll(bool isScary, PlayerEntity? player, BotController? bot)
    {
        // The player is stored as nearPlayer too, because AnticipateAttack aims at targetBot or
        // else nearPlayer. With targetPlayer alone, a mirror would not start the attack clip ahead
        // of the strike.
        if (IsLinked)
            (creature.isScaryTarget, creature.targetPlayer, creature.nearPlayer, creature.targetBot) = (isScary, player, player, bot);
    }

    void OnRPC_SetTargetPlayer(bool isScary, PlayerEntity? player, BotController? bot) => OnRPC_SetTargetPlayerAll(isScary, player, bot);

    void OnRPC_SetTamedState(bool isTamed, bool isPet, string ownerNick, string ownerId)
    {
        if (!IsLinked)
            return;
        (creature.creatureStats.isTamed, creature.isPet, creature.creatureStats.masterNick, creature.masterId) = (isTamed, isPet, ownerNick, ownerId);
        // Comes last, when the owner's id and nick are in place.
        creature.TryRejoinOwner();
    }
}
