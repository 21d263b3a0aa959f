namespace Tamberlyn.Game;

public sealed class ManualBuildingShopMenu : Component
{
    public enum ManualBuildingCategory { Basic, Decorative, Statue, Fantasy, Future, Ships, Industrial, Entertainment, Transport, Arena, Defensive, Mansion }
}
