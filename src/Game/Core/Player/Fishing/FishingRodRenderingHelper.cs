namespace Tamberlyn.Game;

/// <summary>Draws the line from a held fishing rod to its bobber, or to a player who is being dragged.</summary>
public sealed class FishingRodRenderingHelper : Component
{
    public Transform? RopeEnd;
    public Vector3 EndOffset;

    LineRenderer line = null!;

    public void Clear() => RopeEnd = null;

    protected override void OnCreate()
    {
        line = SceneObject.Add<LineRenderer>();
        line.Width = 0.02f;
    }

    protected override void OnLateFrame() => line.SetPoints(RopeEnd is { SceneObject.IsDestroyed: false } end ? [Transform.Position, end.Position + EndOffset] : []);
}
