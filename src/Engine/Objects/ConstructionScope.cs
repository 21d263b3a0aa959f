namespace Tamberlyn.Engine;

/// <summary>
/// Defers OnCreate and OnEnable while a template or scene is being built, until all its objects, components and fields are set up.
/// </summary>
static class ConstructionScope
{
    static readonly List<Component> pending = [];
    static int depth;

    public static bool IsActive => depth > 0;

    public static void Add(Component component) => pending.Add(component);

    public static void Run(Action build)
    {
        depth++;
        var first = pending.Count;
        try
        {
            build();
        }
        catch
        {
            // The components of a failed build never get their callbacks.
            pending.RemoveRange(first, pending.Count - first);
            throw;
        }
        finally
        {
            depth--;
        }
        // Nested templates wait for the outermost build, which may still set their fields.
        if (depth == 0)
            RunDeferredCallbacks(first);
    }

    static void RunDeferredCallbacks(int first)
    {
        var created = pending.GetRange(first, pending.Count - first);
        pending.RemoveRange(first, pending.Count - first);
        foreach (var component in created)
            if (component.Exists() && component.SceneObject.ActiveInHierarchy)
                component.Create();
        foreach (var component in created)
            if (component.Exists())
                component.EnableIfActive();
    }
}
