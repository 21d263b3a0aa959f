namespace Tamberlyn.Engine;

/// <summary>Draw order. Queues from <see cref="Transparent"/> up are sorted back to front, lower ones front to back.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;
    public const int AlphaTest = 2450;

    /// <summary>The sky is drawn just before this queue, so later ones can blend with it.</summary>
    public const int AfterSky = 2500;

    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
