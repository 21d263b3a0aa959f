using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

public enum BodyPart { Head, Hair, Nose, Body, Arm, Hand, Leg, Shin, Shoe }

/// <summary>One pixel of a person's layer: the part and side it lies on, and its position from the upper left corner of the side.</summary>
public readonly record struct LookPixel(BodyPart Part, BoxSide Side, int X, int Y, int Width, int Height)
{
    public bool IsUpright => Side < BoxSide.Top;

    /// <summary>How far round the body, in pixels from the middle of the front; negative to the figure's right.</summary>
    public int Around => Side switch
    {
        BoxSide.Front => X - Width / 2,
        BoxSide.Left => X + 8,
        BoxSide.Right => X - Width - 8,
        _ => X + 40,
    };

    /// <summary>Light from above: bright lids, dark floors, and soft edges.</summary>
    public int Shade => Side switch
    {
        BoxSide.Top => 4,
        BoxSide.Bottom => 1,
        _ => 3 - (Y >= Height - Math.Max(1, Height / 7) ? 1 : 0) - (X == 0 || X == Width - 1 ? 1 : 0),
    };
}
