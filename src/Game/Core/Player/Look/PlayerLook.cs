namespace Tamberlyn.Game;

/// <summary>The product id of each layer of a player's look; an empty id leaves the layer out.</summary>
public readonly record struct PlayerLook(string Skin, string Eyes, string Hair, string HairColor, string Shirt, string Pants, string Gloves, string Shoes, string Cloak,
    string Hat = "")
{
    /// <summary>The local user's look. Stores the default look if there is none yet.</summary>
    public static PlayerLook LoadStored()
    {
        if (!PlayerPrefs.HasKey(PlayerSaveUtil.CURRENT_SKIN_TEXTURE))
            PlayerSaveUtil.InitDefaultItem();
        return new(
            Get(PlayerSaveUtil.CURRENT_SKIN_TEXTURE), Get(PlayerSaveUtil.CURRENT_EYES_TEXTURE), Get(PlayerSaveUtil.CURRENT_HAIR_TEXTURE),
            Get(PlayerSaveUtil.CURRENT_HAIR_COLOR), Get(PlayerSaveUtil.CURRENT_SHIRT_TEXTURE), Get(PlayerSaveUtil.CURRENT_PANTS_TEXTURE),
            Get(PlayerSaveUtil.CURRENT_GLOVES_TEXTURE), Get(PlayerSaveUtil.CURRENT_SHOES_TEXTURE), Get(PlayerSaveUtil.CURRENT_CLOAK_TEXTURE),
            Get(PlayerSaveUtil.CURRENT_HAT_TEXTURE));

        static string Get(string key) => PlayerSaveUtil.GetDataItem(key)?.id ?? "";
    }
}
