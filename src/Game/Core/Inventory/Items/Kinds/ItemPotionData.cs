namespace Tamberlyn.Game;

/// <summary>A drink with an effect, at once or for some time.</summary>
public sealed class ItemPotionData : ItemData
{
    public enum PotionType { Health, Defence, Power, Speed, Levitation, Respiration }

    public PotionType potionType;

    /// <summary>Seconds.</summary>
    public float effectTime;
    public float effectValue;

    public override string GetTranslatedDescription()
    {
        var texts = LocalizationManager.GetLocalizeData();
        return effectTime > 0 ? $"{localizeDescription.Get()} {effectTime} {texts.secondsShort}."
            : effectValue > 0 ? $"{localizeDescription.Get()} {effectValue} {texts.units}."
            : "";
    }
}
