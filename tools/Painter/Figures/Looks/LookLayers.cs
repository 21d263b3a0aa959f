/*
 * Turns a function of a LookPixel into a texture layer for the person model, and composes such
 * layers into a flat picture. Cut visits each side of each box and writes the answers where the
 * model's texture expects them. View goes the other way and lets Lay copy those areas to fixed
 * places on a small canvas. Both rely on the boxes, which are read from the model once, on first
 * use.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Cuts layers that fit the person, and shows them from outside.</summary>
public static class LookLayers
{
    /// <summary>
    /// Boxes that have an Original are left out of the list below. The others must bear the name of
    /// a BodyPart in any case, or parsing throws.
    /// </summary>
    static readonly Lazy<FigureModel> person = new(() => FigureModel.Load("Models/Figures/person")!);

    /// <summary>The person's boxes are named after the body parts.</summary>
    static readonly Lazy<(BodyPart Part, FigureBox Box)[]> boxes = new(() =>
        [.. person.Value.Boxes.Where(box => box.Original is null).Select(box => (Enum.Parse<BodyPart>(box.Name, ignoreCase: true), box))]);

    /// <summary>Calls the function for the colour of each pixel. Transparent pixels show the layer below.</summary>
    public static Bitmap Cut(Func<LookPixel, Rgba> cloth)
    {
        var layer = new Bitmap(person.Value.TextureSize.X, person.Value.TextureSize.Y);
        foreach (var (part, box) in boxes.Value)
            foreach (var side in Enum.GetValues<BoxSide>())
            {
                // The function sees positions within the side, and left and top move them to the
                // texture. Pixels outside all boxes are never written.
                var (left, top, width, height) = box.GetTextureRect(side);
                for (var y = 0; y < height; y++)
                    for (var x = 0; x < width; x++)
                        layer[left + x, top + y] = cloth(new LookPixel(part, side, x, y, width, height));
            }
        return layer;
    }

    /// <summary>A standing person in these layers, 32 x 56 pixels.</summary>
    public static Bitmap View(BoxSide side, params ReadOnlySpan<Bitmap> layers)
    {
        // Within a layer, later parts cover earlier ones, so hair comes last, over the head. Limbs
        // have two places, because left and right show the same texture area. The nose has none
        // and is not shown.
        var view = new Bitmap(32, 56);
        foreach (var layer in layers)
            foreach (var (part, places) in new (BodyPart, (int X, int Y)[])[]
            {
                (BodyPart.Hand, [(4, 25), (23, 25)]), (BodyPart.Arm, [(4, 17), (23, 17)]), (BodyPart.Shin, [(9, 41), (16, 41)]), (BodyPart.Leg, [(9, 32), (16, 32)]),
                (BodyPart.Shoe, [(9, 50), (16, 50)]), (BodyPart.Body, [(9, 15)]), (BodyPart.Head, [(8, 0)]), (BodyPart.Hair, [(8, 0)]),
            })
                foreach (var (x, y) in places)
                    Lay(view, layer, part, side, x, y);
        return view;
    }

    static void Lay(Bitmap view, Bitmap layer, BodyPart part, BoxSide side, int left, int top)
    {
        // Blending with what is already there lets lower layers show through clear pixels.
        var area = Array.Find(boxes.Value, entry => entry.Part == part).Box.GetTextureRect(side);
        for (var y = 0; y < area.Height; y++)
            for (var x = 0; x < area.Width; x++)
                view[left + x, top + y] = layer[area.X + x, area.Y + y].Over(view[left + x, top + y]);
    }
}
