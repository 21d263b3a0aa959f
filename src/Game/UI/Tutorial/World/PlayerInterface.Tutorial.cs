namespace Tamberlyn.Game;

public sealed partial class PlayerInterface
{
    /// <summary>Hides the HUD's buttons and disables their keys, except those that the filter accepts. Null unlocks all.</summary>
    public void RestrictButtons(Predicate<HudButtonId>? isAllowed)
    {
        foreach (var (id, button) in buttons)
            button.SetLocked(isAllowed?.Invoke(id) == false);
    }
}
