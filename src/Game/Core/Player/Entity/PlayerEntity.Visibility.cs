using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Becoming invisible and taking a creature's shape.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Valid while <see cref="PlayerStateData.turnedIntoMob"/> is set.</summary>
    byte shapeCreatureId;

    /// <summary>Raised on every peer with the id of the creature whose shape the player takes.</summary>
    event Action<byte>? TurnedInto;

    /// <summary>The player is never shown and takes no part in the game; set for a dedicated server's own player, which is the master's.</summary>
    public bool PermaInvisible
    {
        get => Runner is not null && NetworkPermaInvisible;
        set
        {
            if (HasStateAuthority)
                NetworkPermaInvisible = value;
        }
    }

    [Networked(MasterOnly = true)] private partial bool NetworkPermaInvisible { get; set; }

    public void BecomeVisibleLPC() => RPC_SetVisible(true);

    public void BecomeInvisibleLPC() => RPC_SetVisible(false);

    [RemoteCall(To.All, From = From.OwnerOrMaster, Rate = Rate.Action)]
    private partial void RPC_SetVisible(bool isVisible);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Action)]
    internal partial void RPC_TurnInto(byte id);

    void OnRPC_SetVisible(bool isVisible, CallInfo call)
    {
        if (isVisible || NetworkManager.MayRun(call, "invisible"))
            stateData.visible = isVisible;
    }

    void OnRPC_TurnInto(byte id)
    {
        (stateData.turnedIntoMob, shapeCreatureId) = (true, id);
        SafeEvent.Raise(TurnedInto, id);
    }
}
