namespace Tamberlyn.Game;

/// <summary>Invokes a gizmo-drawing callback every frame.</summary>
public sealed class TestDraw : Component
{
    public bool isDrawGizmos;
    public Action? onDrawGizmos;

    protected override void OnFrame()
    {
        if (isDrawGizmos)
            onDrawGizmos?.Invoke();
    }
}
