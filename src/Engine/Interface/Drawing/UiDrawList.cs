using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>
/// A canvas's geometry: quads of four vertices, back to front, grouped into batches. Cached until the canvas changes.
/// </summary>
public sealed class UiDrawList
{
    readonly List<UiBatch> batches = [];
    UiVertex[] vertices = new UiVertex[256];
    int vertexCount;
    Bounds bounds;
    int boundsVersion;

    /// <summary>Incremented on each rebuild, which invalidates the GPU buffer.</summary>
    public int Version { get; private set; }

    public ReadOnlySpan<UiVertex> Vertices => vertices.AsSpan(0, vertexCount);

    public ReadOnlySpan<UiBatch> Batches => CollectionsMarshal.AsSpan(batches);

    /// <summary>In canvas units, and flat.</summary>
    public Bounds Bounds
    {
        get
        {
            if (boundsVersion != Version)
                (bounds, boundsVersion) = (MeasureBounds(), Version);
            return bounds;
        }
    }

    /// <summary>The GPU copy of the vertices; owned by the device.</summary>
    internal UiVertexBuffer? GpuBuffer;

    internal void Begin()
    {
        vertexCount = 0;
        batches.Clear();
        Version++;
    }

    /// <summary>Appends a quad and returns its four vertices for the caller to fill.</summary>
    internal Span<UiVertex> Add(Texture? texture)
    {
        // Untextured quads can join any batch.
        if (batches.Count == 0 || texture is not null && batches[^1].Texture is { } other && other != texture)
            batches.Add(new(texture, vertexCount / 4, 0));
        ref var batch = ref CollectionsMarshal.AsSpan(batches)[^1];
        batch.Texture ??= texture;
        batch.QuadCount++;
        if (vertexCount + 4 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        vertexCount += 4;
        return vertices.AsSpan(vertexCount - 4, 4);
    }

    Bounds MeasureBounds()
    {
        if (vertexCount == 0)
            return default;
        var (min, max) = (vertices[0].Position, vertices[0].Position);
        foreach (ref readonly var vertex in Vertices)
            (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        return Bounds.FromCorners(new(min, 0), new(max, 0));
    }
}
