/*
 * Casts a ray through the block grid and hands its hits to a foreach loop. MoveNext tests the cell
 * of the eye first, then lets Step cross one cell border at a time until a cell holds something or
 * the ray ends. After a hit the walk can go on, so a caller may look past the first block.
 */
using System.Numerics;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Rendering;

/// <summary>Steps along a ray from cell to cell and stops at each that is filled.</summary>
struct Walk
{
    readonly Grid grid;
    readonly float far;
    readonly int stepX, stepY, stepZ;
    readonly Vector3 each;
    Vector3 next;
    int x, y, z, face;
    float distance;
    bool begun;

    public Walk(Grid grid, Vector3 eye, Vector3 way, float far)
    {
        this.grid = grid;
        this.far = far;
        (x, y, z) = ((int)MathF.Floor(eye.X), (int)MathF.Floor(eye.Y), (int)MathF.Floor(eye.Z));
        (stepX, stepY, stepZ) = (Math.Sign(way.X), Math.Sign(way.Y), Math.Sign(way.Z));
        each = new Vector3(Inverse(way.X), Inverse(way.Y), Inverse(way.Z));
        // Along each axis, next is the ray length at the coming border and each is the length
        // between two borders. From 2.25 with way 0.5, stepping up, they are 1.5 and 2.
        next = new Vector3(First(eye.X, stepX) * each.X, First(eye.Y, stepY) * each.Y, First(eye.Z, stepZ) * each.Z);
        face = -1;
    }

    public Hit Current { get; private set; }

    public readonly Walk GetEnumerator() => this;

    public bool MoveNext()
    {
        while (true)
        {
            if (begun && !Step()) return false;
            begun = true;
            byte block = grid.At(x, y, z);
            if (block == 0) continue;
            Current = new Hit(x, y, z, face, distance, block);
            return true;
        }
    }

    bool Step()
    {
        if (next.X < next.Y && next.X < next.Z)
        {
            (x, distance, face) = (x + stepX, next.X, stepX > 0 ? 1 : 0);
            next.X += each.X;
        }
        else if (next.Y < next.Z)
        {
            (y, distance, face) = (y + stepY, next.Y, stepY > 0 ? 3 : 2);
            next.Y += each.Y;
        }
        else
        {
            (z, distance, face) = (z + stepZ, next.Z, stepZ > 0 ? 5 : 4);
            next.Z += each.Z;
        }
        // Above or below the grid the walk goes on only while the ray heads back towards it.
        return distance < far && !(y >= grid.Height && stepY >= 0) && !(y < 0 && stepY <= 0);
    }

    static float Inverse(float way) => MathF.Abs(way) < 1e-7f ? 1e9f : MathF.Abs(1 / way);

    static float First(float eye, int step) => step > 0 ? MathF.Floor(eye) + 1 - eye : eye - MathF.Floor(eye);
}
