namespace Tamberlyn.Game;

/// <summary>Runs the agents of one kind while the world is played. When this peer becomes the master, it first takes over their mirrors.</summary>
public abstract class AgentSystem : Component
{
    bool wasGuest;

    protected abstract void UpdateFrame();

    protected abstract void UpdatePhysicsStep();

    /// <summary>Makes the mirrors of a promoted guest real agents.</summary>
    protected abstract void TakeOverMirrors();

    protected sealed override void OnFrame()
    {
        if (TryBeginUpdate())
            UpdateFrame();
    }

    protected sealed override void OnPhysicsStep()
    {
        if (TryBeginUpdate())
            UpdatePhysicsStep();
    }

    bool TryBeginUpdate()
    {
        if (!WorldEntity.IsGameReady || !NetworkManager.IsRunning || NetworkManager.IsCatchingUp)
            return false;
        if (wasGuest && NetworkManager.IsMasterClient)
            TakeOverMirrors();
        wasGuest = NetworkManager.IsClient;
        return true;
    }
}
