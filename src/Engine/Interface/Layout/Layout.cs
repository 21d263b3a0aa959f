/*
 * Collects rectangles whose layout is out of date and rebuilds them from their outermost groups.
 * Marks come from MarkForRebuild, or from controllers whose size differs from the one they last
 * laid out. Update maps each mark to a root, sorts the roots by depth and runs RebuildNow, which
 * walks the tree once for widths and once for heights. Controllers obtain sizes through Measure,
 * and groups cache theirs by Version. All state is static and unsynchronized, so calls must not
 * overlap between threads.
 */
namespace Tamberlyn.Engine;

/// <summary>Rebuilds dirty layouts once per frame before drawing, or immediately on request.</summary>
public static class Layout
{
    /// <summary>
    /// Layout can resize or mark other rectangles and so cause another pass. The limit ends cycles
    /// in which controllers keep undoing each other.
    /// </summary>
    const int MaxPasses = 4;
    static readonly HashSet<RectTransform> dirtyRects = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Scratch list of Update, filled and emptied again within each pass.
    /// </summary>
    static readonly List<(int Depth, RectTransform Rect)> roots = [];
    static readonly List<LayoutController> controllers = [];

    /// <summary>Incremented on each layout pass and change, to invalidate cached measurements.</summary>
    internal static int Version { get; private set; }

    /// <summary>Lays out the rectangle and its descendants immediately.</summary>
    public static void RebuildNow(RectTransform rect)
    {
        // Groups reuse a measurement while Version is unchanged. Each step drops the cache: first
        // for changes made before the call, then because heights may depend on the new widths, and
        // last so that later callers see the final sizes.
        Version++;
        SetHorizontal(rect);
        Version++;
        SetVertical(rect);
        Version++;
    }

    /// <summary>Schedules a layout of the rectangle and its enclosing groups before the next draw.</summary>
    public static void MarkForRebuild(RectTransform rect)
    {
        dirtyRects.Add(rect);
        Version++;
        Canvas.AnyDirty = true;
    }

    /// <summary>A rectangle's layout size, combined from all its layout elements.</summary>
    public static LayoutSize Measure(RectTransform rect, Axis axis)
    {
        // -1 stands for no answer yet. ApplyPriority ignores negative sizes, so it remains only if
        // no element gives a value. Each of the three sizes is decided separately and may come
        // from a different element.
        var (min, preferred, flexible) = (-1f, -1f, -1f);
        var (minPriority, preferredPriority, flexiblePriority) = (int.MinValue, int.MinValue, int.MinValue);
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !components[i].IsActiveAndEnabled)
                continue;
            var size = element.Measure(axis);
            ApplyPriority(ref min, ref minPriority, size.Min, element.LayoutPriority);
            ApplyPriority(ref preferred, ref preferredPriority, size.Preferred, element.LayoutPriority);
            ApplyPriority(ref flexible, ref flexiblePriority, size.Flexible, element.LayoutPriority);
        }
        min = Math.Max(min, 0);
        // The preferred size is never below the minimum: a minimum of 50 and a preference of 30
        // give 50.
        return new(min, Math.Max(preferred, min), Math.Max(flexible, 0));
    }

    internal static void Add(LayoutController controller) => controllers.Add(controller);

    internal static void Remove(LayoutController controller) => controllers.Remove(controller);

    internal static void Clear()
    {
        dirtyRects.Clear();
        controllers.Clear();
    }

    /// <summary>Lays out all dirty or resized rectangles, repeating until stable or the pass limit is reached.</summary>
    internal static void Update()
    {
        for (var pass = 0; pass < MaxPasses; pass++)
        {
            // Finds controllers that were resized without being marked, for instance by a change
            // of their parent's size.
            foreach (var controller in controllers)
                if (controller.IsDirty)
                    dirtyRects.Add(controller.Rect);
            if (dirtyRects.Count == 0)
                return;
            foreach (var rect in dirtyRects)
                if (rect.SceneObject is { IsDestroyed: false, ActiveInHierarchy: true })
                    AddRoot(FindRoot(rect));
            // Must come before the rebuilds, so that marks made by running controllers are kept
            // for the next pass.
            dirtyRects.Clear();
            // Outer roots go first, because they may set the size on which deeper roots depend.
            roots.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
            foreach (var (_, rect) in roots)
                RebuildNow(rect);
            roots.Clear();
        }
        // Marks left by the last pass are dropped, so a cycle doesn't carry them into the next
        // call. Controllers whose size still differs are found again there through IsDirty.
        dirtyRects.Clear();
    }

    static void ApplyPriority(ref float chosen, ref int chosenPriority, float size, int priority)
    {
        // A higher priority wins even with a smaller size: 80 at priority 1 replaces 120 at
        // priority 0. At equal priority the larger size wins.
        if (size < 0 || priority < chosenPriority || priority == chosenPriority && size <= chosen)
            return;
        chosen = size;
        chosenPriority = priority;
    }

    /// <summary>The outermost enclosing layout group; nested groups are laid out from there.</summary>
    static RectTransform FindRoot(RectTransform rect)
    {
        var root = rect;
        // Stops at the first parent without an active group, even if there is another group
        // further up.
        while (root.Parent is RectTransform parent && HasGroup(parent))
            root = parent;
        return root;
    }

    static bool HasGroup(RectTransform rect)
    {
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup { IsActiveAndEnabled: true })
                return true;
        return false;
    }

    static void AddRoot(RectTransform rect)
    {
        // Several marked children often share one root, which should be laid out only once per
        // pass.
        foreach (var (_, root) in roots)
            if (root == rect)
                return;
        var depth = 0;
        for (var ancestor = rect.Parent; ancestor is not null; ancestor = ancestor.Parent)
            depth++;
        roots.Add((depth, rect));
    }

    static void SetHorizontal(RectTransform rect)
    {
        // The rectangle comes before its children, so that their controllers work with the width
        // it has just given them. SetVertical keeps the same order for heights.
        RunControllers(rect, static controller => controller.SetHorizontal());
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform { SceneObject.ActiveSelf: true } child)
                SetHorizontal(child);
    }

    static void SetVertical(RectTransform rect)
    {
        RunControllers(rect, static controller => controller.SetVertical());
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform { SceneObject.ActiveSelf: true } child)
                SetVertical(child);
    }

    /// <summary>Runs the controllers that size the rectangle itself, then the groups that arrange its children.</summary>
    static void RunControllers(RectTransform rect, Action<ILayoutController> set)
    {
        // Two loops make the order independent of the component order: a fitter first sizes the
        // rectangle, then the group arranges children within that size.
        var components = rect.SceneObject.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutController controller and not LayoutGroup && components[i].IsActiveAndEnabled)
                RunController(controller, set);
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup { IsActiveAndEnabled: true } group)
                RunController(group, set);
    }

    /// <summary>Logs exceptions, so that one broken controller doesn't abort the frame.</summary>
    static void RunController(ILayoutController controller, Action<ILayoutController> set)
    {
        try
        {
            set(controller);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
