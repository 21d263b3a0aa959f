using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The sides of a box in the order of the strip that wraps round it, then its lids. The front looks along +z.</summary>
public enum BoxSide { Right, Front, Left, Back, Top, Bottom }

/// <summary>
/// A box of a figure. Its picture is the box unfolded: the four sides in a row, above them the lid and beside it the floor,
/// with the lid over the front. Lengths are in pixels.
/// </summary>
/// <param name="Place">Upper left corner of the unfolded box in the figure's picture.</param>
/// <param name="Grow">Makes the box larger all round without changing its picture, for hair and clothes.</param>
public readonly record struct FigureBox(Vector3 From, Vector3 To, Vector2Int Place, float Grow)
{
    static readonly Vector3[] normals = [Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitY];

    /// <summary>The part of the picture that a side shows, in pixels from the upper left.</summary>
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
