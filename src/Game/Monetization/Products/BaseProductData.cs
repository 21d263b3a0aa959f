namespace Tamberlyn.Game;

/// <summary>Something that is offered: an id, a text and a picture.</summary>
public abstract class BaseProductData : EngineObject
{
    /// <summary>Unique among all products; what the list of owned products holds.</summary>
    public string id = "";
    public LocalizationString title = new();
    public LocalizationString description = new();
    public Sprite? icon;
}
