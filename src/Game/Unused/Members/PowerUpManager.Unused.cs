namespace Tamberlyn.Game;

public sealed partial class PowerUpManager
{
    /// <summary>Ends the power-up and allows a new choice at once.</summary>
    public void ClearActive()
    {
        current?.Deactivate(player);
        (current, activationTime) = (null, float.MinValue);
        StopRoutine(routine);
        HideIndicator();
    }
}
