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
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowLocks();
        }
    } = true;

    /// <summary>Off: pointers pass through everything below.</summary>
    public bool BlocksRays { get; set; } = true;

    /// <summary>Takes no notice of the groups above.</summary>
    public bool IgnoresParents { get; set { field = value; ShowLocks(); MarkCanvas(); } }

    protected override void OnEnable()
    {
        Rect.Group = this;
        if (!Interactable)
            ShowLocks();
        MarkCanvas();
    }

    protected override void OnDisable()
    {
        if (Rect.Group == this)
            Rect.Group = null;
        ShowLocks();
        Rect.Canvas.OrNull()?.MarkChanged();
    }

    /// <summary>The controls below look locked or free.</summary>
    void ShowLocks()
    {
        if (SceneObject.ActiveInHierarchy)
            foreach (var control in SceneObject.GetAllInChildren<Selectable>())
                control.ShowState();
    }
}
