namespace Tamberlyn.World;

/// <summary>Offsets to all chunks within a radius, nearest first. Used by streaming and by observer counting.</summary>
public static class ChunkSphere
{
    /// <summary>In chunks. Larger radii are clamped to this.</summary>
    public const float MaxRadius = 16.45f;

    /// <summary>In chunks. Creatures and villagers are not simulated farther from a player, whatever the view distance.</summary>
    public const float MaxObservedRadius = 10.45f;

    static readonly (Vector3Int Offset, float Length)[] offsets = CreateOffsets();

    public static ReadOnlySpan<(Vector3Int Offset, float Length)> Within(float radius)
    {
        var (first, end) = (0, offsets.Length);
        while (first < end)
        {
            var middle = (first + end) / 2;
            if (offsets[middle].Length <= radius)
                first = middle + 1;
            else
                end = middle;
        }
        return offsets.AsSpan(0, first);
    }

    static (Vector3Int, float)[] CreateOffsets()
    {
        const int Extent = (int)MaxRadius;
        var result = new List<(Vector3Int Offset, float Length)>();
        foreach (var offset in new CellBox(Vector3Int.One * -Extent, Vector3Int.One * Extent))
            if (MathF.Sqrt(offset.LengthSquared) is var length && length <= MaxRadius)
                result.Add((offset, length));
        return [.. result.OrderBy(entry => entry.Length)];
    }
}
