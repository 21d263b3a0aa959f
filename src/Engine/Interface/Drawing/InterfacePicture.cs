using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>
/// What a canvas shows, ready to draw: quads of four corners each, back to front, in batches. Stays as it is until something in the canvas changes.
/// </summary>
public sealed class InterfacePicture
{
    readonly List<InterfaceBatch> batches = [];
    InterfaceVertex[] vertices = new InterfaceVertex[256];
    int vertexCount;

    /// <summary>Counts up when the contents change; the graphics card's copy is good until then.</summary>
    public int Version { get; private set; }

    public ReadOnlySpan<InterfaceVertex> Vertices => vertices.AsSpan(0, vertexCount);

    public ReadOnlySpan<InterfaceBatch> Batches => CollectionsMarshal.AsSpan(batches);

    /// <summary>The graphics card's copy; owned by the device.</summary>
    internal InterfaceBuffer? Prepared;

    internal void Begin()
    {
        vertexCount = 0;
        batches.Clear();
        Version++;
    }

    /// <summary>Room for one more quad.</summary>
    internal Span<InterfaceVertex> Add(Texture? texture)
    {
        // Plain quads go with any texture.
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
}
