/*
 * Paints the faces of particular models, such as chests, ovens, screens and machines, into a
 * TextureSet. Paint calls one method per group of devices; each starts from a plain surface, adds
 * parts from back to front, and registers the result under a name. Later calls cover earlier
 * pixels, so the order within a chain is part of the drawing. The groups don't depend on each
 * other, but PaintMachines takes the "riveted" plate from the set, so DecorTextures.Paint must
 * have filled the same set before.
 */
namespace Tamberlyn.Painter;

/// <summary>
/// Fronts and tops that belong to one model. They are drawn as the whole block is seen from that side; a box shows what lies at its place.
/// </summary>
public static class DeviceTextures
{
    static readonly Ramp Dark = Palette.Black;
    static readonly Ramp Screen = Ramp.Of("#0e1c3c #173264 #24549a #3c86c8 #7cc4ec #dcf6ff");

    public static void Paint(TextureSet textures)
    {
        PaintStorage(textures);
        PaintStations(textures);
        PaintKitchen(textures);
        PaintElectronics(textures);
        PaintMachines(textures);
    }

    static void PaintStorage(TextureSet textures)
    {
        var oak = Palette.Oak;
        var chest = Surface.Grain("chest", oak);
        // A dark row above a light one marks the gap between lid and body. The lock is drawn
        // afterwards because it spans that gap.
        chest.Rect(0, 12, 32, 1, oak[0]).Rect(0, 13, 32, 1, oak[4]);
        chest.Rect(13, 9, 6, 8, Palette.Brass[3]).Bevel(13, 9, 6, 8, Palette.Brass[5], Palette.Brass[1]).Rect(15, 12, 2, 3, Dark[0]);
        textures.One("chestFront", chest);

        var door = Surface.Grain("door", oak);
        // Two nested frames per panel, the outer with shades 0 and 5 and the inner with 1 and 4,
        // give the edge its depth.
        foreach (var (x, y, w, h) in new[] { (4, 4, 10, 11), (18, 4, 10, 11), (4, 19, 10, 10), (18, 19, 10, 10) })
            door.Bevel(x, y, w, h, oak[0], oak[5]).Bevel(x + 1, y + 1, w - 2, h - 2, oak[1], oak[4]);
        textures.One("doorPanel", door);
        // The window is drawn on a copy so that the panelled door keeps its own pixels.
        var window = door.Copy();
        // The glass and its frame span columns 4 to 27 and rows 4 to 14, exactly the outline of
        // the two upper panels, so no trace of them is left. The middle bar follows the glass it
        // divides.
        window.Rect(5, 5, 22, 9, Palette.Ice[3]).Bevel(4, 4, 24, 11, oak[0], oak[5]).Rect(15, 5, 2, 9, oak[3]).Rect(7, 6, 4, 1, Palette.Ice[5]).Rect(6, 7, 3, 1, Palette.Ice[5]);
        textures.One("doorWindow", window);

        var hatch = Timber.Boards("hatch", oak);
        hatch.Rect(0, 5, 32, 3, Palette.Iron[2]).Rect(0, 5, 32, 1, Palette.Iron[4]).Rect(0, 24, 32, 3, Palette.Iron[2]).Rect(0, 24, 32, 1, Palette.Iron[4]);
        foreach (var (x, y) in new[] { (3, 6), (27, 6), (3, 25), (27, 25) }) hatch[x, y] = Palette.Iron[5];
        textures.One("hatchTop", hatch);

        var closet = Surface.Grain("closet", oak);
        closet.Rect(15, 0, 1, 32, oak[0]).Rect(16, 0, 1, 32, oak[4]);
        closet.Bevel(3, 3, 10, 26, oak[1], oak[4]).Bevel(19, 3, 10, 26, oak[1], oak[4]);
        // The handles sit on the inner edges of the two door panels, at columns 12 and 19, so they
        // must come after the bevels that draw those edges.
        closet.Rect(12, 14, 1, 5, Palette.Brass[4]).Rect(19, 14, 1, 5, Palette.Brass[4]);
        textures.One("closetFront", closet);

        var drawers = Surface.Grain("drawers", Palette.Birch);
        // The two drawers start ten rows apart and are eight high, which leaves two rows of wood
        // between them. The rows above 12 stay plain.
        foreach (var y in new[] { 12, 22 })
            drawers.Bevel(3, y, 26, 8, Palette.Birch[0], Palette.Birch[5]).Rect(14, y + 3, 4, 2, Palette.Brass[3]).Rect(14, y + 3, 4, 1, Palette.Brass[5]);
        textures.One("drawers", drawers);

        var stars = Surface.Smooth(Ramp.Around("#4a72c4"));
        foreach (var (x, y) in new[] { (4, 5), (20, 3), (11, 13), (26, 15), (3, 23), (18, 24) })
            stars.Stamp(".5.\n555\n5.5", x, y, Palette.Yellow);
        textures.One("clothStars", stars);
    }

    static void PaintStations(TextureSet textures)
    {
        var oak = Palette.Oak;
        var top = Timber.Boards("bench", oak).Bevel(0, 0, 32, 32, oak[5], oak[1]);
        top.Rect(5, 5, 12, 2, Palette.Iron[4]).Rect(5, 7, 12, 1, Palette.Iron[1]).Rect(17, 4, 5, 5, Palette.Red[3]).Bevel(17, 4, 5, 5, Palette.Red[4], Palette.Red[1]);
        // Whole-number division lifts the line one pixel for every two columns, from (8, 24) to
        // (17, 20). Each third pixel is darker.
        for (var i = 0; i < 10; i++) top[8 + i, 24 - i / 2] = Palette.White[i % 3 == 0 ? 2 : 4];
        // The handle goes first, so that the head covers its top end in row 16.
        top.Rect(22, 16, 3, 11, oak[5]).Rect(24, 16, 1, 11, oak[1]).Rect(20, 13, 8, 4, Palette.Iron[3]).Bevel(20, 13, 8, 4, Palette.Iron[5], Palette.Iron[1]);
        textures.One("benchTop", top);

        var bricks = Masonry.Bricks("furnace", Palette.Stone, Palette.Stone[0]);
        var furnace = bricks.Copy().Rect(6, 12, 20, 16, Dark[0]).Bevel(5, 11, 22, 18, Palette.Stone[1], Palette.Stone[5]);
        // Flame height varies by column without random numbers: x = 7 gives 4 + 49 % 5 = 8 rows, x
        // = 10 gives 4. Counting up from row 27, the shade drops by one every two rows, from 4 at
        // the base to 1.
        for (var x = 7; x < 25; x++)
            for (var y = 0; y < 4 + (x * 7 % 5); y++) furnace[x, 27 - y] = Palette.Flame[4 - Math.Min(3, y / 2)];
        // The bars come after the flames so that the fire burns behind them.
        for (var x = 9; x < 24; x += 4) furnace.Rect(x, 12, 1, 16, Palette.Iron[1]);
        textures.One("furnaceFront", furnace);

        var wheel = Surface.Metal("grindstone", Palette.Limestone);
        for (var y = 0; y < 32; y++)
            for (var x = 0; x < 32; x++)
            {
                var distance = MathF.Sqrt((x - 15.5f) * (x - 15.5f) + (y - 15.5f) * (y - 15.5f));
                // Cutting the distance to a whole number selects rings one pixel wide, here from 6
                // to 7 and from 10 to 11.
                if ((int)distance is 6 or 10) wheel[x, y] = Palette.Limestone[2];
                if (distance < 3) wheel[x, y] = Palette.Iron[distance < 1.5f ? 1 : 4];
            }

        textures.One("grindstone", wheel);
        var book = Surface.Smooth(Palette.Birch).Rect(15, 0, 2, 32, Palette.Birch[1]);
        // Lines on the left page are five pixels long. On the right they alternate: rows 11, 15
        // and 19 get three pixels, rows 13, 17 and 21 get five.
        for (var y = 11; y < 22; y += 2) book.Rect(9, y, 5, 1, Palette.Brown[2]).Rect(18, y, y % 4 == 1 ? 5 : 3, 1, Palette.Brown[2]);
        textures.One("openBook", book);
    }

    static void PaintKitchen(TextureSet textures)
    {
        var enamel = Palette.White;
        var fridge = Surface.Smooth(enamel);
        fridge.Bevel(0, 0, 32, 32, enamel[5], enamel[2]).Rect(25, 8, 2, 16, Palette.Iron[3]).Rect(25, 8, 1, 16, Palette.Iron[5]);
        textures.One("fridgeDoor", fridge);

        var oven = Surface.Smooth(enamel).Rect(0, 0, 32, 7, Dark[2]);
        // The uneven spacing leaves the middle of the panel free for the small light at columns 14
        // to 17.
        foreach (var x in new[] { 3, 9, 20, 26 }) oven.Stamp(".4.\n453\n.3.", x, 2, Palette.Iron);
        oven.Rect(14, 2, 4, 3, Palette.Lava[3]).Rect(4, 10, 24, 2, Palette.Iron[4]).Rect(4, 12, 24, 1, Palette.Iron[1]);
        oven.Rect(5, 15, 22, 12, Dark[1]).Bevel(4, 14, 24, 14, enamel[1], enamel[5]).Rect(8, 17, 5, 1, Dark[4]).Rect(7, 18, 3, 1, Dark[4]);
        textures.One("ovenFront", oven);

        var stove = Surface.Smooth(Dark);
        // Each burner is two thin rings, the outer ending at the radius and the inner two pixels
        // further in. For radius 5.5 they cover distances 4.5 to 5.5 and 2.5 to 3.5. Adding 8
        // keeps the value positive, because the cast cuts towards zero and would otherwise shift
        // the rings.
        foreach (var (cx, cy, radius) in new[] { (9, 9, 5.5f), (23, 9, 4.5f), (9, 23, 4.5f), (23, 23, 5.5f) })
            for (var y = 0; y < 32; y++)
                for (var x = 0; x < 32; x++)
                    if ((int)(MathF.Sqrt((x - cx) * (x - cx) + (y - cy) * (y - cy)) - radius + 8) is 7 or 5) stove[x, y] = Palette.Lava[2];
        textures.One("stoveTop", stove);

        var microwave = Surface.Smooth(Palette.Gray).Rect(2, 16, 20, 13, Dark[0]).Bevel(2, 16, 20, 13, Dark[2], Palette.Gray[5]);
        microwave.Rect(5, 18, 5, 1, Dark[4]).Rect(4, 19, 3, 1, Dark[4]).Rect(24, 17, 6, 3, Palette.GrassDark[0]).Rect(25, 18, 4, 1, Palette.GrassLight[4]);
        // Nine buttons in a three by three grid with a gap of one pixel: i % 3 picks the column
        // and i / 3 the row, so i = 5 lands at (28, 24).
        for (var i = 0; i < 9; i++) microwave[24 + i % 3 * 2, 22 + i / 3 * 2] = Palette.White[4];
        textures.One("microwaveFront", microwave);

        var washer = Surface.Smooth(enamel).Rect(0, 6, 32, 1, enamel[2]).Rect(3, 2, 9, 3, enamel[2]).Stamp(".4.\n453\n.3.", 26, 2, Palette.Iron).Rect(18, 2, 5, 3, Screen[2]);
        for (var y = 8; y < 31; y++)
            for (var x = 4; x < 28; x++)
            {
                var distance = MathF.Sqrt((x - 15.5f) * (x - 15.5f) + (y - 19) * (y - 19));
                // The disc of the rim is drawn whole, and the next step covers its inside, leaving
                // a ring from 8.5 to 10.5. The sum x + y splits it along a diagonal near the
                // centre, so the upper left is lit.
                if (distance < 10.5f) washer[x, y] = Palette.Iron[x + y < 34 ? 5 : 2];
                // The water line moves by one row every three columns to look like small waves: it
                // starts at row 21 or row 20. Above it the drum is dark, with a glint on the
                // diagonals where x + y is 26 to 28.
                if (distance < 8.5f) washer[x, y] = y > 19 + (x % 6 < 3 ? 1 : 0) ? Palette.Water[y < 22 ? 4 : 3] : Dark[x + y < 29 && x + y > 25 ? 4 : 1];
            }

        textures.One("washerFront", washer);
        textures.One("coffeeFront", Surface.Smooth(Dark).Rect(10, 3, 12, 4, Palette.Red[3]).Rect(12, 4, 3, 2, Palette.White[5]).Rect(17, 4, 3, 2, Palette.GrassLight[4]).Bevel(8, 9, 16, 17, Dark[0], Dark[5]));
    }

    static void PaintElectronics(TextureSet textures)
    {
        var tv = Surface.Smooth(Dark);
        for (var y = 4; y < 27; y++)
            for (var x = 2; x < 30; x++)
            {
                // A quiet landscape: evening sky, a sun, two hills.
                var hill = y > 19 - 4 * MathF.Sin(x * 0.2f + 0.5f);
                var near = y > 23 - 2 * MathF.Sin(x * 0.35f + 2);
                // The nearer hill is tested first and so hides the farther one. The sky takes a
                // higher shade of the ramp towards the horizon, changing at rows 9 and 14.
                tv[x, y] = near ? Palette.GrassDark[2] : hill ? Palette.Grass[3] : Screen[y < 9 ? 3 : y < 14 ? 4 : 5];
            }

        // The frame lies one pixel outside the picture, which fills columns 2 to 29 and rows 4 to
        // 26.
        tv.Stamp(".55.\n5555\n5554\n.54.", 20, 7, Palette.Yellow).Bevel(1, 3, 30, 25, Dark[0], Dark[4]);
        textures.One("tvScreen", tv);

        var desktop = Surface.Smooth(Screen);
        // The second window is drawn later and overlaps the lower right corner of the first.
        desktop.Rect(0, 0, 32, 32, Screen[1]).Rect(3, 6, 16, 12, Palette.White[3]).Rect(3, 6, 16, 2, Screen[4]).Rect(13, 12, 14, 10, Palette.White[4]).Rect(13, 12, 14, 2, Palette.Yellow[3]);
        foreach (var y in new[] { 16, 18, 20 }) desktop.Rect(15, y, y == 18 ? 9 : 7, 1, Palette.Gray[3]);
        textures.One("computerScreen", desktop.Rect(0, 25, 32, 3, Dark[1]).Rect(2, 26, 2, 1, Palette.GrassLight[4]).Bevel(0, 0, 32, 32, Dark[3], Dark[1]));

        // Cells of four pixels hold a key of three, with the last row and column as the gap. The
        // top row of each key is lighter.
        textures.One("keyboard", Bitmap.From((x, y) => y % 4 == 3 || x % 4 == 3 ? Dark[0] : Dark[y % 4 == 0 ? 5 : 3]));
        textures.One("computerCase", Surface.Smooth(Dark).Rect(4, 4, 24, 3, Dark[4]).Rect(4, 9, 24, 3, Dark[4]).Rect(22, 10, 3, 1, Palette.Red[4])
            .Stamp(".44.\n4334\n4334\n.44.", 14, 16, Palette.Water).Rect(4, 25, 24, 1, Dark[0]).Rect(4, 27, 24, 1, Dark[0]).Rect(4, 29, 24, 1, Dark[0]));
        textures.One("speaker", Speaker());
        textures.One("tunerFront", Surface.Smooth(Palette.Tropical).Rect(3, 12, 26, 7, Palette.Birch[4]).Bevel(3, 12, 26, 7, Palette.Tropical[0], Palette.Tropical[5])
            .Rect(5, 15, 22, 1, Dark[1]).Rect(18, 13, 1, 5, Palette.Red[3]).Stamp(".44.\n4543\n4332\n.32.", 5, 23, Palette.Brass).Stamp(".44.\n4543\n4332\n.32.", 23, 23, Palette.Brass));

        var buttons = Surface.Smooth(Dark);
        buttons.Rect(5, 14, 7, 3, Dark[5]).Rect(7, 12, 3, 7, Dark[5]).Rect(14, 15, 4, 1, Dark[5]);
        buttons.Stamp("43\n32", 22, 16, Palette.Red).Stamp("43\n32", 26, 13, Palette.Red);
        textures.One("gamepad", buttons);
        textures.One("consoleDark", Surface.Smooth(Dark).Rect(0, 25, 32, 1, Palette.Lava[4]).Rect(4, 28, 12, 1, Dark[0]).Rect(26, 28, 2, 2, Palette.Lava[4]));
        textures.One("consoleLight", Surface.Smooth(Palette.White).Rect(0, 25, 32, 2, Palette.Sage[3]).Rect(6, 29, 14, 1, Palette.White[0]).Rect(27, 29, 2, 1, Palette.Sage[1]));
        textures.One("visor", Surface.Smooth(Dark).Rect(9, 22, 14, 8, Screen[1]).Bevel(9, 22, 14, 8, Screen[4], Screen[0]).Rect(11, 24, 5, 1, Screen[5]).Rect(11, 25, 2, 1, Screen[5]));
    }

    static Bitmap Speaker()
    {
        var image = Surface.Smooth(Palette.DarkOak);
        // The cones touch at height 13.5, since 8.5 + 5 equals 21.5 - 8, but don't overlap. A
        // larger radius for either would let the second paint over the first.
        foreach (var (cy, radius) in new[] { (8.5f, 5f), (21.5f, 8f) })
            for (var y = 0; y < 32; y++)
                for (var x = 0; x < 32; x++)
                {
                    var distance = MathF.Sqrt((x - 15.5f) * (x - 15.5f) + (y - cy) * (y - cy));
                    // From outside in: a metal rim 1.2 wide, lit at the upper left, then rings
                    // that alternate by whole distance, then a cap within 0.4 of the radius. In
                    // the large cone a distance of 5.2 gives an odd 5 and so shade 2.
                    if (distance < radius) image[x, y] = distance > radius - 1.2f ? Palette.Iron[x + y < 15.5f + cy ? 4 : 2] : distance < radius * 0.4f ? Dark[4] : Dark[(int)distance % 2 == 0 ? 1 : 2];
                }

        return image;
    }

    static void PaintMachines(TextureSet textures)
    {
        var iron = Palette.Iron;
        // The plate must already be in the set. It is copied for both the gauge and the boiler, so
        // drawing on them leaves the plate itself unchanged.
        var plate = textures.Textures["riveted"];
        var gauge = plate.Copy();
        for (var y = 5; y < 24; y++)
            for (var x = 6; x < 26; x++)
            {
                var distance = MathF.Sqrt((x - 15.5f) * (x - 15.5f) + (y - 14) * (y - 14));
                // Brass from 7 to 8.5, a white face inside it, and marks at distance 5 where x + y
                // is divisible by 3, which breaks that ring into separate dots.
                if (distance < 8.5f) gauge[x, y] = distance > 7 ? Palette.Brass[x + y < 30 ? 5 : 2] : (int)distance == 5 && (x + y) % 3 == 0 ? Dark[1] : Palette.White[4];
            }

        // The hub follows the needle to cover the end from which it starts.
        textures.One("gauge", gauge.Line(15, 14, 19, 10, Palette.Red[2]).Rect(15, 14, 2, 2, Dark[1]));

        // The fire is laid over the dark opening and is clear outside columns 9 to 22 and rows 14
        // to 22. Its shade rises downwards and varies by column: in row 22, x = 9 gives 5, clamped
        // to 4, and x = 10 gives 3.
        textures.One("boiler", plate.Copy().Rect(7, 10, 18, 14, Dark[0]).Bevel(6, 9, 20, 16, iron[1], iron[5]).Draw(Bitmap.From((x, y) =>
            x is > 8 and < 23 && y is > 13 and < 23 ? Palette.Flame[Math.Clamp((y - 12) / 2 - (x * 5 % 3), 0, 4)] : Rgba.Clear)));
        textures.One("saw", Bitmap.From((x, y) =>
        {
            float dx = x - 15.5f, dy = y - 15.5f;
            var distance = MathF.Sqrt(dx * dx + dy * dy);
            // The fraction of 14 times the turn climbs from 0 to 1 and drops back, which makes 14
            // slanted teeth between radius 13 and 15.4. Adding 1 keeps the angle positive, as the
            // remainder of a negative number would be negative. A count that isn't whole would
            // break a tooth where the angle wraps.
            var teeth = 13 + ((MathF.Atan2(dy, dx) / MathF.Tau + 1) * 14 % 1) * 2.4f;
            return distance > teeth ? Rgba.Clear : distance < 3 ? Dark[2] : distance < 4 ? iron[1] : iron[(int)(distance + (dx + dy) / 9) % 5 == 0 ? 5 : distance > teeth - 2 ? 5 : 3];
        }));
        // The pattern repeats every eight rows, so it continues without a break from one tile to
        // the next: a light ridge, a dark groove, and a yellow dash in rows 4 to 6.
        textures.One("belt", Bitmap.From((x, y) => y % 8 == 0 ? Dark[4] : y % 8 == 1 ? Dark[0] : x is 15 or 16 && y % 8 is > 3 and < 7 ? Palette.Yellow[3] : Dark[2]));

        textures.One("slots", Surface.Metal("slots", Palette.Stone).Bevel(0, 0, 32, 32, Palette.Stone[5], Palette.Stone[0])
            .Rect(8, 8, 5, 5, Dark[0]).Rect(19, 8, 5, 5, Dark[0]).Rect(8, 19, 5, 5, Dark[0]).Rect(19, 19, 5, 5, Dark[0]).Rect(14, 14, 4, 4, Dark[0]));
        textures.One("wireLine", Surface.Smooth(Ramp.Of("#5d0f1f #93172a #c9282f #e64437 #f8694a #ffa07a")));
        textures.One("rocketSkin", Surface.Smooth(Palette.White).Rect(0, 6, 32, 4, Palette.Red[3]).Rect(0, 6, 32, 1, Palette.Red[5]).Rect(0, 22, 32, 2, Palette.Red[3]).Rect(7, 0, 1, 32, Palette.White[2]).Rect(23, 0, 1, 32, Palette.White[2]));
    }
}
