/*
 * Draws the faces of the dynamites, the lucky block, the arrow trap and the command block, and
 * hands them to the TextureSet by block name. Paint calls the helpers, and each of them starts
 * from a fresh bitmap or a copy and paints from back to front, so the order of the chained calls
 * decides what stays visible. The two dynamites use the same helpers and differ only in the lit
 * flag, which blends the finished picture towards a warm white.
 */
namespace Tamberlyn.Painter;

/// <summary>Cubes that do something: explosives, traps, commands, luck.</summary>
public static class MechanismTextures
{
    public static void Paint(TextureSet textures)
    {
        var red = Ramp.Of("#5a1420 #8a1f28 #bc3030 #da4a3c #f07a58 #ffb494");
        textures.Three("dynamite", FuseTop(red, false), Sticks(red, false), SticksEnd(red));
        textures.Three("dynamiteTriggered", FuseTop(red, true), Sticks(red, true), SticksEnd(red));
        textures.One("luckyBlock", Clover());

        var body = Masonry.Slab("arrowTrap", Palette.Stone);
        // The hole goes into a copy, because body is still needed without it for the other sides.
        var front = body.Copy();
        // The ball is centred on 15.5, and the ten-pixel arrow tip stamped at 11 covers 11 to 20,
        // so both share one centre.
        front.Rect(7, 7, 18, 18, Palette.Stone[1]).Bevel(6, 6, 20, 20, Palette.Stone[0], Palette.Stone[5]).Ball(15.5f, 15.5f, 7, 7, new Ramp(Palette.Black[0]), 0, 0);
        // The tip of an arrow, seen from its sharp end.
        front.Stamp("""
            ....55....
            ...5441...
            ..544311..
            .54443111.
            5444431111
            4444430111
            .44430000.
            ..443000..
            ...4300...
            ....30....
            """, 11, 11, Palette.Iron);
        textures.Six("arrowTrap", body, front);

        var brass = Surface.Metal("command", Palette.Brass).Bevel(0, 0, 32, 32, Palette.Brass[5], Palette.Brass[0]).Bevel(2, 2, 28, 28, Palette.Brass[1], Palette.Brass[5]);
        textures.Three("commandBlock", brass, Terminal(brass), brass);
    }

    static Bitmap Sticks(Ramp red, bool lit)
    {
        // A stick is eight pixels wide and x % 8 picks its shade: a dark gap at 0, a gleam at 1
        // and 2, an even middle, then darker again up to 7.
        var image = Bitmap.From((x, y) => red[(x % 8) switch { 0 => 0, 1 => 4, 2 => 5, 7 => 1, 6 => 2, _ => 3 }]);
        var band = Palette.Birch;
        // The wrapper fills rows 10 to 21. Its light and dark edge rows must follow it, and row 22
        // is its shadow on the sticks.
        image.Rect(0, 10, 32, 12, band[4]).Rect(0, 10, 32, 1, band[5]).Rect(0, 21, 32, 1, band[1]).Rect(0, 22, 32, 1, red[0]);
        // A small bomb instead of letters is understood in every language.
        image.Stamp("""
            .......zy.
            .....33.y.
            ...222....
            .111111...
            11311111..
            13111111..
            11111111..
            11111111..
            .111111...
            """, 12, 11, Palette.Black, late: Palette.Yellow);
        return lit ? image.Map(pixel => pixel.Towards(new Rgba(255, 244, 214), 0.42f)) : image;
    }

    static Bitmap SticksEnd(Ramp red)
    {
        var image = new Bitmap().Fill(red[1]);
        // Sixteen stick ends in cells of eight pixels. A radius of 4.1 is just over half a cell,
        // so neighbours touch and the fill shows only between them.
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
                image.Ball(column * 8 + 3.5f, row * 8 + 3.5f, 4.1f, 4.1f, red, 2, 4).Rect(column * 8 + 3, row * 8 + 3, 2, 2, red[0]);
        return image;
    }

    static Bitmap FuseTop(Ramp red, bool lit)
    {
        // The cord bends at (12, 11) and ends at (16, 6). The five-pixel flame stamped at (14, 4)
        // has its middle there, so the two must move together.
        var image = SticksEnd(red).Line(16, 16, 12, 11, Palette.Birch[3]).Line(17, 16, 13, 11, Palette.Birch[5]).Line(12, 11, 16, 6, Palette.Birch[4]);
        image.Rect(14, 14, 5, 5, Palette.Birch[1]).Rect(15, 15, 3, 3, Palette.Black[1]);
        return lit ? image.Stamp("..5..\n.545.\n54445\n.545.\n..5..", 14, 4, Palette.Yellow).Map(pixel => pixel.Towards(new Rgba(255, 244, 214), 0.3f)) : image;
    }

    /// <summary>A four-leaved clover on violet, framed in gold.</summary>
    static Bitmap Clover()
    {
        var violet = Ramp.Of("#38205c #53308a #7144b4 #8b5cd0 #aa82e4 #d8bcf8");
        var image = Bitmap.From((x, y) => violet[(x / 4 + y / 4) % 2 == 0 ? 3 : 2]);
        image.Bevel(0, 0, 32, 32, Palette.Brass[5], Palette.Brass[1]).Bevel(1, 1, 30, 30, Palette.Brass[4], Palette.Brass[2]).Bevel(2, 2, 28, 28, Palette.Brass[1], Palette.Brass[5]);
        // Shadows lie one pixel right and down and are slightly larger than the leaves, so a dark
        // rim stays visible at the lower right.
        foreach (var (cx, cy) in new[] { (11.5f, 11f), (19.5f, 11f), (11.5f, 18.5f), (19.5f, 18.5f) })
            image.Ball(cx + 1, cy + 1, 4.4f, 4.4f, new Ramp(violet[0]), 0, 0);
        foreach (var (cx, cy) in new[] { (11.5f, 11f), (19.5f, 11f), (11.5f, 18.5f), (19.5f, 18.5f) })
            image.Ball(cx, cy, 4.2f, 4.2f, Palette.GrassLight, 1, 5);
        return image.Line(15, 16, 18, 26, Palette.Grass[1]).Line(16, 16, 19, 26, Palette.GrassLight[2]).Rect(15, 14, 2, 2, Palette.Grass[0]);
    }

    static Bitmap Terminal(Bitmap plate)
    {
        var image = plate.Copy().Rect(5, 5, 22, 14, Palette.Black[0]).Bevel(4, 4, 24, 16, Palette.Brass[0], Palette.Brass[5]);
        foreach (var (y, length) in new[] { (7, 9), (10, 14), (13, 6), (16, 11) })
            image.Rect(9, y, length, 1, Palette.GrassLight[4]).Rect(7, y, 1, 1, Palette.GrassLight[5]);
        // Keys start at 5, 11, 17 and 23, so the last, red one ends at 26, level with the screen's
        // right edge.
        for (var i = 0; i < 4; i++)
            image.Rect(5 + i * 6, 23, 4, 4, i == 3 ? Palette.Red[3] : Palette.Gray[3]).Bevel(5 + i * 6, 23, 4, 4, i == 3 ? Palette.Red[5] : Palette.Gray[5], Palette.Black[2]);
        return image;
    }
}
