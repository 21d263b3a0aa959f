namespace Tamberlyn.Game;

/// <summary>Changes the look of one object without touching others that share its material.</summary>
public static class RenderUtil
{
    /// <summary>No texture shows nothing at all.</summary>
    public static void SetTexture(Drawable? renderer, Texture? texture) =>
        renderer.OrNull()?.Material?.SetTexture("_MainTex", texture ?? GameDataBase.Instance.alphaTexture);

    public static void SetColor(Drawable? renderer, Color color) => renderer.OrNull()?.Material?.SetColor("_Color", color);

    public static void SetAlpha(Drawable? renderer, float alpha) => SetAlpha(renderer, "_Color", alpha);

    public static void SetAlphaLit(Drawable? renderer, float alpha) => SetAlpha(renderer, "_BaseColor", alpha);

    static void SetAlpha(Drawable? renderer, string property, float alpha)
    {
        if (renderer.OrNull()?.Material is { } material)
            material.SetColor(property, material.GetColor(property).WithAlpha(alpha));
    }
}
