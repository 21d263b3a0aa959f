namespace Tamberlyn.Engine;

/// <summary>
/// The atlas textures shared by small sprites and glyphs, so that a screen needs only a draw call or two. Regions are shelf-packed
/// and never freed; when all pages are full, the atlas is discarded and refilled.
/// </summary>
static class AtlasPages
{
    /// <summary>Large enough for all of the HUD's sprites and glyphs, since each change of the page costs a draw call.</summary>
    public const int Size = 2048;

    /// <summary>More on a large screen, where text is larger: what doesn't fit at once, such as a lively chat in Chinese, is rasterized again in every frame.</summary>
    static int MaxPages => Math.Max(2, Screen.Width * Screen.Height / 900_000);

    record struct Row(int Y, int Height, int NextX);

    static readonly List<Texture2D> pages = [];
    static readonly List<Row> rows = [];

    /// <summary>Incremented when the atlas is discarded, which invalidates all allocated regions.</summary>
    public static int Generation { get; private set; }

    /// <summary>Allocates a region. It must not be larger than a page.</summary>
    public static (Texture2D Page, int X, int Y) Allocate(int width, int height)
    {
        if (pages.Count > 0 && TryAllocate(width, height, out var x, out var y))
            return (pages[^1], x, y);
        AddPage();
        TryAllocate(width, height, out x, out y);
        return (pages[^1], x, y);
    }

    static bool TryAllocate(int width, int height, out int x, out int y)
    {
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i];
            if (height > row.Height || height * 3 < row.Height * 2 || row.NextX + width > Size)
                continue;
            (x, y) = (row.NextX, row.Y);
            rows[i] = row with { NextX = row.NextX + width };
            return true;
        }
        var top = rows.Count == 0 ? 0 : rows[^1].Y + rows[^1].Height;
        (x, y) = (0, top);
        // Round the row height up, so that slightly taller regions fit too.
        var rowHeight = Math.Min((height + 7) / 8 * 8, Size - top);
        if (height > rowHeight)
            return false;
        rows.Add(new Row(top, rowHeight, width));
        // Transparent white, so that filtering doesn't darken edges next to empty texels. It also reaches one texel above the row.
        pages[^1].FillRows(top, Math.Min(rowHeight + 1, Size - top), new(255, 255, 255, 0));
        return true;
    }

    static void AddPage()
    {
        if (pages.Count >= MaxPages)
        {
            // Canvases keep the old pages alive until they are rebuilt.
            pages.Clear();
            Generation++;
            Canvas.MarkAllDirty();
        }
        pages.Add(new Texture2D(Size, Size) { Name = "Interface", UsesPointFilter = false, Wrap = TextureWrap.Clamp, IsSparse = true });
        rows.Clear();
    }
}
