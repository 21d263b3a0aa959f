namespace Tamberlyn.Game;

/// <summary>Everything below its object is there in test builds only.</summary>
public sealed class DebugInterface : Component
{
    protected override void OnCreate() => SceneObject.SetActive(Config.TestBuild);
}
