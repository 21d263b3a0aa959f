using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The sides of a box in UV layout order. The front faces +z.</summary>
public enum BoxSide { Right, Front, Left, Back, Top, Bottom }

/// <summary>
/// One box of a figure, measured in pixels. Its UV layout is the unfolded box: the four sides in a row,
/// the top above the front, and the bottom to the right of the top.
/// </summary>
/// <param name="Place">Upper left corner of the UV layout in the figure's texture.</param>
/// <param name="Grow">Expands the box on all sides without changing its UVs, for hair and clothes.</param>
public readonly record struct FigureBox(Vector3 From, Vector3 To, Vector2Int Place, float Grow)
{
    static readonly Vector3[] normals = [Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitY];

    /// <summary>A side's rectangle in the texture, in pixels from the upper left.</summary>
    public (int X, int Y, int Width, int Height) PictureOf(BoxSide side)
    {
        var size = To - From;
        var (width, height, depth) = ((int)size.X, (int)size.Y, (int)size.Z);
        return side switch
        {
            BoxSide.Right => (Place.X, Place.Y + depth, depth, height),
            BoxSide.Front => (Place.X + depth, Place.Y + depth, width, height),
            BoxSide.Left => (Place.X + depth + width, Place.Y + depth, depth, height),
            BoxSide.Back => (Place.X + depth * 2 + width, Place.Y + depth, width, height),
            BoxSide.Top => (Place.X + depth, Place.Y, width, depth),
            _ => (Place.X + depth + width, Place.Y, width, depth),
        };
    }

    /// <summary>Appends the six sides; corners run clockwise from the lower left as seen from outside.</summary>
    internal void Write(MeshParts mesh, Vector2 pictureSize, float scale)
    {
        var middle = (From + To) / 2 * scale;
        var half = ((To - From) / 2 + new Vector3(Grow)) * scale;
        for (var side = BoxSide.Right; side <= BoxSide.Bottom; side++)
        {
            var normal = normals[(int)side];
            var up = side switch { BoxSide.Top => -Vector3.UnitZ, BoxSide.Bottom => Vector3.UnitZ, _ => Vector3.UnitY };
            var right = Vector3.Cross(up, -normal);
            var (x, y, width, height) = PictureOf(side);
            var (left, top) = (x / pictureSize.X, 1 - y / pictureSize.Y);
            var (far, bottom) = ((x + width) / pictureSize.X, 1 - (y + height) / pictureSize.Y);
            mesh.AddFace(normal,
                (middle + half * (normal - right - up), new Vector2(left, bottom)),
                (middle + half * (normal - right + up), new Vector2(left, top)),
                (middle + half * (normal + right + up), new Vector2(far, top)),
                (middle + half * (normal + right - up), new Vector2(far, bottom)));
        }
    }
}
