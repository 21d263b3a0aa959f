namespace Tamberlyn.Game;

/// <summary>The layers of a person's look: one renderer each, drawn over each other on the same figure.</summary>
public sealed class PlayerRenderData
{
    public const string ModelPath = "Models/Figures/person";

    public readonly Drawable skinRenderer, eyesRenderer, pantsRenderer, shirtRenderer, glovesRenderer, shoesRenderer, hairRenderer, cloakRenderer, hatRenderer;
    readonly Drawable[] renderers;

    public PlayerRenderData(Transform parent)
    {
        Figure = Assets.Load<FigureModel>(ModelPath)!.Build(parent);
        renderers =
        [
            skinRenderer = Figure.Renderer, eyesRenderer = Add("Eyes"), pantsRenderer = Add("Pants"), shirtRenderer = Add("Shirt"),
            glovesRenderer = Add("Gloves"), shoesRenderer = Add("Shoes"), hairRenderer = Add("Hair"), cloakRenderer = Add("Cloak"),
            hatRenderer = Add("Hat"),
        ];

        Drawable Add(string name) => Figure.AddRenderer(name, null);
    }

    public Figure Figure { get; }

    /// <summary>An unknown id makes its layer transparent; an unknown hair color keeps the previous one.</summary>
    public void Paint(in PlayerLook look)
    {
        var content = GameDataBase.Instance;
        SetTexture(skinRenderer, content.skinTextureList, look.Skin);
        SetTexture(eyesRenderer, content.eyesTextureList, look.Eyes);
        SetTexture(hairRenderer, content.hairTextureList, look.Hair);
        if (Find(content.hairColorsList, look.HairColor) is { } hairColor)
            RenderUtil.SetColor(hairRenderer, hairColor.color);
        SetTexture(shirtRenderer, content.shirtTextureList, look.Shirt);
        SetTexture(pantsRenderer, content.pantsTextureList, look.Pants);
        SetTexture(glovesRenderer, content.glovesTextureList, look.Gloves);
        SetTexture(shoesRenderer, content.shoesTextureList, look.Shoes);
        SetTexture(cloakRenderer, content.cloakTextureList, look.Cloak);
        SetTexture(hatRenderer, content.hatTextureList, look.Hat);
    }

    public void SetVisible(bool value)
    {
        foreach (var renderer in renderers)
            renderer.Enabled = value;
    }

    public void SetLight(ModelLight light)
    {
        foreach (var renderer in renderers)
            light.ApplyTo(renderer.Material!);
    }

    public void SetShader(Shader shader)
    {
        foreach (var renderer in renderers)
            renderer.Material!.Shader = shader;
    }

    /// <summary>Moves the figure and what it holds to a layer of <see cref="RenderLayers"/>.</summary>
    public void SetLayer(int layer) => RenderLayers.SetLayer(Figure.Transform, layer);

    static void SetTexture(Drawable renderer, List<CharacterProductData> products, string id) => RenderUtil.SetTexture(renderer, Find(products, id)?.texture);

    static CharacterProductData? Find(List<CharacterProductData> products, string id) => products.Find(product => product.id == id);
}
