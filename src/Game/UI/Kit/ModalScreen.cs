namespace Tamberlyn.Game;

/// <summary>Holds the player's input lock while its object is active.</summary>
public sealed class ModalScreen : Component
{
    /// <summary>Closes the screen when something interrupts the player. If null, it stays open.</summary>
    public Action? OnInterrupt { get; set; }

    /// <summary>Makes the object a modal screen. Escape and interruptions call <paramref name="onBack"/>; without it, they do nothing while the screen is in front.</summary>
    public static void AddTo(SceneObject root, Action? onBack = null)
    {
        root.Add<ModalScreen>().OnInterrupt = onBack;
        root.Add<BackHandler>().OnBack = onBack;
    }

    /// <summary>Closes all open screens, from front to back.</summary>
    public static void InterruptAll()
    {
        foreach (var screen in InputLock.Player.Owners.OfType<ModalScreen>().Reverse().ToArray())
            if (screen.Exists() && screen.IsActiveAndEnabled)
                SafeEvent.Raise(screen.OnInterrupt);
    }

    protected override void OnEnable() => InputLock.Player.Acquire(this);

    protected override void OnDisable() => InputLock.Player.Release(this);
}
