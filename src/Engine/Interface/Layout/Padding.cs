namespace Tamberlyn.Engine;

/// <summary>Empty space inside the edges of a rectangle.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float horizontal, float vertical) : this(horizontal, horizontal, vertical, vertical) { }

    public float Along(Axis axis) => axis == Axis.Horizontal ? Left + Right : Top + Bottom;

    /// <summary>The left or top padding.</summary>
    public float Before(Axis axis) => axis == Axis.Horizontal ? Left : Top;
}
