namespace Tamberlyn.Engine;

/// <summary>Loads scenes by name or index. A load takes effect between two frames: the old scene is destroyed, then the new one is built.</summary>
public static class Scenes
{
    static readonly List<(string Name, Action Build)> registered = [];
    static SceneLoad? pendingLoad;

    /// <summary>Raised with the old scene after its objects have been destroyed.</summary>
    public static event Action<Scene>? Unloaded;

    /// <summary>Raised when the new scene's objects have been created, before their first frame.</summary>
    public static event Action<Scene>? SceneLoaded;

    /// <summary>Raised with the old and the new scene.</summary>
    public static event Action<Scene, Scene>? ActiveChanged;

    /// <summary>The names of the registered scenes, in index order.</summary>
    public static IEnumerable<string> Names => registered.Select(static scene => scene.Name);

    /// <summary>Scenes are indexed in registration order, from 0.</summary>
    public static void Register(string name, Action build) => registered.Add((name, build));

    public static SceneLoad Load(string name)
    {
        var index = registered.FindIndex(scene => scene.Name == name);
        return index >= 0 ? Load(index) : throw new ArgumentException($"There is no scene '{name}'; known: {string.Join(", ", Names)}");
    }

    public static SceneLoad Load(int index)
    {
        if (index < 0 || index >= registered.Count)
            throw new ArgumentOutOfRangeException(nameof(index), index, $"There are {registered.Count} scenes");
        // The last request in a frame wins. Complete the earlier one so that routines don't wait for it forever.
        var previous = pendingLoad;
        pendingLoad = new SceneLoad(index);
        previous?.Finish();
        return pendingLoad;
    }

    /// <summary>Makes the object's whole hierarchy, from its root down, survive scene loads.</summary>
    public static void MakePersistent(SceneObject target)
    {
        var root = target.Transform.Root.SceneObject;
        root.Scene.RemoveRoot(root);
        root.MoveToScene(Scene.Persistent);
        Scene.Persistent.AddRoot(root);
    }

    /// <summary>Called by the frame loop at the end of each frame.</summary>
    internal static void ApplyPendingLoad()
    {
        if (pendingLoad is not { } load)
            return;
        pendingLoad = null;
        var oldScene = Scene.Active;
        var (name, build) = registered[load.Index];
        var newScene = Scene.Create(name, load.Index);
        Scene.Active = newScene;
        oldScene.Unload();
        SafeEvent.Raise(Unloaded, oldScene);
        try
        {
            ConstructionScope.Run(build);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        load.Finish();
        SafeEvent.Raise(SceneLoaded, newScene);
        SafeEvent.Raise(ActiveChanged, oldScene, newScene);
    }

    internal static void Reset()
    {
        registered.Clear();
        pendingLoad = null;
        Unloaded = null;
        SceneLoaded = null;
        ActiveChanged = null;
        Scene.Reset();
    }
}
