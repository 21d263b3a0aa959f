using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The state of the mouse or one touch. The same instance is passed to all handlers, from hover to release.</summary>
public sealed class PointerEvent
{
    public const int Mouse = -1;

    /// <summary><see cref="Mouse"/>, or the id of the finger.</summary>
    public int PointerId { get; internal init; }

    /// <summary>True for a touch, including one simulated by the mouse.</summary>
    public bool IsTouch => PointerId >= 0;

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public int Button { get; internal set; }

    /// <summary>Pixels from the lower left of the screen.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Movement since the last event, in pixels.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>Wheel notches.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>Number of quick presses at one position; 2 for a double click.</summary>
    public int ClickCount { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The object under the pointer.</summary>
    public SceneObject? Hovered { get; internal set; }

    /// <summary>The object that received the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that receives drag events.</summary>
    public SceneObject? Dragged { get; internal set; }

    internal SceneObject? ClickTarget;
    internal bool IsDown;
    internal double PressTime;

    /// <summary>The objects that received an enter event but no exit event yet, innermost first.</summary>
    internal readonly List<SceneObject> Entered = [];
}
