using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The program's one window. Behind it the operating system stays hidden; without a screen a stand-in takes its place.</summary>
public interface IWindow : IDisposable
{
    /// <summary>There is a real window with an OpenGL 3.3 context.</summary>
    bool HasGraphics { get; }

    /// <summary>Size of the drawing area in pixels.</summary>
    int Width { get; }

    int Height { get; }

    /// <summary>Size of text and controls that the system asks for; 1 is normal.</summary>
    float Scale { get; }

    bool HasFocus { get; }

    string Title { set; }

    bool IsFullScreen { get; set; }

    /// <summary>Pictures a second that the screen shows.</summary>
    float RefreshRate { get; }

    /// <summary>Waits for the screen's refresh when presenting.</summary>
    bool VerticalSync { set; }

    string Clipboard { get; set; }

    void Resize(int width, int height);

    void SetCursorLock(bool isLocked);

    /// <summary>The caret in pixels from the lower left.</summary>
    void SetTextEntry(bool isOn, Vector2 caret);

    /// <summary>The address of an OpenGL call, or 0.</summary>
    nint FindGraphicsCall(string name);

    /// <summary>Passes everything that happened on to <see cref="Input"/> and <see cref="App"/>.</summary>
    void ReadEvents();

    /// <summary>Shows what was drawn.</summary>
    void Present();
}
