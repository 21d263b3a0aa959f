/*
 * Fills the appearance lists of GameDataBase from the looks file, one CharacterProductData per
 * entry. For each layer, Find supplies the list to append to and a delegate, made by Body or Wear,
 * that marks a new look as a body part or as clothing. AddTo applies that mark first, then the
 * entry's own values, then the default texture and icon for whatever is still null. A missing file
 * leaves the lists untouched.
 */
namespace Tamberlyn.Game;

/// <summary>Loads the character appearance options from DataBase/Looks.yaml. Texture and icon paths default to layer/name.</summary>
static class LookCatalogue
{
    public static void AddTo(GameDataBase content)
    {
        if (Assets.FindFile("DataBase/Looks", ".yaml") is not { } file)
            return;
        foreach (var (layer, looks) in DataNode.Load(file).Entries)
        {
            var (list, prepare) = Find(content, layer, looks);
            foreach (var (name, values) in looks.Entries)
            {
                // Lower-cases the layer but not the entry name: "Blue" under Eyes gets the id
                // "eyes_Blue".
                var look = new CharacterProductData { id = $"{layer.ToLowerInvariant()}_{name}", type = BaseGameProductData.Type.Character };
                // Must come before Fill, which would otherwise have its category values
                // overwritten by the layer's.
                prepare(look);
                if (values.IsMap)
                    DataReader.Fill(look, values);
                else
                    look.title = DataReader.Read<LocalizationString>(values);
                // Loads by path only if the entry set no texture; the layer keeps its original
                // case here, unlike in the id.
                look.texture ??= Assets.Load<Texture2D>($"Textures/Looks/{layer}/{name}");
                look.icon ??= Assets.Load<Sprite>($"Textures/Icons/Looks/{layer}/{name}");
                list.Add(look);
            }
        }
    }

    /// <summary>
    /// The node serves only to raise the error for a layer name that has no case here; names are
    /// matched with exact case.
    /// </summary>
    static (List<CharacterProductData> List, Action<CharacterProductData> Prepare) Find(GameDataBase content, string layer, DataNode place) => layer switch
    {
        "Skin" => (content.skinTextureList, Body(CharacterProductData.BodyPart.Skin)),
        "Eyes" => (content.eyesTextureList, Body(CharacterProductData.BodyPart.Eyes)),
        "Hair" => (content.hairTextureList, Body(CharacterProductData.BodyPart.HairStyle)),
        "HairColor" => (content.hairColorsList, Body(CharacterProductData.BodyPart.HairColor)),
        "Hat" => (content.hatTextureList, Wear(CharacterProductData.ClothesType.Hat)),
        "Shirt" => (content.shirtTextureList, Wear(CharacterProductData.ClothesType.Shirt)),
        "Pants" => (content.pantsTextureList, Wear(CharacterProductData.ClothesType.Pants)),
        "Gloves" => (content.glovesTextureList, Wear(CharacterProductData.ClothesType.Gloves)),
        "Shoes" => (content.shoesTextureList, Wear(CharacterProductData.ClothesType.Shoes)),
        "Cloak" => (content.cloakTextureList, Wear(CharacterProductData.ClothesType.Cloak)),
        _ => throw place.Error($"unknown appearance layer '{layer}'"),
    };

    /// <summary>
    /// The returned delegate captures the part, so one delegate serves all looks of a layer.
    /// </summary>
    static Action<CharacterProductData> Body(CharacterProductData.BodyPart part) =>
        look => (look.itemType, look.bodyPart) = (CharacterProductData.ItemType.Body, part);

    static Action<CharacterProductData> Wear(CharacterProductData.ClothesType kind) =>
        look => (look.itemType, look.clothesType) = (CharacterProductData.ItemType.Clothes, kind);
}
