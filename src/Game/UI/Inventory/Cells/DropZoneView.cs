namespace Tamberlyn.Game;

/// <summary>The area around a window. A click on it throws the selected slot into the world.</summary>
public sealed class DropZoneView : Component, IPointerClick
{
    /// <summary>Lighter than a dialog's backdrop, so that the player still sees what approaches.</summary>
    const float Opacity = 0.35f;

    /// <summary>Raised with the local player's position after a throw. Loses its subscribers when the world ends.</summary>
    public static event Action<Vector3>? OnDropEvent;

    /// <summary>Build it before the window, which then covers it.</summary>
    public static DropZoneView Build(Transform parent)
    {
        var backdrop = Ui.Backdrop(parent).Named("DropZone");
        backdrop.Color = backdrop.Color.WithAlpha(Opacity);
        return backdrop.SceneObject.Add<DropZoneView>();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (PlayerEntity.Instance.OrNull() is { } player && SlotInteractions.TryDrop())
            SafeEvent.Raise(OnDropEvent, player.Transform.Position);
    }

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => OnDropEvent = null;
}
