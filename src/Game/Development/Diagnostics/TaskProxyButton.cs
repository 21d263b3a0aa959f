namespace Tamberlyn.Game;

/// <summary>Lets its button stop and resume all background work, to see what a fault depends on.</summary>
public sealed class TaskProxyButton : Component
{
    protected override void OnStart() =>
        Get<Button>()!.OnClick.AddListener(static () => TaskProxy.IsSkipAllThreads = !TaskProxy.IsSkipAllThreads);
}
