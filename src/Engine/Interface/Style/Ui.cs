using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Factory methods for themed UI elements: <c>Ui.Button(row, "Play", Start)</c>.
/// Each returns the new component; position it through its <c>Rect</c>.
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

    /// <summary>An image with any sprite, or a plain color. Not a raycast target.</summary>
    public static Image Image(Transform? parent, Sprite? sprite, Color? color = null, string name = "Image")
    {
        var image = Rect(parent, name).SceneObject.Add<Image>();
        image.Sprite = sprite;
        image.Color = color ?? Color.White;
        image.RaycastTarget = false;
        return image;
    }

    /// <summary>A nine-sliced theme sprite that fills its parent.</summary>
    public static Image SlicedImage(Transform? parent, string spriteName, string? name = null)
    {
        var image = Image(parent, Theme.Sprite(spriteName), name: name ?? spriteName);
        image.Type = ImageType.Sliced;
        image.BorderScale = Theme.pixel;
        return image;
    }

    /// <summary>Copies a sprite into the UI atlas now, so that the frame that first draws it doesn't have to.</summary>
    public static void Preload(Sprite? sprite) => SpriteAtlas.GetRegion(sprite?.Texture);

    /// <summary>A theme icon at its native size.</summary>
    public static Image Icon(Transform? parent, string spriteName) => Icon(parent, Theme.Sprite(spriteName));

    public static Image Icon(Transform? parent, Sprite? sprite, float size = 0)
    {
        var image = Image(parent, sprite, name: "Icon");
        var area = size > 0 ? new Vector2(size) : (sprite?.Rectangle.Size ?? new Vector2(24)) * Theme.pixel;
        image.PreserveAspect = true;
        image.Rect.Anchor(new(0.5f), new(0.5f));
        image.Rect.SizeDelta = area;
        image.Rect.SetLayoutSize(area.X, area.Y);
        return image;
    }

    /// <summary>Dims everything behind a dialog and blocks pointer events.</summary>
    public static Image Backdrop(Transform? parent)
    {
        var image = Image(parent, null, Theme.backdrop, "Backdrop");
        image.RaycastTarget = true;
        return image;
    }

    /// <summary>A window background that blocks pointer events.</summary>
    public static Image Panel(Transform? parent, string name = "Panel")
    {
        var image = SlicedImage(parent, "panel", name);
        image.RaycastTarget = true;
        image.Rect.Mirrors = true;
        return image;
    }

    /// <summary>A subtle background for grouping related elements.</summary>
    public static Image Card(Transform? parent, string name = "Card") => SlicedImage(parent, "panelVeil", name);

    /// <summary>The background of an item slot.</summary>
    public static Image Slot(Transform? parent, string name = "Slot") => SlicedImage(parent, "slot", name);

    /// <summary>Stacks children vertically, each at its preferred height and the column's full width.</summary>
    public static VerticalLayout Column(Transform? parent, float? spacing = null, float padding = 0, string name = "Column")
    {
        var layout = Rect(parent, name).SceneObject.Add<VerticalLayout>();
        layout.Spacing = spacing ?? Theme.spacing;
        layout.Padding = new Padding(padding);
        layout.ExpandWidth = true;
        return layout;
    }

    /// <summary>Arranges children horizontally.</summary>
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

    /// <summary>A spacer that takes the free space in a row or column.</summary>
    public static RectTransform Space(Transform? parent) => Rect(parent, "Space").Stretch();
}
