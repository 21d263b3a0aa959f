namespace Tamberlyn.Game;

/// <summary>The end of a fuse. Does nothing if the cell no longer holds lit dynamite.</summary>
[Serializable]
public sealed class BlowDynamiteEvent : TimedEvent
{
    public Vector3Int position;

    public BlowDynamiteEvent(Vector3Int position) => (this.position, weight) = (position, 1);

    public override void Execute()
    {
        if (GetBlock(position) == BlockDataBase.Instance.dynamiteTriggered.id)
            GameTimeEventHandler.Instance?.Explosions.Explode(position);
    }

    internal override TimedEvent? Rebuild() => BlockUtil.IsOutsideWorld(position) ? null : new BlowDynamiteEvent(position);
}
