namespace Tamberlyn.Game;

/// <summary>The box of a moving player, and the boxes of the collider table. Sizes are whole edge lengths.</summary>
public sealed class BoxShape
{
    /// <summary>A cell that is carried along.</summary>
    public Vector3Int blockPos;
    public Vector3 posCenter;

    /// <summary>The corner with the smallest coordinates.</summary>
    public Vector3 posCorner;

    /// <summary>The whole edge lengths, in spite of the name.</summary>
    public Vector3 halfSize = Vector3.One;

    /// <summary>The way of one step, in blocks.</summary>
    public Vector3 velocity;

    /// <summary>Leaves the corner to <see cref="InitPosCorner"/>.</summary>
    public void Set(Vector3 posCenter, Vector3 size)
    {
        this.posCenter = posCenter;
        halfSize = size;
    }

    public void Set(Vector3Int blockPos, Vector3 posCenter, Vector3 posCorner, Vector3 size)
    {
        this.blockPos = blockPos;
        this.posCenter = posCenter;
        this.posCorner = posCorner;
        halfSize = size;
    }

    public void InitPosCorner() => posCorner = posCenter - halfSize * 0.5f;

    public void UpdatePosCenter() => posCenter = posCorner + halfSize * 0.5f;

    public void Move(Vector3Int move)
    {
        blockPos += move;
        posCenter += move;
        posCorner += move;
    }
}
