namespace Tamberlyn.Game;

/// <summary>A temporary boost for the local player. Defined under "powerUps" in assets/DataBase/GameDataBase.yaml.</summary>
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

    /// <summary>Shown while the power-up runs; the shop icon if omitted.</summary>
    public Sprite? EffectIcon;

    public bool HasDuration => duration != 0;

    public float ValueMultiplier => Value + 1;

    public string GetTitle() => title.Get();

    public string GetDescription() => description.Get();

    public abstract void Activate(LocalPlayer player);

    public abstract void Deactivate(LocalPlayer player);

    /// <summary>Reads an entry whose "class" names the kind.</summary>
    internal static AbstractPowerUp Read(DataNode node)
    {
        var name = node["class"]?.Text;
        if (Type.GetType($"{typeof(AbstractPowerUp).Namespace}.{name}") is not { IsAbstract: false } type || !type.IsSubclassOf(typeof(AbstractPowerUp)))
            throw node.Error($"'{name}' is not a kind of power-up");
        var powerUp = (AbstractPowerUp)Activator.CreateInstance(type)!;
        DataReader.Fill(powerUp, node, "class");
        powerUp.EffectIcon ??= powerUp.ShopIcon;
        return powerUp is { id.Length: > 0, duration: >= 0, Value: > -1, ShopIcon: not null }
            ? powerUp : throw node.Error("a power-up needs an id, a ShopIcon, a duration of at least 0 and a Value above -1");
    }
}
