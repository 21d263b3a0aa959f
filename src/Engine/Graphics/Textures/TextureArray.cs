namespace Tamberlyn.Engine;

/// <summary>Equally sized texture layers, selected by the third texture coordinate.</summary>
public sealed class TextureArray : Texture
{
    readonly Pixel[]?[] layers;
    readonly Queue<int> changed = new();

    public TextureArray(int width, int height, int layerCount, bool hasMipmaps = true)
    {
        CheckSize(width, height);
        ArgumentOutOfRangeException.ThrowIfLessThan(layerCount, 1);
        Width = width;
        Height = height;
        HasMipmaps = hasMipmaps;
        layers = new Pixel[layerCount][];
    }

    public int LayerCount => layers.Length;

    /// <summary>Fills a layer, row by row from the bottom.</summary>
    public void SetLayer(int layer, ReadOnlySpan<Pixel> pixels)
    {
        if (pixels.Length != Width * Height)
            throw new ArgumentException($"{pixels.Length} pixels don't fill a layer of {Width} x {Height} in '{Name}'", nameof(pixels));
        pixels.CopyTo(layers[layer] ??= new Pixel[pixels.Length]);
        changed.Enqueue(layer);
    }

    public void SetLayer(int layer, Texture2D texture)
    {
        if (texture.Width != Width || texture.Height != Height)
            throw new ArgumentException($"'{texture.Name}' has {texture.Width} x {texture.Height} pixels, the layers of '{Name}' {Width} x {Height}", nameof(texture));
        SetLayer(layer, texture.Pixels);
    }

    /// <summary>A layer's pixels, or an empty span if it has never been set.</summary>
    public ReadOnlySpan<Pixel> GetLayer(int layer) => layers[layer];

    internal bool HasChanges => changed.Count > 0;

    /// <summary>Queues all layers for upload, after the GPU texture has been created.</summary>
    internal void MarkAllChanged()
    {
        changed.Clear();
        for (var i = 0; i < layers.Length; i++)
            if (layers[i] is not null)
                changed.Enqueue(i);
    }

    /// <summary>Dequeues the next layer that needs uploading.</summary>
    internal bool TryDequeueDirtyLayer(out int layer) => changed.TryDequeue(out layer);
}
