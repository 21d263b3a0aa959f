namespace Tamberlyn.Game;

/// <summary>The base of all shop products.</summary>
public abstract class BaseProductData : EngineObject
{
    /// <summary>Unique among all products; stored in the list of owned products.</summary>
    public string id = "";
    public LocalizationString title = new();
    public LocalizationString description = new();
    public Sprite? icon;
}
