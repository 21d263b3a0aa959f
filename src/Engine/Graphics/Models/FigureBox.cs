using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The sides of a box in UV layout order. The front faces +z.</summary>
public enum BoxSide { Right, Front, Left, Back, Top, Bottom }

/// <summary>
/// One box of a figure, measured in pixels. Its UV layout is the unfolded box: the four sides in a row,
/// the top above the front, and the bottom to the right of the top.
/// </summary>
/// <param name="TextureOffset">Upper left corner of the UV layout in the figure's texture.</param>
/// <param name="Inflate">Expands the box on all sides without changing its UVs, for hair and clothes.</param>
public readonly record struct FigureBox(Vector3 From, Vector3 To, Vector2Int TextureOffset, float Inflate)
{
    static readonly Vector3[] normals = [Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitY];

    /// <summary>A side's rectangle in the texture, in pixels from the upper left.</summary>
    public (int X, int Y, int Width, int Height) GetTextureRect(BoxSide side)
    {
        var size = To - From;
        var (width, height, depth) = ((int)size.X, (int)size.Y, (int)size.Z);
        return side switch
        {
            BoxSide.Right => (TextureOffset.X, TextureOffset.Y + depth, depth, height),
            BoxSide.Front => (TextureOffset.X + depth, TextureOffset.Y + depth, width, height),
            BoxSide.Left => (TextureOffset.X + depth + width, TextureOffset.Y + depth, depth, height),
            BoxSide.Back => (TextureOffset.X + depth * 2 + width, TextureOffset.Y + depth, width, height),
            BoxSide.Top => (TextureOffset.X + depth, TextureOffset.Y, width, depth),
            _ => (TextureOffset.X + depth + width, TextureOffset.Y, width, depth),
        };
    }

    /// <summary>Appends the six sides; corners run clockwise from the lower left as seen from outside.</summary>
    internal void AddFaces(FaceMeshBuilder mesh, Vector2 textureSize, float scale)
    {
        var center = (From + To) / 2 * scale;
        var half = ((To - From) / 2 + new Vector3(Inflate)) * scale;
        for (var side = BoxSide.Right; side <= BoxSide.Bottom; side++)
        {
            var normal = normals[(int)side];
            var up = side switch { BoxSide.Top => -Vector3.UnitZ, BoxSide.Bottom => Vector3.UnitZ, _ => Vector3.UnitY };
            var right = Vector3.Cross(up, -normal);
            var (x, y, width, height) = GetTextureRect(side);
            var (left, top) = (x / textureSize.X, 1 - y / textureSize.Y);
            var (far, bottom) = ((x + width) / textureSize.X, 1 - (y + height) / textureSize.Y);
            mesh.AddFace(normal,
                (center + half * (normal - right - up), new Vector2(left, bottom)),
                (center + half * (normal - right + up), new Vector2(left, top)),
                (center + half * (normal + right + up), new Vector2(far, top)),
                (center + half * (normal + right - up), new Vector2(far, bottom)));
        }
    }
}
