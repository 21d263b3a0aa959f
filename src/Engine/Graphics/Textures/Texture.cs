namespace Tamberlyn.Engine;

/// <summary>What a texture shows beyond its edges.</summary>
public enum TextureWrap { Repeat, Clamp }

/// <summary>A picture that materials draw with.</summary>
public abstract class Texture : EngineObject
{
    bool isPoint = true;
    TextureWrap wrap;

    public int Width { get; private protected init; }

    public int Height { get; private protected init; }

    /// <summary>Smaller copies for the distance.</summary>
    public bool HasMipmaps { get; private protected init; }

    /// <summary>Keeps the edges of pixels sharp when the picture is enlarged.</summary>
    public bool IsPoint { get => isPoint; set { isPoint = value; SamplingVersion++; } }

    public TextureWrap Wrap { get => wrap; set { wrap = value; SamplingVersion++; } }

    /// <summary>Counts up when the way of reading the texture changes.</summary>
    internal int SamplingVersion { get; private set; }

    /// <summary>Its copy on the graphics card; belongs to the device.</summary>
    internal GpuTexture? Prepared;

    protected override void Release()
    {
        Prepared?.Dispose();
        Prepared = null;
    }

    private protected static void CheckSize(int width, int height)
    {
        if (width < 1 || height < 1)
            throw new ArgumentException($"A texture of {width} x {height} pixels can't be made");
    }
}
