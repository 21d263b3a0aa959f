namespace Tamberlyn.Engine;

/// <summary>Base of everything that is seen on a canvas: one for each object.</summary>
public abstract class Graphic : InterfaceComponent
{
    readonly QuadList quads = new();
    Rect builtArea;
    bool isStale = true;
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
            MarkCanvas();
        }
    }

    /// <summary>Whether pointers hit it. Decoration should not catch them.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>The colour by which a control shows its state.</summary>
    internal Color StateTint
    {
        get => stateTint;
        set
        {
            if (stateTint == value)
                return;
            stateTint = value;
            MarkCanvas();
        }
    }


    /// <summary>True when nothing is drawn outside of the rectangle, so that it can be skipped with it.</summary>
    internal virtual bool StaysInside => true;

    /// <summary>The shape is built anew before the next picture.</summary>
    protected void MarkShape()
    {
        isStale = true;
        MarkCanvas();
    }

    /// <summary>Writes the shape in white where the colour is to show; size and pivot are those of <see cref="InterfaceComponent.Rect"/>.</summary>
    protected abstract void Build(QuadList quads);

    protected override void OnEnable()
    {
        Rect.Graphic = this;
        MarkCanvas();
    }

    protected override void OnDisable()
    {
        if (Rect.Graphic != this)
            return;
        Rect.Graphic = null;
        Rect.Canvas.OrNull()?.MarkChanged();
    }

    internal QuadList GetQuads()
    {
        if (!isStale && builtArea == Rect.Area && !NeedsBuild())
            return quads;
        isStale = false;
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

    /// <summary>A further reason to build anew, beside changes of the size and of the properties.</summary>
    private protected virtual bool NeedsBuild() => false;
}
