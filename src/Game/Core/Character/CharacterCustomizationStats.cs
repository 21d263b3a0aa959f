namespace Tamberlyn.Game;

/// <summary>The appearance of a villager that a player has edited, or whose look was drawn at random. Field names and order are part of the file format.</summary>
[Serializable]
public sealed class CharacterCustomizationStats
{
    public int skinId;
    public int eyesId;
    public int hairColorId;
    public int hairId;
    public int shirtId;
    public int pantsId;
    public int glovesId;
    public int shoesId;
    public int cloakId;

    /// <summary>Null shows the title of its kind.</summary>
    public string? nickname;

    /// <summary>A block or item id; 0 for none.</summary>
    public int itemInHandId;
    public string? poseName;
    public bool isAnimPaused;

    /// <summary>The normalized time at which the pose is paused.</summary>
    public float animationTiming;
    public bool isStill;

    /// <summary>In the order of <see cref="CharacterSMR.LookPart"/>.</summary>
    public int[] GetSkinIndexes() => [skinId, eyesId, hairColorId, hairId, shirtId, pantsId, glovesId, shoesId, cloakId];

    public void SetSkinIndexes(int[] ids) =>
        (skinId, eyesId, hairColorId, hairId, shirtId, pantsId, glovesId, shoesId, cloakId) = (ids[0], ids[1], ids[2], ids[3], ids[4], ids[5], ids[6], ids[7], ids[8]);

    public CharacterCustomizationStats Clone() => (CharacterCustomizationStats)MemberwiseClone();
}
