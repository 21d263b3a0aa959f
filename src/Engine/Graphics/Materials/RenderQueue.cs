namespace Tamberlyn.Engine;

/// <summary>The order of drawing. Anything from <see cref="Transparent"/> on is sorted from far to near, the rest from near to far.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;
    public const int AlphaTest = 2450;
    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
