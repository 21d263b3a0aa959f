namespace Tamberlyn.Engine;

/// <summary>How UVs outside 0 to 1 are sampled.</summary>
public enum TextureWrap { Repeat, Clamp }

/// <summary>Base class of 2D textures, texture arrays and render textures.</summary>
public abstract class Texture : EngineObject
{
    bool usesPointFilter = true;
    TextureWrap wrap;

    public int Width { get; private protected init; }

    public int Height { get; private protected init; }

    public bool HasMipmaps { get; private protected init; }

    /// <summary>Nearest-neighbor filtering when true, bilinear when false.</summary>
    public bool UsesPointFilter { get => usesPointFilter; set { usesPointFilter = value; SamplingVersion++; } }

    public TextureWrap Wrap { get => wrap; set { wrap = value; SamplingVersion++; } }

    /// <summary>Incremented when the filter or wrap mode changes.</summary>
    internal int SamplingVersion { get; private set; }

    /// <summary>The GPU copy, owned by the graphics device.</summary>
    internal GpuTexture? GpuData;

    protected override void Release()
    {
        GpuData?.Dispose();
        GpuData = null;
    }

    private protected static void CheckSize(int width, int height)
    {
        if (width < 1 || height < 1)
            throw new ArgumentException($"A texture of {width} x {height} pixels can't be made");
    }
}
