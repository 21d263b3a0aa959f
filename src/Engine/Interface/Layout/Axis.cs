/*
 * Reads or replaces one component of a vector by axis, so that layout code can treat widths and
 * heights alike.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// LayoutGroup indexes two-element arrays with these values, so they must stay 0 and 1.
/// </summary>
public enum Axis { Horizontal, Vertical }

static class AxisExtensions
{
    public static float On(this Vector2 vector, Axis axis) => axis == Axis.Horizontal ? vector.X : vector.Y;

    public static Vector2 With(this Vector2 vector, Axis axis, float value) =>
        axis == Axis.Horizontal ? new(value, vector.Y) : new(vector.X, value);
}
