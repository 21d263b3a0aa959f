namespace Tamberlyn.Game;

/// <summary>Where the player steers on the screen.</summary>
public class MobileInputView : Component
{
    // -1 to 1.
    public float horizontal;
    public float vertical;

    /// <summary>1 jumps and rises, -1 sneaks and dives.</summary>
    public float height;
    public bool isRunning;

    public ButtonPressedEvent[] buttonPressedEvents = [];

    /// <summary>Lets go of everything.</summary>
    public virtual void ResetInput()
    {
        horizontal = vertical = height = 0;
        isRunning = false;
        foreach (var button in buttonPressedEvents)
            button.Up();
    }
}
