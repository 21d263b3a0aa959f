/*
 * Turns mouse and touch input into hover, press, click, drag and scroll calls on UI objects.
 * Update runs UpdateMouse and then UpdateTouches, which feed the same public methods that other
 * code can call directly. Those store the new position first, then raycast for the hovered object,
 * and only then drag, press or release, because each step reads what the one before wrote. State
 * that lasts between calls, such as the pressed, dragged and entered objects, lives in one
 * PointerEvent per pointer id.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Pointer handling: hover, press, drag and release.</summary>
public static partial class EventSystem
{
    const double DoubleClickSeconds = 0.35;
    static readonly List<PointerEvent> pointers = [];
    static readonly List<SceneObject> hoverChain = [];
    static double clock;
    /// <summary>
    /// The Canvas.ChangeCount seen by the last mouse update. A different count forces a new raycast
    /// under a resting mouse, because the UI may have changed beneath it.
    /// </summary>
    static int hoverChangeCount = -1;

    /// <summary>Moves a pointer. IDs from 0 up are touches; <see cref="PointerEvent.Mouse"/> is the mouse.</summary>
    public static void MovePointer(Vector2 position, int pointerId = PointerEvent.Mouse)
    {
        var pointer = GetOrAddPointer(pointerId);
        Move(pointer, position);
        UpdateHover(pointer);
        UpdateDrag(pointer);
    }

    public static void PressPointer(Vector2 position, int pointerId = PointerEvent.Mouse, int button = 0)
    {
        var pointer = GetOrAddPointer(pointerId);
        Move(pointer, position);
        UpdateHover(pointer);
        Press(pointer, button);
    }

    /// <summary>
    /// Hover and drag are brought up to the release position first, because Release compares the
    /// object now hovered with the click target. A touch is then forgotten and its objects get exit
    /// events, while the mouse goes on hovering.
    /// </summary>
    public static void ReleasePointer(Vector2 position, int pointerId = PointerEvent.Mouse)
    {
        var pointer = GetOrAddPointer(pointerId);
        Move(pointer, position);
        UpdateHover(pointer);
        UpdateDrag(pointer);
        Release(pointer);
        if (pointerId != PointerEvent.Mouse)
            RemovePointer(pointer);
    }

    /// <summary>Presses and releases at one position.</summary>
    public static void Click(Vector2 position, int pointerId = PointerEvent.Mouse, int button = 0)
    {
        PressPointer(position, pointerId, button);
        ReleasePointer(position, pointerId);
    }

    public static void ScrollWheel(Vector2 position, Vector2 notches)
    {
        var pointer = GetOrAddPointer(PointerEvent.Mouse);
        Move(pointer, position);
        UpdateHover(pointer);
        // Set only while the handlers run, because the same instance also carries later events,
        // which must not repeat the wheel movement.
        pointer.Scroll = notches;
        Send<IScroll, PointerEvent>(FindHandler<IScroll>(pointer.Hovered), static (handler, pointer) => handler.OnScroll(pointer), pointer);
        pointer.Scroll = default;
    }

    static void UpdateMouse()
    {
        // A locked cursor controls the camera and doesn't interact with the UI.
        if (Input.CursorLock)
        {
            if (FindPointer(PointerEvent.Mouse) is { } locked)
            {
                Release(locked);
                RemovePointer(locked);
            }
            return;
        }
        var position = Input.MousePosition;
        // Skip the raycast if neither the mouse nor the UI has changed.
        if (GetOrAddPointer(PointerEvent.Mouse).Position != position || hoverChangeCount != Canvas.ChangeCount)
            MovePointer(position);
        hoverChangeCount = Canvas.ChangeCount;
        // With MouseAsTouch, the left button is handled as a touch.
        for (var button = Input.MouseAsTouch ? 1 : 0; button < 3; button++)
        {
            var pointer = GetOrAddPointer(PointerEvent.Mouse);
            // One frame may contain both a press and a release. End any press from an earlier frame first.
            if (Input.MouseUp(button) && pointer.IsDown && pointer.Button == button)
                ReleasePointer(position);
            // A pointer tracks a single button, so a second one pressed while the first is held is
            // ignored.
            if (!Input.MouseDown(button) || pointer.IsDown)
                continue;
            PressPointer(position, button: button);
            // The button went down and up within this frame, so its release must be sent now.
            if (!Input.IsMouseHeld(button))
                ReleasePointer(position);
        }
        if (Input.MouseWheel != default)
            ScrollWheel(position, Input.MouseWheel);
    }

    static void UpdateTouches()
    {
        var touches = Input.Touches;
        for (var i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            // A tap that fits in one frame can arrive as Ended alone and still needs a press
            // before its release. A touch that began goes on to MovePointer at the same position,
            // where the zero Delta starts no drag.
            if (touch.Phase == TouchPhase.Began || touch.Phase == TouchPhase.Ended && FindPointer(touch.Id) is null)
                PressPointer(touch.Position, touch.Id);
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
                ReleasePointer(touch.Position, touch.Id);
            else
                MovePointer(touch.Position, touch.Id);
        }
    }

    static void Move(PointerEvent pointer, Vector2 position)
    {
        // Must be computed before Position is overwritten. A new pointer starts at (0, 0), so its
        // first Delta is the whole position.
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
    }

    /// <summary>Sends exit and enter events to the objects that the pointer left or entered, including their ancestors.</summary>
    static void UpdateHover(PointerEvent pointer)
    {
        Raycast(pointer.Position);
        pointer.Hovered = hits.Count > 0 ? hits[0].SceneObject : null;
        hoverChain.Clear();
        for (var ancestor = pointer.Hovered?.Transform; ancestor is not null; ancestor = ancestor.Parent)
            hoverChain.Add(ancestor.SceneObject);
        // Exits go out before enters. Moving between two buttons of one panel exits the first and
        // enters the second, while the panel, an ancestor of both, gets neither event.
        for (var i = 0; i < pointer.Entered.Count; i++)
        {
            var exited = pointer.Entered[i];
            if (exited.Exists() && hoverChain.Contains(exited))
                continue;
            pointer.Entered.RemoveAt(i--);
            Send<IPointerExit, PointerEvent>(exited, static (handler, pointer) => handler.OnPointerExit(pointer), pointer);
        }
        for (var i = 0; i < hoverChain.Count; i++)
        {
            var entered = hoverChain[i];
            if (pointer.Entered.Contains(entered))
                continue;
            pointer.Entered.Add(entered);
            Send<IPointerEnter, PointerEvent>(entered, static (handler, pointer) => handler.OnPointerEnter(pointer), pointer);
        }
    }

    static void Press(PointerEvent pointer, int button)
    {
        // Measured from the previous press, not the first: presses in one place at 10.0, 10.2 and
        // 10.5 seconds count 1, 2 and 3, and one at 11.0 starts again at 1.
        var isRepeated = clock - pointer.PressTime < DoubleClickSeconds && Vector2.Distance(pointer.PressPosition, pointer.Position) < DragThreshold;
        pointer.ClickCount = isRepeated ? pointer.ClickCount + 1 : 1;
        pointer.PressTime = clock;
        pointer.PressPosition = pointer.Position;
        pointer.Button = button;
        pointer.IsDown = true;
        pointer.IsDragging = false;
        // Clear the focus first, so that an edited value is committed before the press handlers read it.
        if (FindHandler<IFocus>(pointer.Hovered) is var focus && !EngineObject.AreSame(focus, Selected))
            Select(null);
        // Looked up separately, so that a press on a button in a list can click the button but
        // drag the list. If nothing handles the press itself, the click target becomes Pressed and
        // can still get the up event.
        pointer.ClickTarget = FindHandler<IPointerClick>(pointer.Hovered);
        pointer.Dragged = FindHandler<IDrag>(pointer.Hovered);
        pointer.Pressed = FindHandler<IPointerDown>(pointer.Hovered) ?? pointer.ClickTarget;
        Send<IPointerDown, PointerEvent>(pointer.Pressed, static (handler, pointer) => handler.OnPointerDown(pointer), pointer);
    }

    static void UpdateDrag(PointerEvent pointer)
    {
        if (!pointer.IsDown || !pointer.Dragged.Exists() || pointer.Delta == default)
            return;
        if (!pointer.IsDragging)
        {
            // With the threshold at 10, a press at (100, 100) becomes a drag at (106, 108),
            // exactly 10 away, but not at (106, 107). A threshold of 0 lets any movement pass.
            var threshold = pointer.Dragged.Get<IDrag>()?.IgnoresDragThreshold == true ? 0 : DragThreshold;
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < threshold)
                return;
            pointer.IsDragging = true;
            Send<IBeginDrag, PointerEvent>(pointer.Dragged, static (handler, pointer) => handler.OnBeginDrag(pointer), pointer);
            // Dragging a list by one of its buttons must not click the button.
            if (!EngineObject.AreSame(pointer.Pressed, pointer.Dragged))
            {
                SendPointerUp(pointer);
                pointer.ClickTarget = null;
            }
        }
        Send<IDrag, PointerEvent>(pointer.Dragged, static (handler, pointer) => handler.OnDrag(pointer), pointer);
    }

    static void Release(PointerEvent pointer)
    {
        if (!pointer.IsDown)
            return;
        pointer.IsDown = false;
        // Chosen before the up handlers can change anything. The click handlers' objects are
        // compared, not the hovered ones, so a press on a button's icon released on its label
        // still clicks.
        var clicked = pointer.ClickTarget.Exists() && EngineObject.AreSame(FindHandler<IPointerClick>(pointer.Hovered), pointer.ClickTarget) ? pointer.ClickTarget : null;
        SendPointerUp(pointer);
        Send<IPointerClick, PointerEvent>(clicked, static (handler, pointer) => handler.OnPointerClick(pointer), pointer);
        if (pointer.IsDragging)
            Send<IEndDrag, PointerEvent>(pointer.Dragged, static (handler, pointer) => handler.OnEndDrag(pointer), pointer);
        // Reset only after the click and end events, whose handlers can still see whether the
        // pointer was dragging.
        pointer.IsDragging = false;
        pointer.Dragged = null;
        pointer.ClickTarget = null;
    }

    static void SendPointerUp(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        // Cleared first, so that the release after a drag that already sent the up event does not
        // send a second one.
        pointer.Pressed = null;
        Send<IPointerUp, PointerEvent>(pressed, static (handler, pointer) => handler.OnPointerUp(pointer), pointer);
    }

    static void RemovePointer(PointerEvent pointer)
    {
        pointers.Remove(pointer);
        pointer.Hovered = null;
        foreach (var exited in pointer.Entered)
            Send<IPointerExit, PointerEvent>(exited, static (handler, pointer) => handler.OnPointerExit(pointer), pointer);
        pointer.Entered.Clear();
    }

    static PointerEvent? FindPointer(int pointerId)
    {
        foreach (var pointer in pointers)
            if (pointer.PointerId == pointerId)
                return pointer;
        return null;
    }

    static PointerEvent GetOrAddPointer(int pointerId)
    {
        if (FindPointer(pointerId) is { } existing)
            return existing;
        var pointer = new PointerEvent { PointerId = pointerId };
        pointers.Add(pointer);
        return pointer;
    }
}
