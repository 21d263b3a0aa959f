namespace Tamberlyn.World;

/// <summary>An axis-aligned box, used for the moving player and in the collider table. Sizes are full edge lengths.</summary>
public sealed partial class BoxShape
{
    /// <summary>The associated cell; <see cref="Move"/> shifts it with the box.</summary>
    public Vector3Int blockPos;
    public Vector3 posCenter;

    /// <summary>The min corner.</summary>
    public Vector3 posCorner;

    /// <summary>The full size despite the name, which is fixed. Write <see cref="FullSize"/> instead.</summary>
    public Vector3 halfSize = Vector3.One;

    /// <summary>Displacement of one step, in blocks.</summary>
    public Vector3 velocity;

    public Vector3 FullSize { get => halfSize; set => halfSize = value; }

    /// <summary>Does not update the corner; call <see cref="InitPosCorner"/> for that.</summary>
    public void Set(Vector3 posCenter, Vector3 size)
    {
        this.posCenter = posCenter;
        FullSize = size;
    }

    public void InitPosCorner() => posCorner = posCenter - FullSize * 0.5f;

    public void UpdatePosCenter() => posCenter = posCorner + FullSize * 0.5f;
}
