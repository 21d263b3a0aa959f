namespace Tamberlyn.Engine;

// All components of an object that handle an event receive it. What an object doesn't handle goes to the nearest parent that does.

/// <summary>The pointer came over the object or something below it.</summary>
public interface IPointerEnter { void OnPointerEnter(PointerEvent pointer); }

public interface IPointerExit { void OnPointerExit(PointerEvent pointer); }

public interface IPointerDown { void OnPointerDown(PointerEvent pointer); }

/// <summary>Comes to the object that took the press, wherever the pointer is.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent pointer); }

/// <summary>Pressed and released over the same object.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent pointer); }

public interface IBeginDrag { void OnBeginDrag(PointerEvent pointer); }

/// <summary>Makes its object draggable.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent pointer);

    /// <summary>Drags from the first pixel on, where others wait until the way is clearly more than a click.</summary>
    bool DragsAtOnce => false;
}

public interface IEndDrag { void OnEndDrag(PointerEvent pointer); }

public interface IScroll { void OnScroll(PointerEvent pointer); }

/// <summary>Can have the keyboard.</summary>
public interface IFocus
{
    void OnFocus();
    void OnFocusLost();
}

/// <summary>Gets what is typed while it has the keyboard; answers false for keys that it leaves to others.</summary>
public interface ITyping { bool OnTyping(in Typed typed); }
