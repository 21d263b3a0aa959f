using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>One mouse button or finger, from hovering to release. The same object goes to all handlers of a press.</summary>
public sealed class PointerEvent
{
    public const int Mouse = -1;

    /// <summary><see cref="Mouse"/>, or the id of the finger.</summary>
    public int PointerId { get; internal init; }

    /// <summary>A finger, or the mouse where it serves as one.</summary>
    public bool IsTouch => PointerId >= 0;

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public int Button { get; internal set; }

    /// <summary>Pixels from the lower left of the screen.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>Notches of the wheel.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>2 for the second of two quick presses at one place.</summary>
    public int ClickCount { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The object under the pointer.</summary>
    public SceneObject? Hovered { get; internal set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that takes the drag.</summary>
    public SceneObject? Dragged { get; internal set; }

    internal SceneObject? ClickTarget;
    internal bool IsDown;
    internal double PressTime;

    /// <summary>Everything that was told that the pointer entered it, innermost first.</summary>
    internal readonly List<SceneObject> Entered = [];
}
