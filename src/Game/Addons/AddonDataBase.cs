namespace Tamberlyn.Game;

/// <summary>The registry of add-ons (content packs).</summary>
public sealed class AddonDataBase : EngineObject
{
    static AddonDataBase? instance;

    public AddonProductData[] addons = [];

    /// <summary>Add-ons by id, in list order; null until <see cref="Init"/>.</summary>
    public Dictionary<string, AddonProductData>? Database { get; private set; }

    public static AddonDataBase Instance =>
        instance.Exists() ? instance : instance = Assets.Load<AddonDataBase>("DataBase/AddonDataBase")
            ?? throw new InvalidOperationException("The content packs DataBase/AddonDataBase are missing");

    public void Init() => Database = addons.ToDictionary(addon => addon.id);
}
