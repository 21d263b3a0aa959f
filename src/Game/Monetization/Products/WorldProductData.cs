namespace Tamberlyn.Game;

/// <summary>A prebuilt world template.</summary>
public sealed class WorldProductData : BaseGameProductData
{
    /// <summary>Download URL of a pack that doesn't ship with the game.</summary>
    public string downloadUrl = "";
    public string packName = "";

    /// <summary>The template, if it ships with the game.</summary>
    public WorldSaveSO? worldSaveSO;
    public WorldInfoSave worldInfo = new();

    /// <summary>The name by which a world refers to this template.</summary>
    public string GetSnapshotName() => packName.Length > 0 ? packName : id;
}
