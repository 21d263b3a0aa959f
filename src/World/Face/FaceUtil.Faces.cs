namespace Tamberlyn.World;

/// <summary>Face geometry of each block shape, in block units.</summary>
public static partial class FaceUtil
{
    static readonly Rect sideUv = new(0.5f, 0, 0.5f, 0.5f);
    static readonly Rect bottomUv = new(0, 0, 0.5f, 0.5f);
    static readonly Rect topUv = new(0.5f, 0.5f, 0.5f, 0.5f);

    /// <summary>Indexed by side. The surface and the sides of water are lowered by 0.1 blocks.</summary>
    public static readonly Face[] WaterFaces = MakeBox(-0.6f, 0.4f, bottom: -0.5f, top: 0.4f);

    /// <summary>Indexed by side.</summary>
    public static readonly Face[] BlockFaces = MakeBox(-0.5f, 0.5f, bottom: -0.5f, top: 0.5f);

    /// <summary>The four vertical sides of a cell.</summary>
    public static readonly Face[] Fire4Faces = [BlockFaces[0], BlockFaces[1], BlockFaces[4], BlockFaces[5]];

    /// <summary>The vertical sides plus two diagonal planes, which use the otherwise unused Top and Bottom side values.</summary>
    public static readonly Face[] Fire6Faces =
    [
        .. Fire4Faces,
        new(Face.BlockSide.Top, new(-0.5f, -0.5f, 0.5f), Vector3.UnitY, new(1, 0, -1), flip: true, sideUv),
        new(Face.BlockSide.Bottom, new(0.5f, -0.5f, 0.5f), Vector3.UnitY, new(-1, 0, -1), flip: false, sideUv),
    ];

    /// <summary>The lower half of a cell, indexed by side.</summary>
    public static readonly Face[] HalfDownFaces = MakeBox(-0.5f, 0, bottom: -0.5f, top: 0);

    /// <summary>The upper half of a cell, indexed by side.</summary>
    public static readonly Face[] HalfUpFaces = MakeBox(0, 0.5f, bottom: 0, top: 0.5f);

    /// <summary>Two planes that cross in the middle of the cell.</summary>
    public static readonly Face[] PlantFaces = MakeCross(Face.BlockSide.Left, Face.BlockSide.Back, flip: false);

    /// <summary>The back faces of <see cref="PlantFaces"/>.</summary>
    public static readonly Face[] PlantFacesInvert = MakeCross(Face.BlockSide.Right, Face.BlockSide.Front, flip: true);

    /// <summary>The plant and the water around it.</summary>
    public static readonly Face[] SeaPlantFaces = [.. MakeCross(Face.BlockSide.Left, Face.BlockSide.Back, flip: false), .. MakeBox(-0.6f, 0.4f, bottom: -0.6f, top: 0.4f)];

    static Face[] MakeBox(float low, float high, float bottom, float top)
    {
        var up = new Vector3(0, high - low, 0);
        return
        [
            new(Face.BlockSide.Left, new(-0.5f, low, 0.5f), up, -Vector3.UnitZ, flip: true, sideUv),
            new(Face.BlockSide.Right, new(0.5f, low, 0.5f), up, -Vector3.UnitZ, flip: false, sideUv),
            new(Face.BlockSide.Bottom, new(-0.5f, bottom, -0.5f), Vector3.UnitZ, Vector3.UnitX, flip: false, bottomUv),
            new(Face.BlockSide.Top, new(-0.5f, top, -0.5f), Vector3.UnitZ, Vector3.UnitX, flip: true, topUv),
            new(Face.BlockSide.Back, new(-0.5f, low, -0.5f), up, Vector3.UnitX, flip: true, sideUv),
            new(Face.BlockSide.Front, new(-0.5f, low, 0.5f), up, Vector3.UnitX, flip: false, sideUv),
        ];
    }

    static Face[] MakeCross(Face.BlockSide first, Face.BlockSide second, bool flip) =>
    [
        new(first, new(0, -0.5f, -0.5f), Vector3.UnitY, Vector3.UnitZ, flip, sideUv),
        new(second, new(-0.5f, -0.5f, 0), Vector3.UnitY, Vector3.UnitX, !flip, sideUv),
    ];
}
