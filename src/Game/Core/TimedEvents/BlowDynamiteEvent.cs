namespace Tamberlyn.Game;

/// <summary>The end of a fuse. Does nothing if the cell no longer holds lit dynamite.</summary>
[Serializable]
public sealed class BlowDynamiteEvent : TimedEvent
{
    public Vector3Int position;

    /// <summary>Outside the world: far from everything that guests have placed.</summary>
    static readonly Vector3 nowhere = new(-1000);

    /// <summary>Where the player was who lit it, if that is known. It isn't saved.</summary>
    [NonSerialized] readonly Vector3 lighter;

    public BlowDynamiteEvent(Vector3Int position, Vector3? lighter = null) => (this.position, weight, this.lighter) = (position, 1, lighter ?? nowhere);

    public override void Execute()
    {
        if (GetBlock(position) == BlockDataBase.Instance.dynamiteTriggered.id)
            GameTimeEventHandler.Instance?.Explosions.Explode(position, lighter);
    }

    internal override TimedEvent? Rebuild() => BlockUtil.IsOutsideWorld(position) ? null : new BlowDynamiteEvent(position);
}
