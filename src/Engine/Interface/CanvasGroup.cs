namespace Tamberlyn.Engine;

/// <summary>Controls the opacity and interactivity of its object and all descendants.</summary>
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

    /// <summary>If false, the controls in the group accept no input.</summary>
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

    /// <summary>If false, pointer raycasts pass through the group.</summary>
    public bool BlocksRays { get; set; } = true;

    /// <summary>If true, the settings of parent groups don't apply.</summary>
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

    /// <summary>Updates the enabled or disabled appearance of the controls in the group.</summary>
    void ShowLocks()
    {
        if (SceneObject.ActiveInHierarchy)
            foreach (var control in SceneObject.GetAllInChildren<Selectable>())
                control.ShowState();
    }
}
