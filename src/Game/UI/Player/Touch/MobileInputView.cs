namespace Tamberlyn.Game;

/// <summary>The state of the on-screen movement controls, which the player reads every tick.</summary>
public class MobileInputView : Component
{
    // -1 to 1.
    public float horizontal;
    public float vertical;

    /// <summary>1 to ascend, -1 to descend, while swimming or flying.</summary>
    public float height;

    public bool isRunning;
    public bool isJumping;

    public ButtonPressedEvent[] buttonPressedEvents = [];

    /// <summary>Zeroes the axes and releases all buttons.</summary>
    public virtual void ResetInput()
    {
        horizontal = vertical = height = 0;
        isRunning = isJumping = false;
        foreach (var button in buttonPressedEvents)
            button.Up();
    }
}
