using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The root of a UI hierarchy, which is laid out and drawn as a unit. An overlay canvas covers the window;
/// a world-space canvas is drawn at its object's transform.
/// </summary>
public sealed partial class Canvas : UiComponent
{
    static readonly List<Canvas> canvases = [];
    static bool isUnsorted;
    readonly UiDrawList drawList = new();
    UiDrawListBuilder? builder;
    bool isDirty = true;
    bool overlay = true;
    int sortingOrder;
    float scaleFactor = 1;

    /// <summary>All enabled canvases, back to front.</summary>
    public static IReadOnlyList<Canvas> All
    {
        get
        {
            if (isUnsorted)
                Sort();
            return canvases;
        }
    }

    /// <summary>True: covers the window. False: a plane in world space, where one canvas unit is one world unit before scaling.</summary>
    public bool Overlay
    {
        get => overlay;
        set
        {
            overlay = value;
            isUnsorted = true;
            FitToScreen();
        }
    }

    /// <summary>Canvases with a higher order are drawn on top and receive pointer events first.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            sortingOrder = value;
            isUnsorted = true;
        }
    }

    /// <summary>Screen pixels per canvas unit. Text is rasterized at this scale.</summary>
    public float ScaleFactor
    {
        get => scaleFactor;
        set
        {
            if (scaleFactor == value || value <= 0)
                return;
            scaleFactor = value;
            FitToScreen();
        }
    }

    /// <summary>If false, raycasts and keyboard navigation skip this canvas.</summary>
    public bool AcceptsPointerInput { get; set; } = true;

    /// <summary>Updates all layouts and texts immediately.</summary>
    public static void ForceUpdate()
    {
        for (var i = 0; i < canvases.Count; i++)
            canvases[i].FitIfResized();
        UpdateLayouts();
    }

    /// <summary>Returns the canvas's quads, rebuilding them if anything changed.</summary>
    public UiDrawList GetDrawList()
    {
        if (!isDirty)
            return drawList;
        isDirty = false;
        fromWorld = overlay ? Matrix4x4.Identity : Rect.WorldToLocal;
        (builder ??= new UiDrawListBuilder(this, drawList)).Build();
        return drawList;
    }

    /// <summary>Incremented when the UI hierarchy changes, to invalidate each rectangle's cached canvas.</summary>
    internal static int HierarchyVersion { get; set; }

    /// <summary>True if any canvas changed since the last layout update.</summary>
    internal static bool AnyDirty
    {
        get;
        set
        {
            field = value;
            if (value)
                ChangeCount++;
        }
    } = true;

    /// <summary>Incremented on every change to any canvas, so callers can tell whether a cached raycast is still valid.</summary>
    internal static int ChangeCount { get; private set; }

    internal static void Reset()
    {
        canvases.Clear();
        Layout.Clear();
        TintFades.Clear();
        HierarchyVersion++;
        AnyDirty = true;
    }

    /// <summary>Updates fades, the atlas and layouts. Called once per frame, before drawing.</summary>
    internal static void UpdateAll()
    {
        TintFades.Update();
        SpriteAtlas.Update();
        for (var i = 0; i < canvases.Count; i++)
            canvases[i].FitIfResized();
        if (!AnyDirty)
            return;
        UpdateLayouts();
        AnyDirty = false;
    }

    static void UpdateLayouts()
    {
        Layout.Update();
        if (!ScrollView.ClampAll())
            return;
        // The content of resized viewports is laid out in the same frame.
        Layout.Update();
        ScrollView.ClampAll();
    }

    /// <summary>Mirrors all canvases after a change between a left-to-right and a right-to-left language.</summary>
    internal static void RefreshDirection()
    {
        foreach (var canvas in canvases)
            canvas.Rect.RefreshDirection();
    }

    internal static void MarkAllDirty()
    {
        foreach (var canvas in canvases)
            canvas.MarkDirty();
    }

    internal void MarkDirty()
    {
        isDirty = true;
        AnyDirty = true;
    }

    protected override void OnEnable()
    {
        canvases.Add(this);
        isUnsorted = true;
        HierarchyVersion++;
        FitToScreen();
        // The language may have changed while the canvas was disabled.
        Rect.RefreshDirection();
    }

    protected override void OnDisable()
    {
        canvases.Remove(this);
        HierarchyVersion++;
    }

    /// <summary>World-space canvases sort behind all overlays.</summary>
    static bool IsBehind(Canvas a, Canvas b) => a.overlay == b.overlay ? a.sortingOrder < b.sortingOrder : b.overlay;

    static void Sort()
    {
        isUnsorted = false;
        // Insertion sort: it is stable, and the list is short and nearly sorted.
        for (var i = 1; i < canvases.Count; i++)
            for (var j = i; j > 0 && IsBehind(canvases[j], canvases[j - 1]); j--)
                (canvases[j], canvases[j - 1]) = (canvases[j - 1], canvases[j]);
    }
}
