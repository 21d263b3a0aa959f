/*
 * Checks what a canvas hands to the renderer: the vertices, batches and version of its draw list.
 * Tests change images, masks or groups, let Corners run a frame and compare the numbers. Four
 * vertices form one quad, with the corners 0 and 2 opposite each other. The version tells whether
 * the list was rebuilt, and AtlasPages.Generation whether the shared glyph pages were.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Interface;

public class ImageTests : InterfaceTest
{
    /// <summary>
    /// Runs a frame first so that pending changes reach the draw list, and copies the vertices so
    /// that they can be kept and searched.
    /// </summary>
    UiVertex[] Corners()
    {
        RunFrames();
        return canvas.GetDrawList().Vertices.ToArray();
    }

    [Fact]
    public void Nested_group_opacities_multiply()
    {
        var outer = Box();
        outer.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        var image = Image(outer);
        image.SceneObject.Add<CanvasGroup>().Alpha = 0.5f;
        // 0.5 * 0.5 * 255 = 63.75, rounded to 64. With an opacity of 0 no vertices are produced at
        // all.
        Assert.Equal(64, Corners()[0].Color.A);
        outer.SceneObject.Get<CanvasGroup>()!.Alpha = 0;
        Assert.Empty(Corners());
    }

    [Fact]
    public void A_mask_clips_images_and_their_uvs()
    {
        var window = Box(x: 10, y: 10);
        window.SceneObject.Add<Mask>();
        // Relative to the window the image covers 60 to 160 across and -40 to 60 up. The mask ends
        // at 110 and starts at 10, so a square of 50 remains.
        var image = Image(window, x: 50, y: -50, width: 100, height: 100);
        image.Sprite = new Sprite(new Texture2D(256, 256));
        var corners = Corners();
        Assert.Equal(4, corners.Length);
        Assert.Equal(new Vector2(60, 10), Vector2.Min(corners[0].Position, corners[2].Position));
        Assert.Equal(new Vector2(110, 60), Vector2.Max(corners[0].Position, corners[2].Position));
        // The lower right corner of the visible part is the middle of the image: (110 - 60) / 100
        // and (10 + 40) / 100 are both 0.5.
        Assert.Contains(corners, corner => corner.Position == new Vector2(110, 10) && corner.Uv == new Vector2(0.5f));
    }

    [Fact]
    public void An_unchanged_canvas_keeps_its_batches()
    {
        var image = Image();
        // Builds the list once, so that the version read next belongs to a settled canvas.
        Corners();
        var version = canvas.GetDrawList().Version;
        RunFrames(5);
        Assert.Equal(version, canvas.GetDrawList().Version);
        image.Color = Color.Red;
        RunFrames();
        Assert.NotEqual(version, canvas.GetDrawList().Version);
    }

    [Fact]
    public void Objects_pending_destruction_are_not_drawn()
    {
        EngineObject.Destroy(Image().SceneObject);
        // Reads the list without running a frame, while the object still awaits its destruction.
        Assert.Equal(0, canvas.GetDrawList().Vertices.Length);
    }

    [Fact]
    public void Glyphs_that_are_visible_at_once_on_a_large_screen_are_rasterized_once()
    {
        Screen.Resize(3840, 2160);
        // 16 sizes with 94 characters from '!' to '~' make 1504 different glyphs in view together.
        for (var size = 150; size < 166; size++)
        {
            var text = Box(width: 3800, height: 2100).SceneObject.Add<Text>();
            (text.FontSize, text.Value) = (size, string.Concat(Enumerable.Range('!', 94).Select(static letter => $"{(char)letter} ")));
        }
        // The first frames may still fill the pages. From here on the generation has to stand
        // still, or glyphs would be pushing each other out.
        RunFrames(2);
        canvas.GetDrawList();
        var generation = AtlasPages.Generation;
        for (var i = 0; i < 3; i++)
        {
            RunFrames();
            canvas.GetDrawList();
        }
        Assert.Equal(generation, AtlasPages.Generation);
    }

    [Fact]
    public void Small_images_and_texts_share_one_batch()
    {
        // Images and labels alternate, so separate textures for them would break the batch at each
        // step.
        for (var i = 0; i < 40; i++)
        {
            Image().Sprite = new Sprite(new Texture2D(32, 32));
            Ui.Label(canvas.Transform, $"Number {i}");
        }
        Corners();
        Assert.Equal(1, canvas.GetDrawList().Batches.Length);
        // The large texture adds one batch, and the plain image after it must not add a third.
        Image().Sprite = new Sprite(new Texture2D(256, 256));
        Image();
        Corners();
        Assert.Equal(2, canvas.GetDrawList().Batches.Length);
    }

    [Fact]
    public void Changing_a_texture_updates_the_images_that_show_it()
    {
        var texture = new Texture2D(4, 4);
        texture.Fill(Color.Red);
        Image().Sprite = new Sprite(texture);
        Pixel Middle()
        {
            var corners = Corners();
            var page = (Texture2D)canvas.GetDrawList().Batches[0].Texture!;
            // The mean of two opposite corners is the middle of the quad. Using the width for both
            // axes requires a square page.
            var texel = (corners[0].Uv + corners[2].Uv) / 2 * page.Width;
            return page[(int)texel.X, (int)texel.Y];
        }
        Assert.Equal<Pixel>(Color.Red, Middle());
        // The sprite is not assigned again: the change of the texture alone has to reach the page.
        texture.Fill(Color.Blue);
        Assert.Equal<Pixel>(Color.Blue, Middle());
    }

    [Fact]
    public void A_radial_fill_covers_its_fraction_of_the_area()
    {
        var image = Image();
        image.Type = ImageType.Filled;
        image.FillMethod = FillMethod.Radial;
        foreach (var part in (float[])[0.1f, 0.25f, 0.5f, 0.8f, 1])
        {
            image.FillAmount = part;
            var corners = Corners();
            var area = 0f;
            for (var i = 0; i < corners.Length; i += 4)
                area += Area(corners[i].Position, corners[i + 1].Position, corners[i + 2].Position) + Area(corners[i].Position, corners[i + 2].Position, corners[i + 3].Position);
            // The fill turns by angle, and equal angles cut equal areas from a square only at
            // quarter turns. For 0.1 and 0.8 the exact check therefore compares the area with
            // itself, and the range of 20 % below decides: 800 to 1200 for 0.1.
            var expected = part is 0.25f or 0.5f or 1 ? part * 10000 : area;
            Assert.Equal(expected, area, 1f);
            Assert.InRange(area, part * 10000 * 0.8f, part * 10000 * 1.2f);
        }
    }

    /// <summary>
    /// Half the absolute cross product of two sides, so the winding of the triangle doesn't matter.
    /// </summary>
    static float Area(Vector2 a, Vector2 b, Vector2 c) => Math.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
}
