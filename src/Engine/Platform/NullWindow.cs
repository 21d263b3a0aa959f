using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The window of servers and tests; it shows nothing. If it is given an OpenGL function loader, the engine still renders.</summary>
sealed class NullWindow(int width, int height, Func<string, nint>? glLoader = null) : IWindow
{
    public bool HasGraphics => glLoader is not null;
    public int Width { get; } = width;
    public int Height { get; } = height;
    public bool HasFocus => true;
    public bool IsFullScreen { get; set; }
    public float RefreshRate => 60;
    public bool VerticalSync { get; set; }
    public string Clipboard { get; set; } = "";

    public void SetCursorLock(bool isLocked) { }
    public void SetTextInput(bool isEnabled, Vector2 caret) { }
    public nint GetGlProcAddress(string name) => glLoader?.Invoke(name) ?? 0;
    public void PollEvents() { }
    public void Present() { }
    public void Dispose() { }
}
