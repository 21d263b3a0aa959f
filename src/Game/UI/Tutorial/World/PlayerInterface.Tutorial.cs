namespace Tamberlyn.Game;

public sealed partial class PlayerInterface
{
    /// <summary>Hides the clock and the HUD's buttons, except those that the filter accepts, and disables their keys. Null unlocks all.</summary>
    public void RestrictButtons(Predicate<HudButtonId>? isAllowed)
    {
        foreach (var (id, button) in buttons)
            button.SetLocked(isAllowed?.Invoke(id) == false);
        // It would hang alone in the middle of the sky.
        clock.SceneObject.SetActive(isAllowed is null);
    }
}
