namespace Tamberlyn.Game;

/// <summary>Runs an action that draws marks, in every frame.</summary>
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
