namespace Tamberlyn.Game;

/// <summary>Makes its button suspend and resume all background work, to find out whether a bug depends on it.</summary>
public sealed class TaskProxyButton : Component
{
    [ModuleInitializer]
    internal static void ResumeOnWorldEnd() => WorldLifetime.Ended += static () => TaskProxy.IsSkipAllThreads = false;

    protected override void OnStart() =>
        Get<Button>()!.OnClick.AddListener(static () => TaskProxy.IsSkipAllThreads = !TaskProxy.IsSkipAllThreads);
}
