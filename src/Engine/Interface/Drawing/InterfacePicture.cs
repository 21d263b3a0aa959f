using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// What a canvas shows, ready to draw: quads of four corners each, back to front, in batches. Stays as it is until something in the canvas changes.
/// </summary>
public sealed class InterfacePicture
{
    readonly List<InterfaceBatch> pool = [];
    InterfaceVertex[] vertices = new InterfaceVertex[256];
    int vertexCount;
    int batchCount;

    /// <summary>Counts up when the contents change; the graphics card's copy is good until then.</summary>
    public int Version { get; private set; }

    public ReadOnlySpan<InterfaceVertex> Vertices => vertices.AsSpan(0, vertexCount);

    public int BatchCount => batchCount;

    public InterfaceBatch Batch(int index) => pool[index];

    /// <summary>The graphics card's copy; owned by the device.</summary>
    internal InterfaceBuffer? Prepared;

    internal void Begin()
    {
        vertexCount = 0;
        batchCount = 0;
        Version++;
    }

    /// <summary>Room for one more quad, and the slot of its texture.</summary>
    internal Span<InterfaceVertex> Add(Texture? texture, out uint slot)
    {
        var batch = batchCount > 0 ? pool[batchCount - 1] : Open();
        slot = InterfaceBatch.NoTexture;
        if (texture is not null)
        {
            var known = IndexOf(batch, texture);
            if (known < 0)
            {
                if (batch.Slots.Count == InterfaceBatch.MostTextures)
                    batch = Open();
                known = batch.Slots.Count;
                batch.Slots.Add(texture);
            }
            slot = (uint)known | (texture.IsPoint ? InterfaceBatch.Crisp : 0);
        }
        batch.QuadCount++;
        if (vertexCount + 4 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        vertexCount += 4;
        return vertices.AsSpan(vertexCount - 4, 4);
    }

    static int IndexOf(InterfaceBatch batch, Texture texture)
    {
        for (var i = batch.Slots.Count - 1; i >= 0; i--)
            if (ReferenceEquals(batch.Slots[i], texture))
                return i;
        return -1;
    }

    InterfaceBatch Open()
    {
        if (batchCount == pool.Count)
            pool.Add(new InterfaceBatch());
        var batch = pool[batchCount++];
        batch.Slots.Clear();
        batch.FirstQuad = vertexCount / 4;
        batch.QuadCount = 0;
        return batch;
    }
}
