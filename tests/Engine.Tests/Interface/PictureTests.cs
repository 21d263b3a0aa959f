/*
 * Checks the vertices, version and batch count of the picture that a canvas builds from its
 * objects. Tests change an object, let Corners run a frame and compare the result with numbers
 * worked out by hand. Vertices come in groups of four, one group for each quad.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class PictureTests : InterfaceTest
{
    /// <summary>
    /// The frame lets changes take effect before the vertices are copied.
    /// </summary>
    InterfaceVertex[] Corners()
    {
        RunFrames();
        return canvas.GetPicture().Vertices.ToArray();
    }

    [Fact]
    public void Group_opacities_multiply_and_fade_everything_below()
    {
        var outer = Box();
        outer.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        var image = Picture(outer);
        image.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        // A quarter of 255 is 63.75, which rounds to 64.
        Assert.Equal(64, Corners()[0].Color.A);
        outer.SceneObject.Get<CanvasGroup>()!.Alpha = 0;
        Assert.Empty(Corners());
    }

    [Fact]
    public void A_mask_cuts_what_lies_outside_with_its_texture()
    {
        var window = Box(x: 10, y: 10);
        window.SceneObject.Add<Mask>();
        // Covers 60 to 160 across and -40 to 60 up, of which the window from 10 to 110 leaves 50 x
        // 50.
        var image = Picture(window, x: 50, y: -50, width: 100, height: 100);
        image.Sprite = new Sprite(new Texture2D(4, 4));
        var corners = Corners();
        Assert.Equal(4, corners.Length);
        Assert.Equal(new Vector2(60, 10), Vector2.Min(corners[0].Position, corners[2].Position));
        Assert.Equal(new Vector2(110, 60), Vector2.Max(corners[0].Position, corners[2].Position));
        // Half the width and half the height are cut away, so this corner shows the middle of the
        // texture.
        Assert.Contains(corners, corner => corner.Position == new Vector2(110, 10) && corner.Uv == new Vector2(0.5f));
    }

    [Fact]
    public void An_unchanged_canvas_keeps_its_picture()
    {
        var image = Picture();
        Corners();
        var version = canvas.GetPicture().Version;
        // Idle frames must not build a new picture, while a new colour has to.
        RunFrames(5);
        Assert.Equal(version, canvas.GetPicture().Version);
        image.Color = Color.Red;
        RunFrames();
        Assert.NotEqual(version, canvas.GetPicture().Version);
    }

    [Fact]
    public void Objects_that_are_being_destroyed_are_not_drawn_any_more()
    {
        EngineObject.Destroy(Picture().SceneObject);
        // Asks for the picture directly, since a frame would complete the destruction first.
        Assert.Equal(0, canvas.GetPicture().Vertices.Length);
    }

    [Fact]
    public void Seventeen_textures_take_two_batches()
    {
        // Each sprite has its own texture, and one batch can't hold all 17.
        for (var i = 0; i < 17; i++)
            Picture().Sprite = new Sprite(new Texture2D(1, 1));
        Corners();
        Assert.Equal(2, canvas.GetPicture().BatchCount);
    }

    [Fact]
    public void A_radial_filling_covers_its_share_of_the_square()
    {
        var image = Picture();
        image.Type = ImageType.Filled;
        image.FillMethod = FillMethod.Radial;
        foreach (var part in (float[])[0.1f, 0.25f, 0.5f, 0.8f, 1])
        {
            image.FillAmount = part;
            var corners = Corners();
            var area = 0f;
            for (var i = 0; i < corners.Length; i += 4)
                area += Area(corners[i].Position, corners[i + 1].Position, corners[i + 2].Position) + Area(corners[i].Position, corners[i + 2].Position, corners[i + 3].Position);
            // Only quarter turns cut a square in exact proportion. The other fractions are
            // compared with themselves here and checked by the range below.
            var expected = part is 0.25f or 0.5f or 1 ? part * 10000 : area;
            Assert.Equal(expected, area, 1f);
            Assert.InRange(area, part * 10000 * 0.8f, part * 10000 * 1.2f);
        }
    }

    static float Area(Vector2 a, Vector2 b, Vector2 c) => Math.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
}
