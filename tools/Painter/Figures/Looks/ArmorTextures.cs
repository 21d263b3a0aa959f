using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Worn armor, which goes over the clothes. It is pale, because the color of its metal or hide is laid over it.</summary>
static class ArmorTextures
{
    static readonly Ramp pale = Ramp.Of("#6e6e6e #989898 #c0c0c0 #dedede #f4f4f4 #ffffff");

    /// <summary>Named after the material and the kind of armor, as ItemArmorsData finds them.</summary>
    public static IEnumerable<(string Name, Bitmap Bitmap)> Pieces() =>
        from piece in new (string Name, Func<LookPixel, bool> Covers)[]
        {
            ("Head", CoversHead), ("Armor", CoversChest), ("Shoulder", at => at.Part == BodyPart.Arm && (at.Side == BoxSide.Top || at.IsUpright && at.Y < 6)),
            ("Gloves", at => at.Part == BodyPart.Hand && (at.Side == BoxSide.Bottom || at.IsUpright && at.Y >= 3)),
            ("Greaves", at => at.Part == BodyPart.Leg || at is { Part: BodyPart.Shin, IsUpright: true, Y: < 7 } || at is { Part: BodyPart.Body, IsUpright: true } && at.Y >= at.Height - 1),
            ("Boots", at => at.Part == BodyPart.Shoe || at is { Part: BodyPart.Shin, IsUpright: true } && at.Y >= at.Height - 7),
        }
        from material in new (string Name, Func<LookPixel, int> Relief)[] { ("Metal", Plates), ("Leather", Hide), ("Bone", Ribs) }
        select (material.Name + piece.Name, LookLayers.Cut(at =>
            piece.Covers(at) ? pale[Math.Clamp(at.Shade + (IsRim(at, piece.Covers) ? -1 : material.Relief(at)), 0, 5)] : Rgba.Clear));

    /// <summary>Open at the face, with a guard for the nose.</summary>
    static bool CoversHead(LookPixel at) => at.Part == BodyPart.Hair && at.Side != BoxSide.Bottom
        && !(at is { Side: BoxSide.Front, Y: > 4, X: > 2 and < 13 } && (at.X is not (7 or 8) || at.Y > 7)) && !(at.Side == BoxSide.Back && at.Y > 12);

    static bool CoversChest(LookPixel at) => at.Part == BodyPart.Body && (!at.IsUpright || at.Y < at.Height - 1)
        && !(at is { Side: BoxSide.Front, Y: < 2 } && Math.Abs(at.X * 2 - 13) < 7 - at.Y * 2);

    /// <summary>The edge of the piece within a side, which sets it off from the clothes below.</summary>
    static bool IsRim(LookPixel at, Func<LookPixel, bool> covers) => at.IsUpright
        && (at.Y + 1 < at.Height && !covers(at with { Y = at.Y + 1 }) || at.Y > 0 && !covers(at with { Y = at.Y - 1 })
            || at.X > 0 && !covers(at with { X = at.X - 1 }) || at.X + 1 < at.Width && !covers(at with { X = at.X + 1 }));

    /// <summary>A smooth breastplate with a ridge, narrow plates below it, round knees and a row of rivets on the helmet.</summary>
    static int Plates(LookPixel at) => at switch
    {
        { IsUpright: false } => 0,
        { Part: BodyPart.Hair } => at.Y == 3 && at.X % 4 == 1 || at.Side == BoxSide.Front && at.X is 7 or 8 ? 1 : 0,
        { Part: BodyPart.Body } => at.Y is 10 or 13 ? -1 : at.Y < 10 && at is { Side: BoxSide.Front, X: 6 or 7 } or { Y: 11 or 14 } ? 1 : 0,
        { Part: BodyPart.Shin } => at is { Side: BoxSide.Front, X: > 1 and < 5, Y: > 1 and < 5 } ? 1 : 0,
        { Part: BodyPart.Arm or BodyPart.Hand } => at.Y == 3 ? 1 : 0,
        _ => at.Y == 6 ? -1 : 0,
    };

    /// <summary>Panels of hide with dashed seams. Gloves are plain, with a stitched cuff: close to the camera, panels would look like planks.</summary>
    static int Hide(LookPixel at) =>
        !at.IsUpright ? 0 : at.Part == BodyPart.Hand ? at.Y < 5 ? 1 : at.Y == 5 && at.X % 2 == 0 ? -1 : 0 : at.X == 2 || at.X == at.Width - 3 ? at.Y % 3 == 1 ? 1 : -1 : at.Part == BodyPart.Body && at.Y is 12 or 13 ? at.X is 6 or 7 ? 2 : -2 : (at.X * 7 + at.Y * 5) % 11 == 0 ? -1 : 0;

    /// <summary>Ribs with dark gaps.</summary>
    static int Ribs(LookPixel at) =>
        !at.IsUpright ? 0 : at.Part == BodyPart.Body && at.X is 6 or 7 ? 1 : at.Part is BodyPart.Body or BodyPart.Leg or BodyPart.Arm ? at.Y % 4 == 3 ? -2 : 0 : at.Part == BodyPart.Hair && at.Y == 3 ? -1 : 0;
}
