namespace Tamberlyn.Game;

/// <summary>A group of direction buttons for one finger, which can slide from one button to another.</summary>
public sealed class VehicleTouchArea : Component, IPointerDown, IPointerUp, IDrag
{
    readonly List<(Image Image, string Sprite, Vector3 Direction)> buttons = [];

    /// <summary>Of the held button: right, forward and up. Zero if none is held.</summary>
    public Vector3 Direction { get; private set; }

    public static VehicleTouchArea Build(Transform parent, string name, Vector2 corner, Vector2 size)
    {
        var area = Ui.Image(parent, null, Color.Clear, name);
        area.RaycastTarget = true;
        area.Rect.Pin(corner, default, size);
        return area.SceneObject.Add<VehicleTouchArea>();
    }

    /// <summary>The position is relative to the area's center. Where buttons overlap, the earlier one counts.</summary>
    public Image AddButton(string name, string sprite, Vector2 position, float size, Vector3 direction)
    {
        var image = Ui.Icon(Transform, sprite).Named(name);
        image.RaycastTarget = true;
        image.Rect.Pin(new(0.5f), position, new(size));
        buttons.Add((image, sprite, direction));
        return image;
    }

    public void OnPointerDown(PointerEvent pointer) => Press(pointer.Position);

    public void OnDrag(PointerEvent pointer) => Press(pointer.Position);

    public void OnPointerUp(PointerEvent pointer) => ResetButtons();

    protected override void OnDisable() => ResetButtons();

    void Press(Vector2 screenPoint)
    {
        ResetButtons();
        foreach (var (image, sprite, direction) in buttons)
        {
            if (!image.SceneObject.ActiveSelf || !image.Rect.Contains(screenPoint))
                continue;
            (Direction, image.Color, image.Sprite) = (direction, Color.Gray, Theme.Current.Sprite(sprite + "Pressed"));
            return;
        }
    }

    void ResetButtons()
    {
        Direction = default;
        foreach (var (image, sprite, _) in buttons)
            (image.Color, image.Sprite) = (Color.White, Theme.Current.Sprite(sprite));
    }
}
