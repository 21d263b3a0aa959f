namespace Tamberlyn.Game;

/// <summary>The scene of the structure editor.</summary>
public sealed class BuilderScene : Component
{
    protected override void OnCreate() => AnalyticsManager.LogEvent("open_builder_scene");
}
