namespace Tamberlyn.Game;

/// <summary>Lives from the first scene to the end: prepares the game's data once, and leads from a world back to the lobby.</summary>
public sealed partial class GameManager : Singleton<GameManager>
{
    public static bool isDebug;
    public static Color debugColor;
    public static int debugPrio;

    /// <summary>Raised once when the data is ready, then emptied.</summary>
    public static Action? OnInitialized;

    /// <summary>False while the world's preview screenshot is being taken.</summary>
    public bool previewReady = true;

    public static bool IsInitialized { get; private set; }

    public static bool IsWorldScene() => Scene.Active.Index == SceneUtil.WorldSceneIndex;

    public static void LoadLobbyScene()
    {
        WorldEntity.Instance?.Saver.SaveIfInterrupted();
        // The official server has no lobby and hosts its world again instead.
        Scenes.Load(ServerScene.IsServerUsed ? ServerScene.SceneName : SceneUtil.LobbyScene);
    }

    public static void SetPause(bool isPaused) => Log.D(isDebug, $"SetPause: {isPaused}");

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.MakePersistent(SceneObject);
        App.Paused += OnPause;
        App.FocusChanged += OnFocus;
    }

    protected override void OnDestroy()
    {
        if (IsInstance)
        {
            App.Paused -= OnPause;
            App.FocusChanged -= OnFocus;
        }
        base.OnDestroy();
    }

    void OnPause(bool isPaused)
    {
        SetPause(isPaused);
        if (!isPaused)
            StartRoutine(TryQuitOnConnectionLostCoroutine());
    }

    internal void OnFocus(bool hasFocus) => OnPause(!hasFocus);
}
