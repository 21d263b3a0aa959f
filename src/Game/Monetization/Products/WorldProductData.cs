namespace Tamberlyn.Game;

/// <summary>A world that others have built, to start from.</summary>
public sealed class WorldProductData : BaseGameProductData
{
    /// <summary>Where a pack that doesn't come with the game is fetched, and its name.</summary>
    public string downloadUrl = "";
    public string packName = "";
}
