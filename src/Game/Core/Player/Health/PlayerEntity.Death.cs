using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>How the other peers learn about a death.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>True on every peer from the death until the revival.</summary>
    public bool isNetDied;

    /// <summary>Raised on every peer when the owner announces the death.</summary>
    event Action? Died;

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_DiePlayer();

    /// <summary>Asks the master, which has checked what the player's own peer may say.</summary>
    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action, ReceiversOnly = true)]
    private partial void RPC_UpdatePlayerDeadStateRequest();

    /// <summary>Also carries what else a late joiner sees of this player and has missed the calls for.</summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Frequent)]
    private partial void RPC_UpdatePlayerDeadStateResponse(PlayerRef target, bool isDead, bool isVisible, bool hasGodMode, [InRange(0, int.MaxValue)] int experience, byte shapeId, bool hasShape);

    void OnRPC_DiePlayer()
    {
        MarkDead();
        SafeEvent.Raise(Died);
    }

    void OnRPC_UpdatePlayerDeadStateRequest(CallInfo call) =>
        RPC_UpdatePlayerDeadStateResponse(call.Sender, isNetDied, stateData.visible, isGodMode, stateData.exp, shapeCreatureId, stateData.turnedIntoMob);

    void OnRPC_UpdatePlayerDeadStateResponse(bool isDead, bool isVisible, bool hasGodMode, int experience, byte shapeId, bool hasShape)
    {
        (stateData.visible, isGodMode, stateData.exp) = (isVisible, hasGodMode, experience);
        UpdateLevel();
        if (hasShape)
            OnRPC_TurnInto(shapeId);
        if (isDead)
            MarkDead();
    }

    void MarkDead()
    {
        (isNetDied, stateData.health) = (true, 0);
        animator.UpdateModelBool(ModelBool.IsDead, true);
    }
}
