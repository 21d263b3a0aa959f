/*
 * Opens a resizable window through SDL, creates an OpenGL 3.3 core context for it and answers
 * questions about its size, display, clipboard and text input. The constructor sets the context
 * attributes, opens the window, measures it and then installs the handlers for special situations.
 * Present normally swaps the window's buffers; once DelayPresenting has succeeded, it goes through
 * a presenter with a second context instead. ReadSize keeps Width, Height and the presenter in
 * step with the window's size in pixels.
 */
using System.Numerics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Tamberlyn.Engine;

/// <summary>The real window, with an OpenGL 3.3 core context.</summary>
sealed unsafe partial class SdlWindow : IWindow
{
    SDL_Window* window;
    SDL_GLContextState* context;
    /// <summary>
    /// This and the presenter stay null unless DelayPresenting gets as far as creating them.
    /// </summary>
    SDL_GLContextState* presenterContext;
    DelayedPresenter? presenter;

    public SdlWindow(string title, int width, int height, int sampleCount)
    {
        // App.Run handles SIGINT and SIGTERM itself.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartupException($"no display is available ({SDL_GetError()})");
        // The driver's name is known only after SDL_Init. The watch ends with the constructor,
        // even if that throws.
        using var displayWatch = SDL_GetCurrentVideoDriver() == "x11" ? new DisplayWatch() : null;
        // SDL reads these attributes when it creates the window and the context, so they have to
        // be set before Open.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        (width, height) = FitToDisplay(width, height);
        // DelayedPresenter changes contexts while the next frame is queued but must not start.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RELEASE_BEHAVIOR, 0);
        Open(sampleCount);
        // Not every driver can smooth edges.
        if (context is null && sampleCount > 0)
            Open(0);
        // Without a window the context is null too, so this check comes first; otherwise a missing
        // window would be blamed on the graphics driver.
        if (window is null)
            throw new StartupException($"can't open a window ({SDL_GetError()})");
        if (context is null)
            throw new StartupException($"the graphics driver doesn't support OpenGL 3.3 ({SDL_GetError()})");
        ReadSize();
        KeepRunningWithoutDisplay();
        KeepRunningInModalLoops();
        KeepLockedCursorInside();

        // The sample count is part of the window's pixel format, so a second attempt replaces the
        // window as well as the context.
        void Open(int samples)
        {
            if (window is not null)
                SDL_DestroyWindow(window);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLEBUFFERS, samples > 0 ? 1 : 0);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, samples);
            window = SDL_CreateWindow(title, width, height,
                SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
            context = window is null ? null : SDL_GL_CreateContext(window);
        }
    }

    /// <summary>
    /// The message box has no parent window, so it can be shown before a window exists.
    /// </summary>
    public static void ShowError(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);

    public bool HasGraphics => true;

    public int Width { get; private set; }

    public int Height { get; private set; }

    public bool HasFocus { get; private set; } = true;

    public void SetIcon(string file)
    {
        // Windows takes the sharper sizes of the executable's icon.
        if (OperatingSystem.IsWindows())
            return;
        var image = SDL_LoadPNG(file);
        SDL_SetWindowIcon(window, image);
        SDL_DestroySurface(image);
    }

    public bool IsFullScreen
    {
        // Asks SDL for the window's state instead of remembering the last value that was set.
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            // SDL reports a rate of 0 if it is unknown; 60 keeps the result positive.
            return mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        }
    }

    public bool VerticalSync { set => SDL_GL_SetSwapInterval(value ? 1 : 0); }

    public string Clipboard { get => SDL_GetClipboardText() ?? ""; set => SDL_SetClipboardText(value); }

    public void SetTextInput(bool isEnabled, Vector2 caret)
    {
        if (!isEnabled)
        {
            SDL_StopTextInput(window);
            return;
        }
        var density = Density;
        // The caret is in pixels from the lower edge, while SDL counts window units from the upper
        // one. With a density of 2 and a Height of 1200, a caret at (300, 200) becomes x = 150, y
        // = (1200 - 200) / 2 = 500.
        var area = new SDL_Rect { x = (int)(caret.X / density), y = (int)((Height - caret.Y) / density), w = 1, h = 24 };
        SDL_SetTextInputArea(window, &area, 0);
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    public nint GetGlProcAddress(string name) => SDL_GL_GetProcAddress(name);

    public void DelayPresenting()
    {
        int sampleCount;
        // The textures that frames are drawn to have no samples.
        if (SDL_GetCurrentVideoDriver() != "x11" || (SDL_GL_GetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, &sampleCount) && sampleCount > 0))
            return;
        // Sharing applies to the context that is current during creation, and lets both contexts
        // use the same textures.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
        presenterContext = SDL_GL_CreateContext(window);
        // Creating a context makes it current, so the main one is restored before the result is
        // checked.
        SDL_GL_MakeCurrent(window, context);
        if (presenterContext is null)
            return;
        // The presenter calls back to change contexts: the second one while it shows a frame, the
        // main one otherwise.
        presenter = new DelayedPresenter(GL.GetApi(GetGlProcAddress), isShowing => SDL_GL_MakeCurrent(window, isShowing ? presenterContext : context), () => SDL_GL_SwapWindow(window));
        presenter.Resize(Width, Height);
    }

    public void Present()
    {
        if (presenter is not null)
            presenter.Present();
        else
            SDL_GL_SwapWindow(window);
    }

    public void Dispose()
    {
        // The presenter goes first because its callbacks use the window and both contexts.
        presenter?.Dispose();
        SDL_GL_DestroyContext(presenterContext);
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    /// <summary>Pixels per unit of SDL's window coordinates.</summary>
    float Density => SDL_GetWindowPixelDensity(window) is > 0 and var density ? density : 1;

    /// <summary>
    /// Where the desktop magnifies its programs, a window of the given pixels would be too small to read. On a small display, the window must
    /// leave room for its title and for the desktop's own bars, which would hide the controls at its lower edge.
    /// </summary>
    static (int Width, int Height) FitToDisplay(int width, int height)
    {
        const float MaxShareOfDisplay = 0.9f;
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect bounds, area;
        if (!SDL_GetDisplayBounds(display, &bounds) || !SDL_GetDisplayUsableBounds(display, &area))
            return (width, height);
        // The largest scale at which both sides fit into 90% of the usable area. For 1280 x 720 on
        // a usable 1280 x 680, that is 0.9 * min(1, 0.944) = 0.85, so the window shrinks to about
        // 1088 x 612.
        var maxScale = MaxShareOfDisplay * Math.Min((float)area.w / width, (float)area.h / height);
        // A virtual display has no bars, and its windows no title.
        if (area.w == bounds.w && area.h == bounds.h)
            maxScale = Math.Max(maxScale, 1);
        // The display's own scale counts only from 1 up, which also covers the 0 that SDL returns
        // on failure. The limit is applied last and can still push the result below 1.
        var scale = Math.Min(Math.Max(SDL_GetDisplayContentScale(display), 1), maxScale);
        return ((int)(width * scale), (int)(height * scale));
    }

    /// <summary>
    /// Neither side is ever less than 1, even if SDL reports 0. DelayPresenting passes the size on
    /// itself, since the presenter doesn't exist during the first call.
    /// </summary>
    void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        (Width, Height) = (Math.Max(width, 1), Math.Max(height, 1));
        presenter?.Resize(Width, Height);
    }
}
