namespace Tamberlyn.Game;

/// <summary>Where the player steers on the screen.</summary>
public class MobileInputView : Component
{
    // -1 to 1.
    public float horizontal;
    public float vertical;

    public ButtonPressedEvent[] buttonPressedEvents = [];

    /// <summary>Lets go of everything.</summary>
    public virtual void ResetInput()
    {
        horizontal = vertical = 0;
        foreach (var button in buttonPressedEvents)
            button.Up();
    }
}
