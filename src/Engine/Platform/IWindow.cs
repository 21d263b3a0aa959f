using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The application's only window. Hides the operating system from the rest of the engine.</summary>
public interface IWindow : IDisposable
{
    /// <summary>True if an OpenGL 3.3 context is available.</summary>
    bool HasGraphics { get; }

    /// <summary>Size of the drawing area in pixels.</summary>
    int Width { get; }

    int Height { get; }

    bool HasFocus { get; }

    /// <summary>Sets the icon of title bar and task bar from a PNG file.</summary>
    void SetIcon(string file)
    {
    }

    bool IsFullScreen { get; set; }

    /// <summary>The display's refresh rate in Hz.</summary>
    float RefreshRate { get; }

    bool VerticalSync { set; }

    string Clipboard { get; set; }

    void SetCursorLock(bool isLocked);

    /// <summary>Starts or stops text input. The caret position is in pixels from the lower left corner.</summary>
    void SetTextInput(bool isEnabled, Vector2 caret);

    /// <summary>The address of an OpenGL function, or 0.</summary>
    nint GetGlProcAddress(string name);

    /// <summary>Forwards pending window events to <see cref="Input"/> and <see cref="App"/>.</summary>
    void PollEvents();

    /// <summary>Waits until there is an event for <see cref="PollEvents"/>, but no longer than that. Returns whether there is one.</summary>
    bool WaitForEvent(double seconds)
    {
        if (seconds > 0)
            Thread.Sleep(TimeSpan.FromSeconds(seconds));
        return false;
    }

    /// <summary>Swaps the buffers to show the rendered frame.</summary>
    void Present();

    /// <summary>Lets the renderer work on one frame while the next is prepared, and shows it a frame later. For software renderers.</summary>
    void DelayPresenting()
    {
    }
}
