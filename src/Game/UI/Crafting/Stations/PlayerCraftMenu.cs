namespace Tamberlyn.Game;

/// <summary>What the player makes by hand, anywhere.</summary>
public sealed class PlayerCraftMenu : CraftMenuBase
{
    protected override TextSource Title => static texts => texts.craft;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.Other;
}
