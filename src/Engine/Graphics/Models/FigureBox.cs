using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The sides of a box in UV layout order. The front faces +z.</summary>
public enum BoxSide { Right, Front, Left, Back, Top, Bottom }

/// <summary>
/// One box of a figure, in pixels relative to its bone. Its UV layout is the unfolded box: the four sides in a row,
/// the top above the front, and the bottom to the right of the top.
/// </summary>
/// <param name="Name">The name in the model file. Boxes of different bones may share it.</param>
/// <param name="Bone">Index into <see cref="FigureModel.Bones"/>.</param>
/// <param name="Inflate">Expands the box on all sides without changing its UVs, for hair and clothes.</param>
/// <param name="Rotation">Rotation about the box's pivot.</param>
public sealed record FigureBox(string Name, int Bone, Vector3 From, Vector3 To, float Inflate, Matrix4x4 Rotation)
{
    static readonly Vector3[] normals = [Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitY];

    /// <summary>The box whose texture area this mirrored copy uses; null for a box with an area of its own.</summary>
    public FigureBox? Original { get; internal init; }

    /// <summary>True if the box is reflected across its bone's x = 0 plane.</summary>
    public bool IsReflected { get; internal init; }

    /// <summary>Upper left corner of the UV layout in the figure's texture.</summary>
    internal Vector2Int TextureOffset { get; set; }

    /// <summary>Width and height of the UV layout in pixels.</summary>
    internal Vector2Int LayoutSize => new(2 * (Size.Width + Size.Depth), Size.Depth + Size.Height);

    (int Width, int Height, int Depth) Size => ((int)MathF.Round(To.X - From.X), (int)MathF.Round(To.Y - From.Y), (int)MathF.Round(To.Z - From.Z));

    /// <summary>A side's rectangle in the texture, in pixels from the upper left.</summary>
    public (int X, int Y, int Width, int Height) GetTextureRect(BoxSide side)
    {
        var (width, height, depth) = Size;
        var offset = (Original ?? this).TextureOffset;
        return side switch
        {
            BoxSide.Right => (offset.X, offset.Y + depth, depth, height),
            BoxSide.Front => (offset.X + depth, offset.Y + depth, width, height),
            BoxSide.Left => (offset.X + depth + width, offset.Y + depth, depth, height),
            BoxSide.Back => (offset.X + depth * 2 + width, offset.Y + depth, width, height),
            BoxSide.Top => (offset.X + depth, offset.Y, width, depth),
            _ => (offset.X + depth + width, offset.Y, width, depth),
        };
    }

    /// <summary>The bone-space position, in pixels, of a point on a side. (0, 0) is the side's upper left corner in the texture, (1, 1) its lower right.</summary>
    public Vector3 GetPosition(BoxSide side, Vector2 point) =>
        Reflect(Vector3.Transform((From + To) / 2 + ((To - From) / 2 + new Vector3(Inflate)) * GetUnitCubePoint(side, point), Rotation));

    internal Vector3 GetNormal(BoxSide side) => Reflect(Vector3.TransformNormal(normals[(int)side], Rotation));

    /// <summary>The diagonal through a corner. All three faces that meet there share it, so an outline extruded along it stays closed.</summary>
    internal Vector3 GetCornerDirection(BoxSide side, Vector2 corner) => Reflect(Vector3.TransformNormal(GetUnitCubePoint(side, corner), Rotation));

    internal FigureBox Mirror(int bone) => this with { Bone = bone, Original = Original ?? this, IsReflected = !IsReflected };

    static Vector3 GetUnitCubePoint(BoxSide side, Vector2 point)
    {
        var normal = normals[(int)side];
        var up = side switch { BoxSide.Top => -Vector3.UnitZ, BoxSide.Bottom => Vector3.UnitZ, _ => Vector3.UnitY };
        return normal + Vector3.Cross(up, -normal) * (2 * point.X - 1) + up * (1 - 2 * point.Y);
    }

    Vector3 Reflect(Vector3 value) => IsReflected ? Mirroring.Position(value) : value;
}
