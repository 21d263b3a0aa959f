/*
 * Replaces the base defaults of point filtering and repeat with bilinear, clamped sampling, at a
 * size fixed on construction.
 */
namespace Tamberlyn.Engine;

/// <summary>A texture that cameras draw into.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height)
    {
        CheckSize(width, height);
        Width = width;
        Height = height;
        UsesPointFilter = false;
        Wrap = TextureWrap.Clamp;
    }
}
