namespace Tamberlyn.Game;

/// <summary>A gem that makes things better.</summary>
public sealed class ItemGemData : ItemData
{
    public int enchantLevel;

    public override string GetTranslatedDescription() => $"{LocalizationManager.GetLocalizeData().enchantLevel} +{enchantLevel}";
}
