/*
 * Gives the interface tests a canvas and helpers to place and measure rectangles on it. Box and
 * Image put objects at a position counted from their parent's lower left corner, and GetScreenRect
 * reads back where they ended up.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

/// <summary>A canvas of 1000 x 500 pixels, one unit each.</summary>
public abstract class InterfaceTest : EngineTest
{
    protected readonly Canvas canvas;

    protected InterfaceTest()
    {
        // Pixel positions in the derived tests rely on this size.
        Screen.Resize(1000, 500);
        canvas = new SceneObject("Canvas", null, new RectTransform()).Add<Canvas>();
    }

    /// <summary>
    /// Without a parent the box goes directly onto the canvas.
    /// </summary>
    protected RectTransform Box(Transform? parent = null, float x = 0, float y = 0, float width = 100, float height = 100, string name = "Box") =>
        Ui.Rect(parent ?? canvas.Transform, name).Pin(Vector2.Zero, new(x, y), new(width, height));

    protected Image Image(Transform? parent = null, float x = 0, float y = 0, float width = 100, float height = 100, string name = "Image")
    {
        var image = Box(parent, x, y, width, height, name).SceneObject.Add<Image>();
        return image;
    }

    /// <summary>Left, bottom, width and height on the screen.</summary>
    protected static (float, float, float, float) GetScreenRect(Component component) => GetScreenRect(component.SceneObject.Transform);

    protected static (float, float, float, float) GetScreenRect(Transform transform)
    {
        // Corner 0 is the lower left and corner 2 the upper right, so their difference is the
        // size.
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)transform).GetWorldCorners(corners);
        return (Round(corners[0].X), Round(corners[0].Y), Round(corners[2].X - corners[0].X), Round(corners[2].Y - corners[0].Y));
    }

    /// <summary>
    /// Removes float noise, so that tests can compare whole tuples exactly.
    /// </summary>
    static float Round(float value) => MathF.Round(value, 2);
}
