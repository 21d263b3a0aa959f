namespace Tamberlyn.Game;

/// <summary>The scene in which players make structures of their own.</summary>
public sealed class BuilderScene : Component
{
    protected override void OnCreate() => AnalyticsManager.LogEvent("open_builder_scene");
}
