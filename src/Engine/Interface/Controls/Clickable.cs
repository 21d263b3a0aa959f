namespace Tamberlyn.Engine;

/// <summary>Base class of controls that one click changes. Enter and Space click them while they have focus.</summary>
public abstract class Clickable : Selectable, IPointerClick, ITyping
{
    /// <summary>Clicks the control as the player would. Does nothing unless it accepts input.</summary>
    public abstract void Click();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            Click();
    }

    public bool OnTyping(in TypingEvent typed)
    {
        // What the button has opened may cover it, while it still has the focus.
        if (typed.Key is not (Key.Enter or Key.PadEnter or Key.Space) || !IsUncovered)
            return false;
        Click();
        return true;
    }
}
