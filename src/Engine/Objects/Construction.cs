namespace Tamberlyn.Engine;

/// <summary>
/// Defers OnCreate and OnEnable while a template or scene is being built, until all its objects, components and fields are set up.
/// </summary>
static class Construction
{
    static readonly List<Component> pending = [];
    static int depth;

    public static bool IsOpen => depth > 0;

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
            Finish(first);
    }

    static void Finish(int first)
    {
        var made = pending.GetRange(first, pending.Count - first);
        pending.RemoveRange(first, pending.Count - first);
        foreach (var component in made)
            if (component.Exists() && component.SceneObject.ActiveInHierarchy)
                component.Create();
        foreach (var component in made)
            if (component.Exists())
                component.EnableIfActive();
    }
}
