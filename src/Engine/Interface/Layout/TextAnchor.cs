using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Alignment of content within a rectangle.</summary>
public enum TextAnchor
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

public static class TextAnchorExtensions
{
    /// <summary>The fraction of free space that goes before the content: x from the left, y from the top.</summary>
    public static Vector2 ToFraction(this TextAnchor anchor) => new((int)anchor % 3 / 2f, (int)anchor / 3 / 2f);
}
