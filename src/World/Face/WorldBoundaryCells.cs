using System.Collections;

namespace Tamberlyn.World;

/// <summary>The indices of the cells on a world's boundary. Computed on demand, because large worlds have millions of them.</summary>
public sealed class WorldBoundaryCells(int sizeX, int sizeY, int sizeZ) : IReadOnlyCollection<int>
{
    public int Count => sizeX * sizeY * sizeZ - Math.Max(sizeX - 2, 0) * Math.Max(sizeY - 2, 0) * Math.Max(sizeZ - 2, 0);

    public bool Contains(int index)
    {
        if ((uint)index >= (uint)(sizeX * sizeY * sizeZ))
            return false;
        var (row, z) = Math.DivRem(index, sizeZ);
        var (x, y) = Math.DivRem(row, sizeY);
        return x == 0 || x == sizeX - 1 || y == 0 || y == sizeY - 1 || z == 0 || z == sizeZ - 1;
    }

    public IEnumerator<int> GetEnumerator()
    {
        for (var row = 0; row < sizeX * sizeY; row++)
        {
            // Interior rows touch the boundary only at their two ends.
            var step = Contains(row * sizeZ + sizeZ / 2) ? 1 : sizeZ - 1;
            for (var z = 0; z < sizeZ; z += step)
                yield return row * sizeZ + z;
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
