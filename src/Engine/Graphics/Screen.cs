namespace Tamberlyn.Engine;

/// <summary>The drawing area of the window, in pixels.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 1280;

    public static int Height { get; private set; } = 720;

    /// <summary>The OpenGL framebuffer that the next frame is drawn to; 0 is the window's own.</summary>
    internal static uint FrameBuffer { get; set; }

    /// <summary>The framebuffer's first row is the top one, as in a window's memory. OpenGL starts at the bottom otherwise.</summary>
    internal static bool StartsAtTop { get; set; }

    /// <summary>Raised after the size has changed.</summary>
    public static event Action? Resized;

    /// <summary>Takes a screenshot of the scene and the UI. Black when running without a GPU.</summary>
    public static Texture2D Capture() => Renderer.CaptureScreenshot();

    /// <summary>Called by the window, and by tests and servers that have none.</summary>
    public static void Resize(int width, int height)
    {
        if (width < 1 || height < 1 || (width == Width && height == Height))
            return;
        (Width, Height) = (width, height);
        SafeEvent.Raise(Resized);
    }
}
