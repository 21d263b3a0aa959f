namespace Tamberlyn.Game;

/// <summary>Changes one object's material properties without affecting other objects that share the material.</summary>
public static class RenderUtil
{
    /// <summary>A null texture is replaced by a fully transparent one.</summary>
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
