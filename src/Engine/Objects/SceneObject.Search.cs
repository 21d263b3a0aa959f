namespace Tamberlyn.Engine;

public sealed partial class SceneObject
{
    /// <summary>The first component of the type on this object, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    /// <summary>The first component of the type on this object or a descendant, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Transform.Children)
            if (child.SceneObject.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>The first component of the type on this object or an ancestor.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (Transform? node = Transform; node is not null; node = node.Parent)
            if (node.SceneObject.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first object of that name in all scenes.</summary>
    public static SceneObject? Find(string name, bool includeInactive = false) =>
        All().FirstOrDefault(o => o.Name == name && (includeInactive || o.ActiveInHierarchy));

    /// <summary>The first component of the type in all scenes.</summary>
    public static T? FindFirst<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in Scene.Loaded)
            for (var i = 0; i < scene.Roots.Count; i++)
                if (scene.Roots[i].GetInChildren<T>(includeInactive) is { } found)
                    return found;
        return null;
    }

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var scene in Scene.Loaded)
            foreach (var root in scene.Roots)
                root.Collect(found, includeInactive);
        return found;
    }

    static IEnumerable<SceneObject> All() =>
        Scene.Loaded.SelectMany(scene => scene.Roots).SelectMany(root => root.Transform.SelfAndDescendants()).Select(node => node.SceneObject);

    void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        foreach (var component in components)
            if (component is T match && !component.IsDestroyed)
                found.Add(match);
        foreach (var child in Transform.Children)
            child.SceneObject.Collect(found, includeInactive);
    }
}
