namespace Tamberlyn.World;

/// <summary>
/// Block colliders for player movement: a few boxes for each collider type and 90° rotation,
/// relative to the center of the cell.
/// </summary>
public static partial class PhysicSap
{
    public const int ColliderTypeCount = 26;

    /// <summary>Whether moving boxes step up onto low obstacles.</summary>
    public static bool _IsUseHeightStep = true;

    /// <summary>The highest step that needs no jump.</summary>
    public static float _HeightStepValue = 0.5f;

    /// <summary>Indexed by collider type and rotation; null for types without boxes.</summary>
    public static BoxShape[]?[,] _StaticColliders { get; } = BuildTable();

    /// <summary>Builds the table during loading instead of on first use.</summary>
    public static void InitStaticColliders() => _ = _StaticColliders;

    static BoxShape[]?[,] BuildTable()
    {
        var table = new BoxShape[]?[ColliderTypeCount, 4];

        void Add(int kind, params ReadOnlySpan<(Vector3 Center, Vector3 Size)> boxes)
        {
            for (var rotation = 0; rotation < 4; rotation++)
            {
                var rotated = table[kind, rotation] = new BoxShape[boxes.Length];
                for (var i = 0; i < boxes.Length; i++)
                    rotated[i] = CreateRotatedBox(boxes[i].Center, boxes[i].Size, rotation);
            }
        }

        Add((int)BlockCollider.Block, (new(0, 0, 0), new(1, 1, 1)));
        Add((int)BlockCollider.Step, (new(0, -0.25f, 0.25f), new(1, 0.5f, 0.5f)), (new(0, 0, -0.25f), new(1, 1, 0.5f)));
        Add((int)BlockCollider.Wall, (new(0, 0, -0.45f), new(1, 1, 0.1f)));
        Add((int)BlockCollider.Fence, (new(0, 0.25f, 0), new(1, 1.5f, 0.1f)));
        Add((int)BlockCollider.Chair, (new(0, -0.25f, 0), new(1, 0.5f, 1)), (new(0, 0.25f, -0.45f), new(1, 0.5f, 0.1f)));
        Add((int)BlockCollider.HalfBlock, (new(0, -0.25f, 0), new(1, 0.5f, 1)));
        Add(BlockColliderInternal.HALF_BLOCK_INVERSE, (new(0, 0.25f, 0), new(1, 0.5f, 1)));
        Add((int)BlockCollider.Eight, (new(0, -0.45f, 0), new(1, 0.1f, 1)));
        Add(BlockColliderInternal.GATE_OPENED, (new(-0.45f, 0, -0.25f), new(0.1f, 1, 0.5f)), (new(0.45f, 0, -0.25f), new(0.1f, 1, 0.5f)));
        Add((int)BlockCollider.Gate, (new(0, 0.25f, 0), new(1, 1.5f, 0.1f)));
        Add(BlockColliderInternal.HATCH_DOWN_OPENED, (new(0, 0, -0.45f), new(1, 1, 0.1f)));
        Add((int)BlockCollider.Hatch, (new(0, -0.45f, 0), new(1, 0.1f, 1)));
        Add(BlockColliderInternal.HATCH_UP_OPENED, (new(0, 0, -0.45f), new(1, 1, 0.1f)));
        Add(BlockColliderInternal.HATCH_UP_CLOSED, (new(0, 0.45f, 0), new(1, 0.1f, 1)));
        Add((int)BlockCollider.Door, (new(0, 0, -0.45f), new(1, 1, 0.1f)));
        Add(BlockColliderInternal.DOOR_OPENED, (new(-0.45f, 0, 0), new(0.1f, 1, 1)));
        Add((int)BlockCollider.Stair, (new(0, 0, -0.45f), new(1, 1, 0.1f)));
        Add((int)BlockCollider.Torch, (new(0, -0.3f, 0), new(0.1f, 0.6f, 0.1f)));
        Add(BlockColliderInternal.TORCH_ATTACHED, (new(0, 0.25f, -0.25f), new(0.1f, 0.5f, 0.5f)));
        Add((int)BlockCollider.Lamp, (new(0, -0.19f, 0), new(0.4f, 0.62f, 0.4f)));
        Add((int)BlockCollider.DoubleBlock, (new(0, 1, 0), new(1, 2, 1)));
        Add((int)BlockCollider.DoubleBlockDoubleWidght, (new(0, 1, -0.45f), new(1, 1, 0.5f)));
        return table;
    }

    /// <summary>Each 90° rotation maps (x, y, z) to (z, y, -x). It is exact, so adjacent boxes keep their shared faces.</summary>
    static BoxShape CreateRotatedBox(Vector3 center, Vector3 size, int rotation)
    {
        for (; rotation > 0; rotation--)
        {
            center = new Vector3(center.Z, center.Y, -center.X);
            size = new Vector3(size.Z, size.Y, size.X);
        }
        var box = new BoxShape();
        box.Set(center, size);
        box.InitPosCorner();
        return box;
    }
}
