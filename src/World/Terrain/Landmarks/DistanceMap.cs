namespace Tamberlyn.World;

/// <summary>Distances on a square grid.</summary>
static class DistanceMap
{
    /// <summary>Turns a map that is 0 at some cells and 255 elsewhere into the distance from the next 0, at most 255. Diagonal steps count 1.5.</summary>
    public static void Spread(byte[] distances, int size)
    {
        // In half cells while computing.
        var halves = Array.ConvertAll(distances, static distance => distance == 0 ? 0 : 2 * byte.MaxValue);
        for (var x = 0; x < size; x++)
            for (var z = 0; z < size; z++)
                Relax(x, z, -1);
        for (var x = size - 1; x >= 0; x--)
            for (var z = size - 1; z >= 0; z--)
                Relax(x, z, 1);
        for (var i = 0; i < distances.Length; i++)
            distances[i] = (byte)(halves[i] / 2);

        void Relax(int x, int z, int step)
        {
            ref var nearest = ref halves[x * size + z];
            var (hasRow, hasColumn) = ((uint)(x + step) < size, (uint)(z + step) < size);
            if (hasColumn)
                nearest = Math.Min(nearest, halves[x * size + z + step] + 2);
            if (!hasRow)
                return;
            var row = (x + step) * size + z;
            nearest = Math.Min(nearest, halves[row] + 2);
            if (hasColumn)
                nearest = Math.Min(nearest, halves[row + step] + 3);
            if ((uint)(z - step) < size)
                nearest = Math.Min(nearest, halves[row - step] + 3);
        }
    }
}
