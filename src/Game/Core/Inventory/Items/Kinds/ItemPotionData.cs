namespace Tamberlyn.Game;

/// <summary>A potion with an instant or timed effect.</summary>
public sealed class ItemPotionData : ItemData
{
    /// <summary>Saves hold the number, so new types go to the end.</summary>
    public enum PotionType { Health, Defence, Power, Speed, Levitation, Respiration }

    public PotionType potionType;

    /// <summary>In seconds.</summary>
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
