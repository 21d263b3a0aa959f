namespace Tamberlyn.Engine;

/// <summary>
/// Large textures that small pictures and glyphs share, so that a whole screen is drawn in a call or two. Places are taken in rows of similar
/// height and never given back; when all pages are full, everything starts anew.
/// </summary>
static class AtlasPages
{
    public const int Size = 1024;
    const int MostPages = 8;

    record struct Row(int Y, int Height, int NextX);

    static readonly List<Texture2D> pages = [];
    static readonly List<Row> rows = [];

    /// <summary>Counts up when old pages are given up; who has a place on one asks anew.</summary>
    public static int Generation { get; private set; }

    /// <summary>A free place on a page, at most as large as the page.</summary>
    public static (Texture2D Page, int X, int Y) Take(int width, int height)
    {
        if (pages.Count > 0 && TryTake(width, height, out var x, out var y))
            return (pages[^1], x, y);
        AddPage();
        TryTake(width, height, out x, out y);
        return (pages[^1], x, y);
    }

    static bool TryTake(int width, int height, out int x, out int y)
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
        // A little higher than asked, so that the next size finds room too.
        var rowHeight = Math.Min((height + 7) / 8 * 8, Size - top);
        if (height > rowHeight)
            return false;
        rows.Add(new Row(top, rowHeight, width));
        return true;
    }

    static void AddPage()
    {
        if (pages.Count == MostPages)
        {
            // Canvases hold on to the old pages until they are drawn anew.
            pages.Clear();
            Generation++;
            Canvas.MarkAll();
        }
        var page = new Texture2D(Size, Size) { Name = "Interface", IsPoint = false, Wrap = TextureWrap.Clamp };
        // Soft edges must not darken towards empty places.
        page.Fill(new(255, 255, 255, 0));
        pages.Add(page);
        rows.Clear();
    }
}
