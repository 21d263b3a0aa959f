namespace Tamberlyn.Engine;

/// <summary>A set of scene objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    static readonly List<Scene> loaded = [];
    readonly List<SceneObject> roots = [];

    internal Scene(string name, int index)
    {
        Name = name;
        Index = index;
    }

    /// <summary>The scene that new objects are added to. Never null, even before the first scene is loaded.</summary>
    public static Scene Active { get; internal set; } = Create("", -1);

    /// <summary>Holds the objects that survive scene loads.</summary>
    public static Scene Persistent { get; private set; } = Create("Persistent", -1);

    public static IReadOnlyList<Scene> Loaded => loaded;

    public string Name { get; }

    /// <summary>The index among the registered scenes, or -1 for an unregistered one.</summary>
    public int Index { get; }

    public IReadOnlyList<SceneObject> Roots => roots;

    internal static Scene Create(string name, int index)
    {
        var scene = new Scene(name, index);
        loaded.Add(scene);
        return scene;
    }

    internal void Unload()
    {
        while (roots.Count > 0)
            roots[^1].CompleteDestruction();
        loaded.Remove(this);
    }

    internal static void Reset()
    {
        // OnDestroy callbacks may create objects that need destroying too. The passes are limited because some objects always recreate themselves.
        for (var pass = 0; pass < 8 && loaded.Exists(static scene => scene.roots.Count > 0); pass++)
        {
            var old = loaded.ToArray();
            CreateInitialScenes();
            foreach (var scene in old)
                scene.Unload();
        }
        loaded.Clear();
        CreateInitialScenes();
    }

    static void CreateInitialScenes()
    {
        Active = Create("", -1);
        Persistent = Create("Persistent", -1);
    }

    internal void AddRoot(SceneObject root) => roots.Add(root);

    internal void RemoveRoot(SceneObject root) => roots.Remove(root);

    internal int IndexOf(SceneObject root) => roots.IndexOf(root);
}
