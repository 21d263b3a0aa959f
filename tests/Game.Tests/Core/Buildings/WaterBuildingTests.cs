/*
 * Checks how buildings are placed on water and whether ships stay dry once built. EnterLake turns
 * the land around the player into a lake and returns its surface, from which both tests work out
 * the expected heights. The building is then opened through ManualBuildingCardView or
 * templatePlacingView, and Mesher tells where it stands.
 */
namespace Tamberlyn.Game.Tests.Core.Buildings;

public class WaterBuildingTests : SurvivalTest
{
    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    static List<BuildingProductData> Buildings => GameDataBase.Instance.buildingsItemDataList;

    /// <summary>Fills the land around the player with water, five blocks deep and overgrown at its bottom. Returns the height of its surface.</summary>
    int EnterLake()
    {
        EnterSurvival();
        var (x, y, z) = (PlayerCell.X, PlayerCell.Y, PlayerCell.Z);
        // The order matters: the seaweed replaces the lowest two of the five layers of water.
        Drive($"""
            fill {x - 30} {y - 5} {z - 30} {x + 30} {y - 1} {z + 30} water {CellState.WithLevel(CellState.LiquidSource, BlockDataBase.Instance.water.liquidSpread)}
            fill {x - 30} {y - 5} {z - 30} {x + 30} {y - 4} {z + 30} seaweedGreen
            balance gold 5000
            balance diamonds 100
            wait 0.5
            """);
        WorldEntity.Instance!.modeData.noCreative = false;
        // The top layer of water is at y - 1, so the surface is the first cell above it.
        return y;
    }

    [Fact]
    public void Over_water_ships_float_and_other_buildings_stand_on_the_surface()
    {
        var surface = EnterLake();
        foreach (var building in Buildings)
        {
            // The lowest layer lies as deep as the draught. With a draught of 2 it is two cells
            // below the surface, and with 0 it rests on the water.
            var expected = surface - building.structure!.draught;
            ManualBuildingCardView.Instance!.Build(building);
            Assert.Equal((building.id, expected), (building.id, Mesher.GetBuildPos().Y));
            ManualBuildingCardView.Instance.OnCancelButton();
            Local.playerInterface.templatePlacingView.ShowPreview(building, PlayerCell);
            Assert.Equal((building.id, expected), (building.id, Mesher.GetBuildPos().Y));
            Local.playerInterface.templatePlacingView.HidePreview();
        }
        // Without this a ship with no draught would pass the loop above as if it were a house.
        Assert.All(Buildings, static building => Assert.True(building.buildingCategory != ManualBuildingShopMenu.ManualBuildingCategory.Ships || building.structure!.draught > 0));
    }

    [Theory]
    [InlineData("fishingBoat"), InlineData("longship"), InlineData("galleon")]
    public void From_a_jetty_a_ship_is_built_afloat_beside_it_and_stays_dry_inside(string id)
    {
        var surface = EnterLake();
        var (x, z) = (PlayerCell.X, PlayerCell.Z);
        Drive($"fill {x - 1} {surface} {z - 20} {x + 1} {surface} {z + 20} plankOak\nteleport {x} {surface + 1} {z}");
        var building = Buildings.Single(building => building.id == id);
        ManualBuildingCardView.Instance!.Build(building);
        // Rooms and blocks are taken from the mesher before the purchase, while it still holds the
        // ship.
        var rooms = TemplateCell.GetFree(building.structure!).Select(cell => Mesher.GetBuildPos() + cell.Offset).ToList();
        var cells = Mesher._blocks.Select(block => (Cell: Mesher.GetCell(block), block.blockId)).ToList();
        Drive("wait 0.2\nkey End\nclick object Yes\nwait-for building = completed\nkey Enter\nwait-for building = none");

        // Gives the water time to flow in before the rooms are checked.
        Drive("wait 2");
        Assert.Equal(surface - building.structure!.draught, cells.Min(static block => block.Cell.Y));
        Assert.All(rooms, static cell => Assert.True(BlockUtil.IsAir(BlockProvider.Get(cell))));
        Assert.All(cells, static block => Assert.Equal(block.blockId, BlockProvider.Get(block.Cell)));
        // The ship must not have replaced any block along the middle of the jetty, which is 41
        // blocks long.
        Assert.All(Enumerable.Range(z - 20, 41), z => Assert.Equal("plankOak", BlockProvider.GetData(x, surface, z)!.Name));
    }
}
