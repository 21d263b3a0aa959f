/*
 * Shows the enchant label and level, such as +2, instead of localizeDescription.
 */
namespace Tamberlyn.Game;

/// <summary>A gem used for enchanting.</summary>
public sealed class ItemGemData : ItemData
{
    public int enchantLevel;

    public override string GetTranslatedDescription() => $"{LocalizationManager.GetLocalizeData().enchantLevel} +{enchantLevel}";
}
