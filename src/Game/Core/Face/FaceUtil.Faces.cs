namespace Tamberlyn.Game;

/// <summary>The faces of each shape of block, in units of a block.</summary>
public static partial class FaceUtil
{
    static readonly Rect sideUv = new(0.5f, 0, 0.5f, 0.5f);
    static readonly Rect bottomUv = new(0, 0, 0.5f, 0.5f);
    static readonly Rect topUv = new(0.5f, 0.5f, 0.5f, 0.5f);

    /// <summary>By side. The surface of water lies a tenth below its cell, and so do the sides.</summary>
    public static readonly Face[] WaterFaces = MakeBox(-0.6f, 0.4f, bottom: -0.5f, top: 0.4f);

    /// <summary>By side.</summary>
    public static readonly Face[] BlockFaces = MakeBox(-0.5f, 0.5f, bottom: -0.5f, top: 0.5f);

    /// <summary>The upright sides of a cell.</summary>
    public static readonly Face[] Fire4Faces = [BlockFaces[0], BlockFaces[1], BlockFaces[4], BlockFaces[5]];

    /// <summary>The upright sides and two diagonals; those carry the sides that have no face of their own.</summary>
    public static readonly Face[] Fire6Faces =
    [
        .. Fire4Faces,
        new(Face.BlockSide.Top, new(-0.5f, -0.5f, 0.5f), Vector3.UnitY, new(1, 0, -1), flip: true, sideUv),
        new(Face.BlockSide.Bottom, new(0.5f, -0.5f, 0.5f), Vector3.UnitY, new(-1, 0, -1), flip: false, sideUv),
    ];

    /// <summary>By side: the lower half of a cell.</summary>
    public static readonly Face[] HalfDownFaces = MakeBox(-0.5f, 0, bottom: -0.5f, top: 0);

    /// <summary>By side: the upper half of a cell.</summary>
    public static readonly Face[] HalfUpFaces = MakeBox(0, 0.5f, bottom: 0, top: 0.5f);

    /// <summary>Two planes that cross in the middle of the cell.</summary>
    public static readonly Face[] PlantFaces = MakeCross(Face.BlockSide.Left, Face.BlockSide.Back, flip: false);

    /// <summary>Their backs.</summary>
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
