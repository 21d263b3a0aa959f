namespace Tamberlyn.Game;

/// <summary>The sorting orders of the game's canvases, from back to front.</summary>
public static class CanvasOrder
{
    public const int Lobby = 0;

    /// <summary>The HUD and the in-world menus.</summary>
    public const int Hud = 10;

    /// <summary>The in-world tutorial, which points at the HUD and its windows.</summary>
    public const int Tutorial = 15;

    /// <summary>Dialogs that belong to the world scene.</summary>
    public const int WorldDialogs = 20;

    public const int Loading = 900;

    /// <summary>The logo and the dialogs shown over the loading screen during start-up.</summary>
    public const int Startup = 910;

    /// <summary>Video ads. A world may load behind one.</summary>
    public const int Ad = 950;

    /// <summary>Queued dialogs, which persist across scenes.</summary>
    public const int GlobalDialogs = 999;

    /// <summary>The flash that shows a hit, also to a player who looks at a window.</summary>
    public const int HitFlash = 1000;
}
