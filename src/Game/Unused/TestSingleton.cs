namespace Tamberlyn.Game;

/// <summary>Logs the order of a component's lifecycle callbacks.</summary>
public sealed class TestSingleton : Component
{
    protected override void OnCreate() => Log.D("");
    protected override void OnEnable() => Log.D("");
    protected override void OnStart() => Log.D("");
    protected override void OnDisable() => Log.D("");
    protected override void OnDestroy() => Log.D("");
}
