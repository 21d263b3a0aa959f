namespace Tamberlyn.Game;

/// <summary>The state of the on-screen movement controls.</summary>
public class MobileInputView : Component
{
    // -1 to 1.
    public float horizontal;
    public float vertical;

    /// <summary>1 to jump or ascend, -1 to sneak or descend.</summary>
    public float height;
    public bool isRunning;

    public ButtonPressedEvent[] buttonPressedEvents = [];

    /// <summary>Zeroes the axes and releases all buttons.</summary>
    public virtual void ResetInput()
    {
        horizontal = vertical = height = 0;
        isRunning = false;
        foreach (var button in buttonPressedEvents)
            button.Up();
    }
}
