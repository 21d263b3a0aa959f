namespace Tamberlyn.Game;

/// <summary>A vehicle's collision box: upright, rotated about y, and standing on <paramref name="position"/>.</summary>
readonly struct VehicleBox(Vector3 position, Quaternion rotation, Vector3 size)
{
    /// <summary>Vertical overlap that counts as touching, in blocks.</summary>
    public const float Skin = 0.005f;

    readonly Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);

    public float Bottom => position.Y;

    public Bounds Bounds => new(position + new Vector3(0, size.Y / 2, 0), Extents);

    Vector3 Extents => new Vector3(Math.Abs(forward.Z) * size.X + Math.Abs(forward.X) * size.Z, size.Y, Math.Abs(forward.X) * size.X + Math.Abs(forward.Z) * size.Z) / 2;

    public bool Overlaps(in BoxShapeStruct block) =>
        block.posCorner.Y + block.fullSize.Y > Bottom + Skin && block.posCorner.Y < Bottom + size.Y - Skin && OverlapsFootprint(block);

    /// <summary>A separating axis test of the two rectangles seen from above.</summary>
    public bool OverlapsFootprint(in BoxShapeStruct block)
    {
        var half = block.fullSize / 2;
        var offset = block.posCorner + half - position;
        var (extents, sin, cos) = (Extents, Math.Abs(forward.X), Math.Abs(forward.Z));
        return Math.Abs(offset.X) < extents.X + half.X && Math.Abs(offset.Z) < extents.Z + half.Z
            && Math.Abs(offset.X * forward.X + offset.Z * forward.Z) < size.Z / 2 + half.X * sin + half.Z * cos
            && Math.Abs(offset.X * forward.Z - offset.Z * forward.X) < size.X / 2 + half.X * cos + half.Z * sin;
    }
}
