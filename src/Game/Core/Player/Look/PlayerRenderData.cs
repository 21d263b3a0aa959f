namespace Tamberlyn.Game;

/// <summary>The layers of a person's look: one renderer each, drawn over each other on the same figure.</summary>
public sealed class PlayerRenderData
{
    public const string ModelPath = "Models/Figures/person";

    /// <summary>
    /// The layers of armor from the inside out, with their <see cref="Equipment"/> slots. A cloak hangs over the armor, but under the helmet; a hat is worn
    /// over that.
    /// </summary>
    static readonly (string Name, int Slot)[] armorLayers =
    [
        ("Greaves", Equipment.GREAVES), ("Boots", Equipment.BOOTS), ("Cuirass", Equipment.ARMOR), ("Gauntlets", Equipment.GLOVES), ("Shoulders", Equipment.SHOULDER),
        ("CloakOverArmor", CloakSlot), ("Helmet", Equipment.HEAD), ("HatOverHelmet", HatSlot),
    ];

    /// <summary>Clothes that are drawn again over the armor take the place of a slot.</summary>
    const int CloakSlot = -1, HatSlot = -2;

    public readonly Drawable skinRenderer, eyesRenderer, pantsRenderer, shirtRenderer, glovesRenderer, shoesRenderer, hairRenderer, cloakRenderer, hatRenderer;
    readonly List<Drawable> renderers;

    /// <summary>Worn armor over the clothes. Most people wear none, so these layers are built for the first piece.</summary>
    Drawable[] armorRenderers = [];

    public PlayerRenderData(Transform parent)
    {
        Figure = Assets.Load<FigureModel>(ModelPath)!.Build(parent);
        renderers =
        [
            skinRenderer = Figure.Renderer, eyesRenderer = Add("Eyes"), pantsRenderer = Add("Pants"), shirtRenderer = Add("Shirt"),
            glovesRenderer = Add("Gloves"), shoesRenderer = Add("Shoes"), hairRenderer = Add("Hair"), cloakRenderer = Add("Cloak"),
            hatRenderer = Add("Hat"),
        ];
    }

    public Figure Figure { get; }

    /// <summary>What covers the arms, from the inside out.</summary>
    public IEnumerable<Drawable> SleeveRenderers =>
        [skinRenderer, shirtRenderer, glovesRenderer, .. armorRenderers.Where(static (_, index) => armorLayers[index].Slot is Equipment.GLOVES or Equipment.SHOULDER)];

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

    /// <param name="pieces">By <see cref="Equipment"/> slot.</param>
    public void PaintArmor(ReadOnlySpan<ItemArmorsData?> pieces, in PlayerLook look)
    {
        if (armorRenderers.Length == 0)
        {
            if (pieces.IndexOfAnyExcept((ItemArmorsData?)null) < 0)
                return;
            armorRenderers = [.. armorLayers.Select(layer => Add(layer.Name))];
            foreach (var renderer in armorRenderers)
                renderer.Enabled = skinRenderer.Enabled;
            renderers.AddRange(armorRenderers);
        }
        foreach (var (renderer, (_, slot)) in armorRenderers.Zip(armorLayers))
            if (slot == CloakSlot)
                SetTexture(renderer, GameDataBase.Instance.cloakTextureList, look.Cloak);
            else if (slot == HatSlot)
                SetTexture(renderer, GameDataBase.Instance.hatTextureList, look.Hat);
            else
            {
                RenderUtil.SetTexture(renderer, pieces[slot]?.WornTexture);
                RenderUtil.SetColor(renderer, pieces[slot]?.color ?? Color.White);
            }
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

    Drawable Add(string name) => Figure.AddRenderer(name, null);

    static void SetTexture(Drawable renderer, List<CharacterProductData> products, string id) => RenderUtil.SetTexture(renderer, Find(products, id)?.texture);

    static CharacterProductData? Find(List<CharacterProductData> products, string id) => products.Find(product => product.id == id);
}
