namespace Tamberlyn.Game;

/// <summary>Holds back a quit request (the window's close button, SIGTERM) until the world is saved.</summary>
public sealed partial class WorldEntity
{
    bool isReadyToQuit;

    public static bool IsWantsToQuit { get; private set; }

    [ModuleInitializer]
    internal static void ResetQuitOnWorldEnd() => WorldLifetime.Ended += static () => IsWantsToQuit = false;

    protected override void OnEnable() => App.QuitRequested += WantToQuit;

    protected override void OnDisable() => App.QuitRequested -= WantToQuit;

    bool WantToQuit()
    {
        // A second request after a reported failure means that the player gives up on the save.
        if (isReadyToQuit || !IsGameReady || IsWantsToQuit && Saver.IsFailing)
            return true;
        if (!IsWantsToQuit)
            ExitGameAsync().Forget();
        return false;
    }

    async Task ExitGameAsync()
    {
        IsWantsToQuit = true;
        await GameManager.SaveAndLeaveWorld();
        isReadyToQuit = true;
        App.Quit();
    }
}
