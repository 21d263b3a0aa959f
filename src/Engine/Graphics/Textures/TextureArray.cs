namespace Tamberlyn.Engine;

/// <summary>Many pictures of one size that a single material draws with; the third texture coordinate chooses.</summary>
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

    public void SetLayer(int layer, Texture2D picture)
    {
        if (picture.Width != Width || picture.Height != Height)
            throw new ArgumentException($"'{picture.Name}' has {picture.Width} x {picture.Height} pixels, the layers of '{Name}' {Width} x {Height}", nameof(picture));
        SetLayer(layer, picture.Pixels);
    }

    /// <summary>The pixels of a layer; empty while it was never filled.</summary>
    public ReadOnlySpan<Pixel> GetLayer(int layer) => layers[layer];

    internal bool HasChanges => changed.Count > 0;

    /// <summary>Everything has to go to a new graphics card.</summary>
    internal void MarkAllChanged()
    {
        changed.Clear();
        for (var i = 0; i < layers.Length; i++)
            if (layers[i] is not null)
                changed.Enqueue(i);
    }

    /// <summary>Hands out the layers that the graphics card does not have yet.</summary>
    internal bool TakeChanged(out int layer) => changed.TryDequeue(out layer);
}
