namespace Tamberlyn.Game;

/// <summary>The base of all shop products.</summary>
public abstract class BaseProductData : EngineObject
{
    /// <summary>Unique among all products; stored in the list of owned products.</summary>
    public string id = "";
    public LocalizationString title = new();
    public LocalizationString description = new();
    public Sprite? icon;

    public abstract string GetId();

    public abstract string GetTitleText();

    public abstract string GetDescriptionText();

    public abstract string GetPriceText();

    /// <summary>Calls back with the outcome and the product id.</summary>
    public abstract void Buy(Action<bool, string>? callback);
}
