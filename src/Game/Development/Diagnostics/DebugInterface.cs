namespace Tamberlyn.Game;

/// <summary>Keeps its object and children active in test builds only.</summary>
public sealed class DebugInterface : Component
{
    protected override void OnCreate() => SceneObject.SetActive(Config.TestBuild);
}
