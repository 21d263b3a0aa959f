namespace Tamberlyn.Game;

/// <summary>Lets the mouse drag a cell's contents to another cell, or out of the window. That equals a click on each of the two places.</summary>
public sealed class SlotDrag : Component, IBeginDrag, IDrag, IEndDrag
{
    SlotEntry cell = null!;
    Image? dragged;

    /// <summary>Not for touch controls, where a drag scrolls the list.</summary>
    public static void Add(SlotEntry cell)
    {
        if (Keys.Instance is not { touchControls: true })
            cell.SceneObject.Add<SlotDrag>().cell = cell;
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        SlotEntry.Selected = null;
        cell.button.OnClick.Invoke();
        if (cell.slot.baseData is not { } data || cell.backgroundImage.Rect.Canvas is not { } canvas)
            return;
        dragged = Ui.Icon(canvas.Transform, data.GetIcon(), cell.iconImage.Rect.Width).Named("DraggedIcon");
        dragged.Rect.Anchor(Vector2.Zero, Vector2.Zero);
        Follow(pointer);
    }

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnEndDrag(PointerEvent pointer)
    {
        RemoveIcon();
        if (pointer.Hovered?.GetInParents<SlotEntry>() is { } target)
        {
            if (target != cell)
                target.button.OnClick.Invoke();
        }
        else
            pointer.Hovered?.Get<DropZoneView>()?.OnPointerClick(pointer);
    }

    protected override void OnDisable() => RemoveIcon();

    void Follow(PointerEvent pointer)
    {
        if (dragged.OrNull() is { Transform.Parent: RectTransform area } icon && area.ToLocal(pointer.Position) is { } position)
            icon.Rect.AnchoredPosition = position - area.Area.Min;
    }

    void RemoveIcon()
    {
        if (dragged.OrNull() is { } icon)
            Destroy(icon.SceneObject);
        dragged = null;
    }
}
