namespace Tamberlyn.Engine;

/// <summary>Base class of everything drawn on a canvas. An object has at most one.</summary>
public abstract class Graphic : UiComponent
{
    readonly QuadList quads = new();
    Rect builtArea;
    bool isGeometryDirty = true;
    bool builtRightToLeft;
    Color color = Color.White;
    Color stateTint = Color.White;

    public Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            MarkCanvasDirty();
        }
    }

    /// <summary>Whether pointer raycasts hit this graphic. Turn it off for decoration.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>The tint that shows a control's state.</summary>
    internal Color StateTint
    {
        get => stateTint;
        set
        {
            if (stateTint == value)
                return;
            stateTint = value;
            MarkCanvasDirty();
        }
    }


    /// <summary>True if nothing is drawn outside the rectangle, so that the graphic can be culled by it.</summary>
    internal virtual bool DrawsWithinRect => true;

    /// <summary>Schedules a rebuild of the quads before the next draw.</summary>
    protected void MarkGeometryDirty()
    {
        isGeometryDirty = true;
        MarkCanvasDirty();
    }

    /// <summary>Generates the quads for the size and pivot of <see cref="UiComponent.Rect"/>. Vertex colors are multiplied by the graphic's color later.</summary>
    protected abstract void Build(QuadList quads);

    protected override void OnEnable()
    {
        Rect.Graphic = this;
        MarkCanvasDirty();
    }

    protected override void OnDisable()
    {
        if (Rect.Graphic != this)
            return;
        Rect.Graphic = null;
        Rect.Canvas.OrNull()?.MarkDirty();
    }

    internal QuadList GetQuads()
    {
        if (!isGeometryDirty && builtArea == Rect.Area && builtRightToLeft == Fonts.IsRightToLeft && !NeedsRebuild())
            return quads;
        isGeometryDirty = false;
        builtRightToLeft = Fonts.IsRightToLeft;
        builtArea = Rect.Area;
        quads.Clear();
        try
        {
            Build(quads);
        }
        catch (Exception error)
        {
            // The rest of the screen is still drawn.
            Log.Exception(error);
        }
        return quads;
    }

    /// <summary>Lets a subclass request a rebuild for reasons other than a size or property change.</summary>
    private protected virtual bool NeedsRebuild() => false;
}
