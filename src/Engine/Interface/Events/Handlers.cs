namespace Tamberlyn.Engine;

// An event goes to all components of an object that handle it. If there are none, it bubbles up to the nearest ancestor that has one.

/// <summary>Called when the pointer enters the object or a descendant.</summary>
public interface IPointerEnter { void OnPointerEnter(PointerEvent pointer); }

public interface IPointerExit { void OnPointerExit(PointerEvent pointer); }

public interface IPointerDown { void OnPointerDown(PointerEvent pointer); }

/// <summary>Sent to the object that received the press, wherever the pointer is released.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent pointer); }

/// <summary>Pressed and released over the same object.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent pointer); }

public interface IBeginDrag { void OnBeginDrag(PointerEvent pointer); }

/// <summary>Makes its object draggable.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent pointer);

    /// <summary>If true, the drag starts on the first movement, ignoring the drag threshold.</summary>
    bool IgnoresDragThreshold => false;
}

public interface IEndDrag { void OnEndDrag(PointerEvent pointer); }

public interface IScroll { void OnScroll(PointerEvent pointer); }

/// <summary>Can receive keyboard focus.</summary>
public interface IFocus
{
    void OnFocus();
    void OnFocusLost();
}

/// <summary>Receives keyboard events while focused. Returns false for events that it doesn't handle.</summary>
public interface ITyping { bool OnTyping(in TypingEvent typed); }
