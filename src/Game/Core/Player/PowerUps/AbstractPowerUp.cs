namespace Tamberlyn.Game;

/// <summary>A temporary boost for the local player.</summary>
public abstract class AbstractPowerUp : EngineObject
{
    /// <summary>Two records with the same id are the same power-up.</summary>
    public string id = "";

    /// <summary>In seconds; 0 for an instant effect.</summary>
    public float duration;
    public LocalizationString title = new();
    public LocalizationString description = new();
    public float Value;
    public Sprite? ShopIcon;
    public Sprite? EffectIcon;

    public abstract void Activate();
    public abstract void Deactivate();
}
