using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The root of a screen: everything with a rectangle below it is laid out and drawn as one. An overlay covers the window;
/// otherwise the canvas stands in the world where its object is.
/// </summary>
public sealed partial class Canvas : InterfaceComponent
{
    static readonly List<Canvas> canvases = [];
    static bool isUnsorted;
    readonly InterfacePicture picture = new();
    Painter? painter;
    bool isChanged = true;
    bool overlay = true;
    int sortingOrder;
    float scaleFactor = 1;

    /// <summary>All that are switched on, back to front.</summary>
    public static IReadOnlyList<Canvas> All
    {
        get
        {
            if (isUnsorted)
                Sort();
            return canvases;
        }
    }

    /// <summary>Covers the window. Off: a plane in the world, one unit of the canvas to one of the world before its scale.</summary>
    public bool Overlay
    {
        get => overlay;
        set
        {
            overlay = value;
            isUnsorted = true;
            Fit();
        }
    }

    /// <summary>Higher ones are drawn later and take pointers first.</summary>
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            sortingOrder = value;
            isUnsorted = true;
        }
    }

    /// <summary>Pixels of the screen for one unit of the canvas; text is drawn at this fineness.</summary>
    public float ScaleFactor
    {
        get => scaleFactor;
        set
        {
            if (scaleFactor == value || value <= 0)
                return;
            scaleFactor = value;
            Fit();
        }
    }

    /// <summary>Off: the canvas is only looked at.</summary>
    public bool TakesPointers { get; set; } = true;

    /// <summary>Brings all layouts and texts up to date inside this call.</summary>
    public static void ForceUpdate()
    {
        for (var i = 0; i < canvases.Count; i++)
            canvases[i].Refit();
        Layout.Update();
        ScrollView.SettleAll();
    }

    /// <summary>The canvas as quads, up to date.</summary>
    public InterfacePicture GetPicture()
    {
        if (!isChanged)
            return picture;
        isChanged = false;
        fromWorld = overlay ? Matrix4x4.Identity : Rect.WorldToLocal;
        (painter ??= new Painter(this, picture)).Paint();
        return picture;
    }

    /// <summary>Counts up when objects move between canvases, so that everyone looks up anew where it belongs.</summary>
    internal static int TreeVersion { get; set; }

    /// <summary>Something changed on any canvas since the last picture.</summary>
    internal static bool AnyChanged
    {
        get;
        set
        {
            field = value;
            if (value)
                ChangeCount++;
        }
    } = true;

    /// <summary>Grows with every change, for those who need to know whether the screen is still as they saw it.</summary>
    internal static int ChangeCount { get; private set; }

    internal static void Reset()
    {
        canvases.Clear();
        Layout.Clear();
        TintFades.Clear();
        TreeVersion++;
        AnyChanged = true;
    }

    /// <summary>Lays everything out once a frame, before drawing.</summary>
    internal static void UpdateAll()
    {
        TintFades.Update();
        PictureAtlas.Update();
        for (var i = 0; i < canvases.Count; i++)
            canvases[i].Refit();
        if (!AnyChanged)
            return;
        Layout.Update();
        ScrollView.SettleAll();
        AnyChanged = false;
    }

    internal static void MarkAll()
    {
        foreach (var canvas in canvases)
            canvas.MarkChanged();
    }

    internal void MarkChanged()
    {
        isChanged = true;
        AnyChanged = true;
    }

    protected override void OnEnable()
    {
        canvases.Add(this);
        isUnsorted = true;
        TreeVersion++;
        Fit();
    }

    protected override void OnDisable()
    {
        canvases.Remove(this);
        TreeVersion++;
    }

    /// <summary>Everything in the world lies behind every overlay.</summary>
    static bool IsBehind(Canvas a, Canvas b) => a.overlay == b.overlay ? a.sortingOrder < b.sortingOrder : b.overlay;

    static void Sort()
    {
        isUnsorted = false;
        // Few and nearly in order; equal ones stay in the order in which they came.
        for (var i = 1; i < canvases.Count; i++)
            for (var j = i; j > 0 && IsBehind(canvases[j], canvases[j - 1]); j--)
                (canvases[j], canvases[j - 1]) = (canvases[j - 1], canvases[j]);
    }
}
