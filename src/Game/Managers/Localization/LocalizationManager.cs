namespace Tamberlyn.Game;

/// <summary>The interface texts of one language.</summary>
public sealed partial class LocalizationData : EngineObject
{
    public string secondsShort = "s";
    public string units = "units";
    public string enchantLevel = "Enchantment level";
}

/// <summary>Chooses the language and gives its texts.</summary>
public static partial class LocalizationManager
{
    static readonly LocalizationData texts = new();

    public static LocalizationData GetLocalizeData() => texts;
}
