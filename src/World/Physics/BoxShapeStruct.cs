namespace Tamberlyn.World;

/// <summary>
/// An axis-aligned bounding box as a value type, for obstacles, villages and structures. FromStructure treats integer coordinates
/// as cell centers, FromDirect as cell corners.
/// </summary>
public partial struct BoxShapeStruct
{
    /// <summary>Squared distance below which two corners are considered equal.</summary>
    const float EpsilonSquared = 9.99999944e-11f;

    /// <summary>The cell that the box was made from.</summary>
    public Vector3Int blockPos;
    public Vector3 posCenter;

    /// <summary>The min corner.</summary>
    public Vector3 posCorner;

    public Vector3 fullSize;

    /// <summary>Does not update the corner; call <see cref="InitPosCorner"/> for that.</summary>
    public void Set(Vector3 posCenter, Vector3 size)
    {
        this.posCenter = posCenter;
        fullSize = size;
    }

    public void InitPosCorner() => posCorner = posCenter - fullSize * 0.5f;

    public void InitPosCenter() => posCenter = posCorner + fullSize * 0.5f;

    /// <summary>Increases the size by these amounts, keeping the center fixed.</summary>
    public void AddSizeRelativeCenter(float x, float y, float z)
    {
        fullSize += new Vector3(x, y, z);
        InitPosCorner();
    }

    public void Shift(Vector3Int move)
    {
        blockPos += move;
        posCenter += move;
        posCorner += move;
    }

    public void FromStructure(Vector3Int cornerBlockPos, Vector3Int fullSize)
    {
        FromDirect(cornerBlockPos, fullSize);
        posCorner -= new Vector3(0.5f);
        InitPosCenter();
    }

    public void FromStructure(Vector3Int structureBlockPos, Vector3Int fullSize, int pivotX, int pivotY, int pivotZ) =>
        FromStructure(structureBlockPos - new Vector3Int(pivotX, pivotY, pivotZ), fullSize);

    public void FromDirect(Vector3Int cornerBlockPos, Vector3Int fullSize)
    {
        blockPos = cornerBlockPos;
        this.fullSize = fullSize;
        posCorner = cornerBlockPos;
        InitPosCenter();
    }

    /// <summary>Boxes that only touch also intersect.</summary>
    public readonly bool IsIntersects(BoxShapeStruct their) => IsCenterWithin(their.posCenter, (fullSize + their.fullSize) * 0.5f);

    public readonly bool IsIntersectsAsFullSize(BoxShape their) => IsCenterWithin(their.posCenter, (fullSize + their.FullSize) * 0.5f);

    public readonly bool Contains(BoxShapeStruct their) => HasBounds(GetMinCorner(this, their), GetMaxCorner(this, their));

    public static Vector3 GetMinCorner(BoxShapeStruct one, BoxShapeStruct two) => Vector3.Min(one.posCorner, two.posCorner);

    public static Vector3 GetMaxCorner(BoxShapeStruct one, BoxShapeStruct two) => Vector3.Max(one.posCorner + one.fullSize, two.posCorner + two.fullSize);

    /// <summary>The smallest box that contains both.</summary>
    public readonly BoxShapeStruct Union(BoxShapeStruct their)
    {
        var min = GetMinCorner(this, their);
        var max = GetMaxCorner(this, their);
        var union = new BoxShapeStruct { posCenter = (min + max) * 0.5f, fullSize = max - min };
        union.InitPosCorner();
        return union;
    }

    /// <summary>Consumes exactly three random numbers, for X, Y and Z. Deterministic world generation depends on this.</summary>
    public readonly Vector3 GetRandomInside(SeededRandom rand)
    {
        var x = rand.Next(1001);
        var y = rand.Next(1001);
        var z = rand.Next(1001);
        return posCorner + fullSize * (new Vector3(x, y, z) / 1000);
    }

    readonly bool IsCenterWithin(Vector3 theirCenter, Vector3 limit)
    {
        var delta = Vector3.Abs(posCenter - theirCenter);
        return delta.Y <= limit.Y && delta.X <= limit.X && delta.Z <= limit.Z;
    }

    readonly bool HasBounds(Vector3 min, Vector3 max) =>
        Vector3.DistanceSquared(min, posCorner) < EpsilonSquared && Vector3.DistanceSquared(max, posCorner + fullSize) < EpsilonSquared;
}
