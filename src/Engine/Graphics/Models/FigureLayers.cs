namespace Tamberlyn.Engine;

/// <summary>
/// Paints the textures of a figure's layers over each other, so that a dressed person takes one draw instead of one for each piece of clothing.
/// </summary>
sealed class FigureLayers(List<SkinnedMeshRenderer> renderers)
{
    const byte MinVisibleAlpha = 128;
    readonly List<(Texture2D Texture, int Version, Color Color)> visible = [], painted = [];
    (Material? Material, int Version) copied;
    Texture2D? texture;

    /// <summary>The renderer that draws all layers with <see cref="Material"/>, or null while each draws its own.</summary>
    public SkinnedMeshRenderer? Bottom { get; private set; }

    public Material? Material { get; private set; }

    /// <summary>Called before the figure is drawn, because its layers may have changed.</summary>
    public void Update()
    {
        Bottom = renderers.Count > 1 ? FindBottom() : null;
        if (Bottom is null)
            return;
        var bottom = Bottom.MaterialSpan[0]!;
        var isRepainted = !visible.SequenceEqual(painted);
        if (isRepainted)
            Paint();
        if (!isRepainted && copied == (bottom, bottom.Version))
            return;
        copied = (bottom, bottom.Version);
        Material ??= bottom.Copy();
        Material.Shader = bottom.Shader;
        Material.CopyPropertiesFrom(bottom);
        (Material.MainTexture, Material.Color) = (texture, Color.White);
    }

    public void Destroy() => EngineObject.Destroy(texture);

    /// <summary>Collects the visible layers. Returns null unless all are opaque and drawn by the same cameras with the same shader.</summary>
    SkinnedMeshRenderer? FindBottom()
    {
        visible.Clear();
        SkinnedMeshRenderer? bottom = null;
        foreach (var renderer in renderers)
        {
            if (!renderer.IsListed)
                continue;
            bottom ??= renderer;
            if (renderer.MaterialSpan is not [{ RenderQueue: < RenderQueue.AlphaTest } layer] || layer.MainTexture is not Texture2D layerTexture
                || layer.Shader != bottom.MaterialSpan[0]!.Shader || renderer.SceneObject.Layer != bottom.SceneObject.Layer)
                return null;
            visible.Add((layerTexture, layerTexture.Version, layer.Color));
        }
        return bottom;
    }

    void Paint()
    {
        painted.Clear();
        painted.AddRange(visible);
        var (width, height) = (visible.Max(static layer => layer.Texture.Width), visible.Max(static layer => layer.Texture.Height));
        if (texture is null || (texture.Width, texture.Height) != (width, height))
        {
            EngineObject.Destroy(texture);
            var first = visible[0].Texture;
            texture = new Texture2D(width, height, first.HasMipmaps) { Name = "Layers", UsesPointFilter = first.UsesPointFilter };
        }
        var pixels = new Pixel[width * height];
        foreach (var (layer, _, color) in visible)
            PaintOver(pixels, width, height, layer, color);
        texture.SetPixels(pixels);
    }

    static void PaintOver(Pixel[] target, int width, int height, Texture2D layer, Color color)
    {
        for (var y = 0; y < height; y++)
        {
            var row = layer.Pixels.Slice(y * layer.Height / height * layer.Width, layer.Width);
            for (var x = 0; x < width; x++)
                if (row[x * layer.Width / width] is { A: >= MinVisibleAlpha } pixel)
                    target[y * width + x] = color == Color.White ? pixel with { A = 255 } : ((Color)pixel * color).WithAlpha(1);
        }
    }
}
