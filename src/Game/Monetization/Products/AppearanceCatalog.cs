/*
 * Turns each entry of the looks file into a CharacterProductData and appends it to the
 * GameDataBase list of its layer. AddTo walks the layers, and GetLayer pairs each layer name with
 * its target list and a delegate that stamps the category fields. Every option passes through the
 * same order: stamp, read the YAML values, fill the gaps from default paths, append. Without the
 * file, nothing is added.
 */
namespace Tamberlyn.Game;

/// <summary>Loads the character appearance options from DataBase/Looks.yaml. Texture and icon paths default to layer/name.</summary>
static class AppearanceCatalog
{
    public static void AddTo(GameDataBase content)
    {
        if (Assets.FindFile("DataBase/Looks", ".yaml") is not { } file)
            return;
        foreach (var (layer, options) in DataNode.Load(file).Entries)
        {
            // An unknown layer name throws here, before any of its entries is read; options of
            // earlier layers are already in their lists by then.
            var (list, configure) = GetLayer(content, layer, options);
            foreach (var (name, values) in options.Entries)
            {
                // The layer prefix keeps equal names in different layers apart: entry "red" under
                // HairColor becomes "haircolor_red".
                var option = new CharacterProductData { id = $"{layer.ToLowerInvariant()}_{name}", type = BaseGameProductData.Type.Character };
                // Runs before the values are read, so that the category is a default and the
                // animation check below sees the final itemType.
                configure(option);
                // An entry that is not a map holds just the title; everything else then comes from
                // the layer and the default paths.
                if (values.IsMap)
                    DataReader.Fill(option, values);
                else
                    option.title = DataReader.Read<LocalizationString>(values);
                // An emote without a clip stops the loading, whereas a texture or icon that is not
                // found raises no error here.
                if (option.itemType == CharacterProductData.ItemType.Animation)
                    option.animation ??= Assets.Load<AnimationClip>($"Animations/emotes/{name}") ?? throw values.Error($"Animations/emotes.yaml has no clip '{name}'");
                option.texture ??= Assets.Load<Texture2D>($"Textures/Looks/{layer}/{name}");
                option.icon ??= Assets.Load<Sprite>($"Textures/Icons/Looks/{layer}/{name}");
                list.Add(option);
            }
        }
    }

    static (List<CharacterProductData> List, Action<CharacterProductData> Configure) GetLayer(GameDataBase content, string layer, DataNode layerNode) => layer switch
    {
        "Skin" => (content.skinTextureList, AsBodyPart(CharacterProductData.BodyPart.Skin)),
        "Eyes" => (content.eyesTextureList, AsBodyPart(CharacterProductData.BodyPart.Eyes)),
        "Hair" => (content.hairTextureList, AsBodyPart(CharacterProductData.BodyPart.HairStyle)),
        "HairColor" => (content.hairColorsList, AsBodyPart(CharacterProductData.BodyPart.HairColor)),
        "Hat" => (content.hatTextureList, AsClothes(CharacterProductData.ClothesType.Hat)),
        "Shirt" => (content.shirtTextureList, AsClothes(CharacterProductData.ClothesType.Shirt)),
        "Pants" => (content.pantsTextureList, AsClothes(CharacterProductData.ClothesType.Pants)),
        "Gloves" => (content.glovesTextureList, AsClothes(CharacterProductData.ClothesType.Gloves)),
        "Shoes" => (content.shoesTextureList, AsClothes(CharacterProductData.ClothesType.Shoes)),
        "Cloak" => (content.cloakTextureList, AsClothes(CharacterProductData.ClothesType.Cloak)),
        "Dance" => (content.danceAnimationList, AsEmote(CharacterProductData.AnimationType.Dances)),
        "Emotion" => (content.emotionsAnimationList, AsEmote(CharacterProductData.AnimationType.Emotions)),
        "Gesture" => (content.gesturesAnimationList, AsEmote(CharacterProductData.AnimationType.Gestures)),
        "Joke" => (content.jokesAnimationList, AsEmote(CharacterProductData.AnimationType.Jokes)),
        _ => throw layerNode.Error($"unknown appearance layer '{layer}'"),
    };

    /// <summary>
    /// Sets itemType together with the one field that refines it; the other category fields keep
    /// their defaults.
    /// </summary>
    static Action<CharacterProductData> AsBodyPart(CharacterProductData.BodyPart part) =>
        option => (option.itemType, option.bodyPart) = (CharacterProductData.ItemType.Body, part);

    static Action<CharacterProductData> AsClothes(CharacterProductData.ClothesType kind) =>
        option => (option.itemType, option.clothesType) = (CharacterProductData.ItemType.Clothes, kind);

    static Action<CharacterProductData> AsEmote(CharacterProductData.AnimationType kind) =>
        option => (option.itemType, option.animationType) = (CharacterProductData.ItemType.Animation, kind);
}
