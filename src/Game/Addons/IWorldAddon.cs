namespace Tamberlyn.Game;

public interface IWorldAddon
{
    string GetId();

    /// <summary>Applies the add-on to the world that has just become ready.</summary>
    IWorldAddon InitializeAddon(AddonProductData data);
}
