/*
 * Cuts Picture layers for the person model from a function of a Stitch, and composes them into a
 * flat view. The boxes are read from the model on first use, and PartOf works out the body part of
 * each from its bone and its shape. Cut fills the texture area of every box side, and View has Lay
 * copy these areas to their places on the canvas.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Cuts layers that fit the person, and shows them from outside.</summary>
public static class Tailor
{
    /// <summary>
    /// The size is fixed here and not taken from the model, so it must hold the texture areas of
    /// all boxes.
    /// </summary>
    const int Width = 128, Height = 96;

    /// <summary>
    /// Boxes with the same texture offset use the same pixels, so only the first is kept and
    /// painted.
    /// </summary>
    static readonly Lazy<(BodyPart Part, FigureBox Box)[]> boxes = new(() =>
        [.. FigureModel.Load("Models/Figures/person")!.Boxes.Select(entry => (PartOf(entry.Bone, entry.Box), entry.Box)).DistinctBy(entry => entry.Box.TextureOffset)]);

    /// <summary>A layer in which every pixel is asked for its ink; clear ink shows the layer below.</summary>
    public static Picture Cut(Func<Stitch, Ink> cloth)
    {
        var layer = new Picture(Width, Height);
        foreach (var (part, box) in boxes.Value)
            foreach (var side in Enum.GetValues<BoxSide>())
            {
                var (left, top, width, height) = box.GetTextureRect(side);
                for (var y = 0; y < height; y++)
                    for (var x = 0; x < width; x++)
                        layer[left + x, top + y] = cloth(new Stitch(part, side, x, y, width, height));
            }
        return layer;
    }

    /// <summary>A standing person in these layers, 32 x 56 pixels.</summary>
    public static Picture View(BoxSide side, params ReadOnlySpan<Picture> layers)
    {
        // The order of the parts matters: each is laid over those before it, with the hair last.
        var view = new Picture(32, 56);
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

    static void Lay(Picture view, Picture layer, BodyPart part, BoxSide side, int left, int top)
    {
        // Takes the first box of the part, so both arms are drawn from one area.
        var area = Array.Find(boxes.Value, entry => entry.Part == part).Box.GetTextureRect(side);
        for (var y = 0; y < area.Height; y++)
            for (var x = 0; x < area.Width; x++)
                view[left + x, top + y] = layer[area.X + x, area.Y + y].Over(view[left + x, top + y]);
    }

    /// <summary>
    /// On the head, the inflated box is tested first, so that a narrow one is taken as the nose
    /// only if it is no hair. Any bone not named here counts as the lower leg, where an inflated
    /// box is the shoe and a plain one the shin; a bone added to the model needs its own case.
    /// </summary>
    static BodyPart PartOf(string bone, FigureBox box) => bone switch
    {
        "Head" => box.Inflate > 0.5f ? BodyPart.Hair : box.To.X - box.From.X < 4 ? BodyPart.Nose : BodyPart.Head,
        "Body" => BodyPart.Body,
        "RightArm" or "LeftArm" => BodyPart.Arm,
        "RightHand" or "LeftHand" => BodyPart.Hand,
        "RightLeg" or "LeftLeg" => BodyPart.Leg,
        _ => box.Inflate > 0 ? BodyPart.Shoe : BodyPart.Shin,
    };
}
