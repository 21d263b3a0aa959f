namespace Tamberlyn.Engine;

/// <summary>
/// While a template or a scene is being built, creation callbacks wait until every object, component and field is in place.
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
            // What is half built never comes alive.
            pending.RemoveRange(first, pending.Count - first);
            throw;
        }
        finally
        {
            depth--;
        }
        // An inner template is finished by the outermost one, whose fields may still change it.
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
