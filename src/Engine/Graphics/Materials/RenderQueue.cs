namespace Tamberlyn.Engine;

/// <summary>Draw order. Queues from <see cref="Transparent"/> up are sorted back to front, lower ones front to back.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;
    public const int AlphaTest = 2450;
    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
