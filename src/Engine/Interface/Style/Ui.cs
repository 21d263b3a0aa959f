using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Builds screens in the house style, one short call for each thing: <c>Ui.Button(row, "Play", Start)</c>.
/// Every call answers the component, whose <c>Rect</c> places it.
/// </summary>
public static partial class Ui
{
    static Theme Theme => Theme.Current;

    /// <summary>An empty rectangle that covers its parent.</summary>
    public static RectTransform Rect(Transform? parent, string name = "Area") =>
        ((RectTransform)new SceneObject(name, parent, new RectTransform()).Transform).Fill();

    /// <summary>A canvas over the whole window, scaled to its size.</summary>
    public static Canvas Canvas(string name, int order = 0, Transform? parent = null)
    {
        var canvas = new SceneObject(name, parent, new RectTransform()).Add<Canvas>();
        canvas.SortingOrder = order;
        canvas.SceneObject.Add<CanvasScaler>();
        return canvas;
    }

    /// <summary>A picture of any kind, or a plain colour; decoration, so pointers pass through it.</summary>
    public static Image Image(Transform? parent, Sprite? sprite, Color? color = null, string name = "Image")
    {
        var image = Rect(parent, name).SceneObject.Add<Image>();
        image.Sprite = sprite;
        image.Color = color ?? Color.White;
        image.RaycastTarget = false;
        return image;
    }

    /// <summary>A picture of the interface that fills its place, stretched by its borders.</summary>
    public static Image Picture(Transform? parent, string picture, string? name = null)
    {
        var image = Image(parent, Theme.Sprite(picture), name: name ?? picture);
        image.Type = ImageType.Sliced;
        image.BorderScale = Theme.pixel;
        return image;
    }

    /// <summary>A sign of the interface in its own size.</summary>
    public static Image Icon(Transform? parent, string picture) => Icon(parent, Theme.Sprite(picture));

    public static Image Icon(Transform? parent, Sprite? sprite, float size = 0)
    {
        var image = Image(parent, sprite, name: "Icon");
        var area = size > 0 ? new Vector2(size) : (sprite?.Rectangle.Size ?? new Vector2(24)) * Theme.pixel;
        image.PreserveAspect = true;
        image.Rect.Anchor(new(0.5f), new(0.5f));
        image.Rect.SizeDelta = area;
        image.Rect.Want(area.X, area.Y);
        return image;
    }

    /// <summary>Darkens everything behind a dialog and keeps pointers from it.</summary>
    public static Image Backdrop(Transform? parent)
    {
        var image = Image(parent, null, Theme.backdrop, "Backdrop");
        image.RaycastTarget = true;
        return image;
    }

    /// <summary>The surface of a window.</summary>
    public static Image Panel(Transform? parent, string name = "Panel")
    {
        var image = Picture(parent, "panel", name);
        image.RaycastTarget = true;
        return image;
    }

    /// <summary>A quiet ground that holds a few things together.</summary>
    public static Image Card(Transform? parent, string name = "Card") => Picture(parent, "panelVeil", name);

    /// <summary>A place for an item.</summary>
    public static Image Slot(Transform? parent, string name = "Slot") => Picture(parent, "slot", name);

    /// <summary>Puts children below each other, each as high as it wants and as wide as the column.</summary>
    public static VerticalLayout Column(Transform? parent, float? spacing = null, float padding = 0, string name = "Column")
    {
        var layout = Rect(parent, name).SceneObject.Add<VerticalLayout>();
        layout.Spacing = spacing ?? Theme.spacing;
        layout.Padding = new Padding(padding);
        layout.ExpandWidth = true;
        return layout;
    }

    /// <summary>Puts children beside each other.</summary>
    public static HorizontalLayout Row(Transform? parent, float? spacing = null, float padding = 0, string name = "Row")
    {
        var layout = Rect(parent, name).SceneObject.Add<HorizontalLayout>();
        layout.Spacing = spacing ?? Theme.spacing;
        layout.Padding = new Padding(padding);
        layout.ChildAlignment = TextAnchor.MiddleLeft;
        return layout;
    }

    public static GridLayout Grid(Transform? parent, Vector2 cellSize, int columns = 0, float? spacing = null, string name = "Grid")
    {
        var layout = Rect(parent, name).SceneObject.Add<GridLayout>();
        layout.CellSize = cellSize;
        layout.Columns = columns;
        layout.Spacing = new Vector2(spacing ?? Theme.spacing / 2);
        return layout;
    }

    /// <summary>Takes up the free room in a row or column.</summary>
    public static RectTransform Space(Transform? parent) => Rect(parent, "Space").Stretch();
}
