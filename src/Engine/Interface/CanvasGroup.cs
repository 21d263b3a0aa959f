namespace Tamberlyn.Engine;

/// <summary>Controls the opacity and interactivity of its object and all descendants.</summary>
public sealed class CanvasGroup : UiComponent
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
            MarkCanvasDirty();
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
            RefreshControls();
        }
    } = true;

    /// <summary>If false, pointer raycasts pass through the group.</summary>
    public bool IsRaycastable { get; set; } = true;

    /// <summary>If true, the settings of parent groups don't apply.</summary>
    public bool IgnoresParents { get; set { field = value; RefreshControls(); MarkCanvasDirty(); } }

    protected override void OnEnable()
    {
        Rect.Group = this;
        if (!Interactable)
            RefreshControls();
        MarkCanvasDirty();
    }

    protected override void OnDisable()
    {
        if (Rect.Group == this)
            Rect.Group = null;
        RefreshControls();
        Rect.Canvas.OrNull()?.MarkDirty();
    }

    /// <summary>Updates the enabled or disabled appearance of the controls in the group.</summary>
    void RefreshControls()
    {
        if (SceneObject.ActiveInHierarchy)
            foreach (var control in SceneObject.GetAllInChildren<Selectable>())
                control.UpdateVisualState();
    }
}
