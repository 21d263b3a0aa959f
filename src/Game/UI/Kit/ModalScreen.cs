namespace Tamberlyn.Game;

/// <summary>Holds the player's input lock while its object is active.</summary>
public sealed class ModalScreen : Component
{
    /// <summary>Makes the object a modal screen. Escape calls <paramref name="onBack"/>; without it, Escape does nothing while the screen is in front.</summary>
    public static void AddTo(SceneObject root, Action? onBack = null)
    {
        root.Add<ModalScreen>();
        root.Add<BackHandler>().OnBack = onBack;
    }

    protected override void OnEnable() => InputLock.Player.Acquire(this);

    protected override void OnDisable() => InputLock.Player.Release(this);
}
