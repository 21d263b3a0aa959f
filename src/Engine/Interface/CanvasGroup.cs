namespace Tamberlyn.Engine;

/// <summary>Fades and locks everything below its object as one.</summary>
public sealed class CanvasGroup : InterfaceComponent
{
    float alpha = 1;

    public float Alpha
    {
        get => alpha;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (alpha == value)
                return;
            alpha = value;
            MarkCanvas();
        }
    }

    /// <summary>Off: the controls below take no input.</summary>
    public bool Interactable { get; set { field = value; MarkCanvas(); } } = true;

    /// <summary>Off: pointers pass through everything below.</summary>
    public bool BlocksRays { get; set; } = true;

    /// <summary>Takes no notice of the groups above.</summary>
    public bool IgnoresParents { get; set { field = value; MarkCanvas(); } }

    protected override void OnEnable()
    {
        if (Rect is { } rect)
            rect.Group = this;
        MarkCanvas();
    }

    protected override void OnDisable()
    {
        if (Rect is { } rect && rect.Group == this)
            rect.Group = null;
        MarkCanvas();
    }
}
