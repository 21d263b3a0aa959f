namespace Tamberlyn.Game;

/// <summary>The appearance of a villager that a player has edited. Field names and order are part of the file format.</summary>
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
    public string? nickname;

    /// <summary>A block or item id; 0 for none.</summary>
    public int itemInHandId;
    public string? poseName;
    public bool isAnimPaused;

    /// <summary>The normalized time at which the pose is paused.</summary>
    public float animationTiming;
    public bool isStill;

    public CharacterCustomizationStats Clone() => (CharacterCustomizationStats)MemberwiseClone();
}
