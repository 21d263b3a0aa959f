/*
 * Paints the person's texture at the places that the model file gives to each side of each box.
 * Paint goes through the boxes, and PaintBox gives each side either hair or a shaded surface with
 * details on top. One Dice runs through the whole painting, so the order of boxes, sides and
 * pixels matters: one draw more or less shifts the random specks of all that is painted later.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>The picture of the person: every box of the figure painted side by side, as its model file lays them out.</summary>
public static class PersonPicture
{
    static readonly Ramp skin = Ramp.Around("#fbc9a0", 0.6f);
    static readonly Ramp hair = Ramp.Around("#7d4b2e");
    static readonly Ramp shirt = Ramp.Around("#2fa39a", 0.8f);
    static readonly Ramp stripe = Ramp.Around("#ffd166", 0.6f);
    static readonly Ramp trousers = Ramp.Around("#4d5a94", 0.8f);
    static readonly Ramp shoes = Ramp.Around("#c8553d", 0.9f);

    public static Picture Paint()
    {
        var picture = new Picture(128, 96);
        var dice = new Dice("person");
        // Boxes may share a place in the picture. The first one paints it and decides its
        // material; painting it again would overwrite the details and use up draws.
        var seen = new HashSet<Vector2Int>();
        foreach (var (bone, box) in FigureModel.Load("Models/Figures/person")!.Boxes)
            if (seen.Add(box.Place))
                PaintBox(picture, bone, box, dice);
        return picture;
    }

    static void PaintBox(Picture picture, string bone, FigureBox box, Dice dice)
    {
        // Grow decides before the bone does: above 0.5 a box is hair, whatever it hangs on. A foot
        // box with 0.3 is a shoe, and one with 0 is part of the trousers.
        var isOver = box.Grow > 0.5f;
        var isShoe = bone.EndsWith("Foot", StringComparison.Ordinal) && box.Grow > 0;
        foreach (var side in Enum.GetValues<BoxSide>())
        {
            var area = box.PictureOf(side);
            if (isOver)
            {
                Hair(picture, area, side, dice);
                continue;
            }
            var ramp = bone switch
            {
                "Head" or "RightHand" or "LeftHand" => skin,
                "Body" or "RightArm" or "LeftArm" => shirt,
                _ => isShoe ? shoes : trousers,
            };
            Surface(picture, area, side, ramp, dice);
            Detail(picture, bone, area, side, isShoe);
        }
    }

    /// <summary>A soft surface: lighter above, darker below and at the edges, with a little life in it.</summary>
    static void Surface(Picture picture, (int X, int Y, int Width, int Height) area, BoxSide side, Ramp ramp, Dice dice)
    {
        for (var y = 0; y < area.Height; y++)
            for (var x = 0; x < area.Width; x++)
            {
                // Shades are steps of the ramp. An upright side 14 high has 3 in the middle, 2 in
                // its two lowest rows and at its left and right edges, and 1 where both meet. The
                // comparisons with Top rely on the order of the enum.
                var shade = side switch { BoxSide.Top => 4, BoxSide.Bottom => 1, _ => 3 };
                if (side < BoxSide.Top && y >= area.Height - Math.Max(1, area.Height / 7))
                    shade--;
                if (side < BoxSide.Top && (x == 0 || x == area.Width - 1))
                    shade--;
                // Skin is tested first, so it stays even and takes no draws. Elsewhere 7 of 100
                // pixels go one step up or down, which can turn a 1 into 0 and is why the shade is
                // clamped.
                if (ramp != skin && dice.Chance(0.07f))
                    shade += dice.Chance(0.5f) ? 1 : -1;
                picture[area.X + x, area.Y + y] = ramp[Math.Clamp(shade, 1, 5)];
            }
    }

    static void Detail(Picture picture, string bone, (int X, int Y, int Width, int Height) area, BoxSide side, bool isShoe)
    {
        var (x, y, width, height) = area;
        switch (bone)
        {
            case "Head" when side == BoxSide.Front && width > 4:
                Face(picture, x, y);
                break;
            case "Body" when side < BoxSide.Top:
                picture.Rect(x, y + 6, width, 3, stripe[3]);
                // Overpaints the last of the three rows above, so the band is two light rows and a
                // darker one; it has to come second.
                picture.Rect(x, y + 8, width, 1, stripe[2]);
                picture.Rect(x, y + height - 2, width, 2, trousers[1]);
                if (side == BoxSide.Front)
                {
                    picture.Rect(x + 5, y, 4, 1, skin[3]).Rect(x + 6, y + 1, 2, 1, skin[2]);
                    picture.Rect(x + 6, y + height - 2, 2, 2, stripe[4]);
                }
                break;
            case "RightArm" or "LeftArm" when side < BoxSide.Top:
                picture.Rect(x, y + height - 2, width, 1, stripe[3]).Rect(x, y + height - 1, width, 1, stripe[2]);
                break;
            case "RightFoot" or "LeftFoot" when isShoe && side < BoxSide.Top:
                picture.Rect(x, y + height - 1, width, 1, Palette.White[4]);
                break;
        }
    }

    /// <summary>
    /// The offsets are fixed and mirror each other on a face 16 wide: column 3 matches 12, and
    /// column 1 matches 14.
    /// </summary>
    static void Face(Picture picture, int x, int y)
    {
        foreach (var eye in new[] { 3, 10 })
        {
            picture.Rect(x + eye, y + 6, 3, 3, Palette.White[5]);
            // The dark part leaves one white column on the outer side: the left eye is white at 3
            // and dark at 4 and 5, the right one dark at 10 and 11 and white at 12. The glint has
            // to follow, as it lies on the dark part.
            picture.Rect(x + eye + (eye == 3 ? 1 : 0), y + 6, 2, 3, Ink.Hex("#4a3350"));
            picture[x + eye + 1, y + 6] = Palette.White[5];
            picture.Rect(x + eye + (eye == 3 ? 0 : 1), y + 4, 2, 1, hair[3]);
        }
        picture.Rect(x + 1, y + 10, 2, 1, Ink.Hex("#ee9a83")).Rect(x + 13, y + 10, 2, 1, Ink.Hex("#ee9a83"));
        picture.Rect(x + 5, y + 12, 6, 1, Ink.Hex("#b3544a"));
        picture[x + 4, y + 11] = Ink.Hex("#cf7a62");
        picture[x + 11, y + 11] = Ink.Hex("#cf7a62");
    }

    /// <summary>Hair falls over the head: deep at the back, with a fringe in front; below it stays clear.</summary>
    static void Hair(Picture picture, (int X, int Y, int Width, int Height) area, BoxSide side, Dice dice)
    {
        for (var x = 0; x < area.Width; x++)
        {
            // How many rows the hair hangs down in this column. The remainders make the lower edge
            // ragged: the back has 11 rows, but 12 in columns 1, 4, 7 and so on. The area must be
            // high enough for this, as nothing shortens it.
            var length = side switch
            {
                BoxSide.Top => area.Height,
                BoxSide.Bottom => 0,
                BoxSide.Back => 11 + (x % 3 == 1 ? 1 : 0),
                // The front edge of the sides is shorter, so that the face stays free.
                BoxSide.Right => x > area.Width - 5 ? 4 : 9 + x % 2,
                BoxSide.Left => x < 4 ? 4 : 9 + x % 2,
                _ => x is > 3 and < 9 ? 2 : 3 + x % 2,
            };
            // The last row of a strand is one step darker, and so is about every fourth pixel, so
            // the sides range from 3 down to 1. Rows below the strand are not touched.
            for (var y = 0; y < length; y++)
                picture[area.X + x, area.Y + y] = hair[Math.Clamp((side == BoxSide.Top ? 4 : 3) - (y == length - 1 ? 1 : 0) + (dice.Chance(0.25f) ? -1 : 0), 1, 5)];
        }
    }
}
