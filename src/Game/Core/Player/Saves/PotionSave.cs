namespace Tamberlyn.Game;

/// <summary>A running potion effect in a <see cref="PlayerSave"/>. Times are in seconds.</summary>
[Serializable]
public sealed class PotionSave
{
    public ItemPotionData.PotionType potionType;
    public float remainingTime;
    public float maximumTime;
    public float effect;
}
