namespace Tamberlyn.World;

public partial struct BoxShapeStruct
{
    public void Set(Vector3Int blockPos, Vector3 posCenter, Vector3 posCorner, Vector3 size)
    {
        this.blockPos = blockPos;
        this.posCenter = posCenter;
        this.posCorner = posCorner;
        fullSize = size;
    }

    /// <summary>Increases the size by these amounts, keeping the min corner fixed.</summary>
    public void AddSizeRelativeCorner(float x, float y, float z)
    {
        fullSize += new Vector3(x, y, z);
        InitPosCenter();
    }

    /// <summary>Sets the min corner to an absolute position. Use <see cref="Shift"/> to move by an offset.</summary>
    public void MoveCorner(Vector3Int move)
    {
        blockPos = move;
        posCorner = move;
        InitPosCenter();
    }

    /// <summary>Treats the other box's size as half extents.</summary>
    public readonly bool IsIntersects(BoxShape their) => IsCenterWithin(their.posCenter, fullSize * 0.5f + their.halfSize);

    /// <summary>Treats the other box's size as half extents.</summary>
    public readonly bool Contains(BoxShape their) => HasBounds(GetMinCorner(this, their), GetMaxCorner(this, their));

    public static Vector3 GetMinCorner(BoxShapeStruct one, BoxShape two) => Vector3.Min(one.posCorner, two.posCorner);

    public static Vector3 GetMaxCorner(BoxShapeStruct one, BoxShape two) => Vector3.Max(one.posCorner + one.fullSize, two.posCorner + two.halfSize * 2);

    /// <summary>A looser box that contains both: its center is shifted towards +X, +Y, +Z by a quarter of the size difference.</summary>
    public readonly BoxShapeStruct UnionLong(BoxShapeStruct their)
    {
        var center = (posCenter + their.posCenter) * 0.5f + Vector3.Abs(fullSize - their.fullSize) * 0.25f;
        var extents = Vector3.Max(
            Vector3.Abs(posCenter - center) + fullSize * 0.5f,
            Vector3.Abs(their.posCenter - center) + their.fullSize * 0.5f);
        return new BoxShapeStruct { posCenter = center, posCorner = center - extents, fullSize = extents * 2 };
    }

    public readonly string GetInfo() => $"Corner:{posCorner}, Size:{fullSize}";
}
