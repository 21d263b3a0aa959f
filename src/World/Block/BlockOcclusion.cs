namespace Tamberlyn.World;

/// <summary>Finds out whether walls and hills hide something, which then needn't be drawn or animated.</summary>
public static class BlockOcclusion
{
    /// <summary>The distance between neighbouring rays, in blocks. A gap between blocks is wider.</summary>
    const float RaySpacing = 0.8f;

    /// <summary>A ray may miss the corner of a block, and then counts as free.</summary>
    const float StepLength = 0.5f;

    /// <summary>True if opaque cubes block all views from a position to a sphere. Costs a microsecond or two.</summary>
    public static bool IsHidden(Vector3 eye, Vector3 center, float radius)
    {
        var offset = center - eye;
        var distance = offset.Length();
        if (distance <= radius + 1 || IsOpaque(eye))
            return false;
        var forward = offset / distance;
        var right = MathF.Abs(forward.Y) > 0.99f ? Vector3.UnitX : Vector3.Normalize(Vector3.Cross(Vector3.UnitY, forward));
        var up = Vector3.Cross(forward, right);
        var count = (int)MathF.Ceiling(radius / RaySpacing);
        var spacing = radius / count;
        for (var x = -count; x <= count; x++)
            for (var y = -count; y <= count; y++)
                // The corners of the square are outside the sphere.
                if (x * x + y * y <= count * count + 1 && !IsBlocked(eye, offset + (right * x + up * y) * spacing, (distance - radius) / distance))
                    return false;
        return true;
    }

    /// <summary>Follows a part of the way, so that blocks beside the target don't hide it.</summary>
    static bool IsBlocked(Vector3 eye, Vector3 offset, float part)
    {
        var length = offset.Length();
        var step = offset * (StepLength / length);
        for (var i = 1; i * StepLength < length * part; i++)
            if (IsOpaque(eye + step * i))
                return true;
        return false;
    }

    static bool IsOpaque(Vector3 position)
    {
        var cell = Vector3Int.CellOf(position);
        var flags = BlockMeshFlags.Table[BlockProvider.GetIgnorePerlin(cell)];
        return (flags & (BlockMeshFlags.Opaque | BlockMeshFlags.Decor)) == BlockMeshFlags.Opaque
            && ((flags & BlockMeshFlags.CanBeHalf) == 0 || !CellState.IsHalf(BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z).State));
    }
}
