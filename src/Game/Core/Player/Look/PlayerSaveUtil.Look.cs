/*
 * Keeps the equipped look in PlayerPrefs as one product id per slot, and maps products to slot
 * keys and keys back to product lists. Equipping goes from a product through GetKeyItem to
 * SetEquippedItem; reading goes from a key through GetEquippedItem to GetDataItem, which searches
 * the list from GetProducts and so gives null for an id that is no longer in it.
 * PlayerLook.LoadStored calls InitDefaultItem if the skin key is missing, so that key also marks
 * whether a look has been stored. A new slot needs its key, its place in a key array and its case
 * in GetProducts.
 */
namespace Tamberlyn.Game;

/// <summary>The equipped look. Each key holds a product id, or an empty string.</summary>
public static partial class PlayerSaveUtil
{
    public const string CURRENT_SKIN_TEXTURE = "current_skin_texture";
    public const string CURRENT_EYES_TEXTURE = "current_eyes_texture";
    public const string CURRENT_HAIR_TEXTURE = "current_hair_texture";
    public const string CURRENT_HAIR_COLOR = "current_hair_color";
    public const string CURRENT_HAT_TEXTURE = "current_hat_texture";
    public const string CURRENT_SHIRT_TEXTURE = "current_shirt_texture";
    public const string CURRENT_PANTS_TEXTURE = "current_pants_texture";
    public const string CURRENT_GLOVES_TEXTURE = "current_gloves_texture";
    public const string CURRENT_SHOES_TEXTURE = "current_shoes_texture";
    public const string CURRENT_CLOAK_TEXTURE = "current_cloak_texture";
    public const string CURRENT_ANIMATION = "current_animation";
    public const string CURRENT_SOUND = "current_sound";

    // In the order of BodyPart and ClothesType.
    static readonly string[] bodyKeys = [CURRENT_SKIN_TEXTURE, CURRENT_EYES_TEXTURE, CURRENT_HAIR_TEXTURE, CURRENT_HAIR_COLOR];
    /// <summary>
    /// GetKeyItem indexes this array with the enum's number: 0 gives the hat's key and 5 the
    /// cloak's. A different order would store an id under another slot's key, where GetDataItem
    /// would search the wrong list.
    /// </summary>
    static readonly string[] clothesKeys =
        [CURRENT_HAT_TEXTURE, CURRENT_SHIRT_TEXTURE, CURRENT_PANTS_TEXTURE, CURRENT_GLOVES_TEXTURE, CURRENT_SHOES_TEXTURE, CURRENT_CLOAK_TEXTURE];

    /// <summary>The keys of the body parts and clothes.</summary>
    public static IEnumerable<string> LookKeys => bodyKeys.Concat(clothesKeys);

    static GameDataBase Content => GameDataBase.Instance;

    /// <summary>
    /// Body parts and clothes take their key from the arrays, so an enum value beyond the end of
    /// its array throws; the item type alone decides the key of animations and sounds.
    /// </summary>
    public static string GetKeyItem(CharacterProductData product) => product.itemType switch
    {
        CharacterProductData.ItemType.Body => bodyKeys[(int)product.bodyPart],
        CharacterProductData.ItemType.Clothes => clothesKeys[(int)product.clothesType],
        CharacterProductData.ItemType.Animation => CURRENT_ANIMATION,
        CharacterProductData.ItemType.Sound => CURRENT_SOUND,
        _ => "",
    };

    public static void SetEquippedItem(string key, string id)
    {
        // Replaces what the slot held, so there is one equipped product per key. The id is not
        // checked against the product lists.
        PlayerPrefs.SetString(key, id);
        PlayerPrefs.Save();
    }

    public static void SetEquippedItem(CharacterProductData product) => SetEquippedItem(GetKeyItem(product), product.id);

    public static string GetEquippedItem(string key) => PlayerPrefs.GetString(key);

    /// <summary>
    /// Compares ids under the product's own key, so another instance with the same id counts as
    /// equipped too.
    /// </summary>
    public static bool IsEquippedItem(CharacterProductData product) => GetEquippedItem(GetKeyItem(product)) == product.id;

    /// <summary>The equipped product, or null.</summary>
    public static CharacterProductData? GetDataItem(string key) => GetProducts(key).Find(product => product.id == GetEquippedItem(key));

    /// <summary>The products that can be stored under a key.</summary>
    public static List<CharacterProductData> GetProducts(string key) => key switch
    {
        CURRENT_SKIN_TEXTURE => Content.skinTextureList,
        CURRENT_EYES_TEXTURE => Content.eyesTextureList,
        CURRENT_HAIR_TEXTURE => Content.hairTextureList,
        CURRENT_HAIR_COLOR => Content.hairColorsList,
        CURRENT_HAT_TEXTURE => Content.hatTextureList,
        CURRENT_SHIRT_TEXTURE => Content.shirtTextureList,
        CURRENT_PANTS_TEXTURE => Content.pantsTextureList,
        CURRENT_GLOVES_TEXTURE => Content.glovesTextureList,
        CURRENT_SHOES_TEXTURE => Content.shoesTextureList,
        CURRENT_CLOAK_TEXTURE => Content.cloakTextureList,
        CURRENT_ANIMATION => [.. Content.danceAnimationList, .. Content.emotionsAnimationList, .. Content.gesturesAnimationList, .. Content.jokesAnimationList],
        _ => [],
    };

    /// <summary>Stores the look of a new player: the first of each body part, shirt and pants.</summary>
    public static void InitDefaultItem()
    {
        // Shirt and pants are singled out because GetDefaultValueForKey gives an empty id for
        // clothes. Each list read with [0] must hold a product, or this throws. Hat, gloves, shoes
        // and cloak start empty.
        foreach (var key in LookKeys)
            PlayerPrefs.SetString(key, key is CURRENT_SHIRT_TEXTURE or CURRENT_PANTS_TEXTURE ? GetProducts(key)[0].id : GetDefaultValueForKey(key));
        // Writing the keys directly and saving here needs one save for the whole look, where
        // SetEquippedItem would save once per key.
        PlayerPrefs.Save();
    }

    /// <summary>What taking an item off leaves: clothes can be removed, body parts cannot.</summary>
    public static string GetDefaultValueForKey(string key) => bodyKeys.Contains(key) ? GetProducts(key)[0].id : "";
}
