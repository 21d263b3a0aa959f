namespace Tamberlyn.Game.Tests.Core.Inventories;

public sealed class ProgressionTests : RealGameTest
{
    [Fact]
    public void A_survival_player_can_obtain_all_gear_food_and_stations()
    {
        StartInLobby();
        AddonManager.TurnAddon(AddonManager.WEAPONS_KEY);
        EnterWorld();
        var obtainable = new Obtainable();
        obtainable.AddNature();
        obtainable.AddCraftable();

        var items = DefinitionLibrary.Instance.Items.Where(static item => item is ItemToolsData or ItemWeaponData or ItemArmorsData or ItemFoodData or ItemPotionData or ItemGemData);
        var missing = items.Concat<BaseData>(Obtainable.Stations.Select(static station => station.Block).OfType<BlockData>())
            .Where(data => !data.IsHideInInventory() && !obtainable.Contains(data)).Select(static data => data.Name);
        Assert.False(missing.Any(), $"Not obtainable: {string.Join(", ", missing)}");
    }
}
