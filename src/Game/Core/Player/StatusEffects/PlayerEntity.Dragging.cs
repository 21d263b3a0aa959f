using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Being pulled by another player's rod. The methods are called on the dragged player's object.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>A multiple of the player's speed. The rod pulls at 1.3.</summary>
    const float MaxDragSpeed = 2;

    /// <summary>In blocks. The rod reaches 12; the rest is for positions that arrive late.</summary>
    internal const float MaxDragDistance = 32;

    public readonly InvoluntaryMoved involuntaryMoved = new();

    public void StartDraggingPlayerLPC(Vector3 direction) => UpdateDraggingPlayerLPC(direction);

    public void UpdateDraggingPlayerLPC(Vector3 direction) => RPC_UpdateDraggingPlayer(direction);

    public void BreakDraggingPlayerLPC()
    {
        if (Runner is not null)
            RPC_BreakDragging();
    }

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Frequent)]
    private partial void RPC_UpdateDraggingPlayer([InRange(-MaxDragSpeed, MaxDragSpeed)] Vector3 direction);

    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    private partial void RPC_BreakDragging();

    void OnRPC_UpdateDraggingPlayer(Vector3 direction, CallInfo call)
    {
        var dragger = call.IsLocal ? null : GetPlayerByRef(call.Sender);
        if (direction.Length() <= MaxDragSpeed && (call.IsLocal || dragger is { IsHoldingRod: true } && dragger.CanHit(Transform.Position, MaxDragDistance) && !IsInsideAdventureArea))
            involuntaryMoved.Update(direction, dragger);
    }

    void OnRPC_BreakDragging() => involuntaryMoved.Break();

    /// <summary>Movement that replaces the player's own input.</summary>
    public sealed class InvoluntaryMoved
    {
        /// <summary>A pull ends this long after its last update, because whoever pulled may have left.</summary>
        const float TimeoutSeconds = 1;

        /// <summary>In blocks. A little closer than where the puller lets go, or it might never see the player arrive.</summary>
        const float ArrivalDistance = 1.5f;

        float pulledUntil;
        Vector3 movement;
        PlayerEntity? puller;

        public bool IsMoved => Time.Now < pulledUntil;

        /// <summary>In world space, as a multiple of the player's speed. Zero beside the puller, who sees the player arrive with a delay and pulls on until then.</summary>
        public Vector3 GetMovement(Vector3 position) =>
            puller.Exists() && Vector3.Distance(position, puller.Transform.Position) <= ArrivalDistance ? default : movement;

        /// <param name="puller">Null on the puller's own peer, which doesn't move the player.</param>
        public void Update(Vector3 value, PlayerEntity? puller) => (movement, this.puller, pulledUntil) = (value, puller, Time.Now + TimeoutSeconds);

        public void Break() => pulledUntil = 0;
    }
}
