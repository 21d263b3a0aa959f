namespace Tamberlyn.Game;

/// <summary>A crafting window that can also list the recipes whose ingredients are missing.</summary>
public interface IShowAllRecipesToggle
{
    void ShowAllRecipesToggle(bool value);
}
