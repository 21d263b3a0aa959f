namespace Tamberlyn.Game.Tests.Core.Buildings;

public class BuildingSiteTests : SurvivalTest
{
    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    /// <summary>A hillside that rises by one block every two blocks.</summary>
    static void BuildSlope(Vector3Int center, int direction)
    {
        for (var x = center.X - 20; x <= center.X + 20; x++)
            for (var z = center.Z - 20; z <= center.Z + 20; z++)
                for (var y = center.Y - 12; y < center.Y + 12; y++)
                {
                    var isGround = y < center.Y + (int)MathF.Floor((z - center.Z) * direction / 2f);
                    SetNatural(new(x, y, z), isGround ? BlockDataBase.Instance.dirtGrassGreen.id : BlockDataBase.AirID);
                }
    }

    static void SetNatural(Vector3Int cell, int block)
    {
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!.SetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15, (ushort)block, updateMinimap: false);
        LightGeneration.TryUpdateHeight(cell.X, cell.Y, cell.Z, (ushort)block);
    }

    static bool IsFree(Vector3Int cell) => BlockPlacement.IsReplaceable(BlockProvider.Get(cell));

    /// <param name="door">The doorway's distance from the pivot, towards the front.</param>
    [Theory]
    [InlineData("starterHut", 2, true, 1), InlineData("starterHut", 2, false, -1)]
    [InlineData("farmhouse", 4, true, -1), InlineData("farmhouse", 4, true, 1)]
    public void A_building_on_a_slope_stands_on_a_foundation_and_can_be_left_and_entered(string id, int door, bool isBought, int direction)
    {
        EnterSurvival();
        BuildSlope(PlayerCell, direction);
        WorldEntity.Instance!.modeData.noCreative = false;
        Drive($"balance gold 900\nkey N\nclick object {id}_action\nwait-for building = preview\nwait 0.2");
        var (origin, structure) = (Mesher.GetBuildPos(), GameDataBase.Instance.buildingsItemDataList.Single(building => building.id == id).structure!);
        Drive(isBought ? "key End\nclick object Yes\nwait-for building = completed" : "key Enter\nwait-for building = manual");

        for (var x = 0; x < structure.sizeX; x++)
            for (var z = 0; z < structure.sizeZ; z++)
                if (structure.data[structure.IndexOf(x, structure.pivotY, z)] != BlockDataBase.EmptyID)
                    Assert.False(IsFree(origin + new Vector3Int(x - structure.pivotX, -1, z - structure.pivotZ)), $"{x} {z}");

        var cell = origin - Vector3Int.Forward * (door + 1);
        for (var step = 0; step < 12; step++, cell -= Vector3Int.Forward)
        {
            int[] heights = [cell.Y, cell.Y - 1, cell.Y + 1];
            var height = heights.FirstOrDefault(y => CanStand(cell with { Y = y }), -1);
            Assert.True(height > 0, $"Step {step} from {cell}");
            cell = cell with { Y = height };
        }
    }

    [Fact]
    public void A_foundation_spares_what_players_have_built_and_gives_no_blocks()
    {
        EnterSurvival();
        BuildSlope(PlayerCell, direction: 1);
        Drive("balance gold 500\nkey N\nclick object starterHut_action\nwait-for building = preview\nwait 0.2");
        var origin = Mesher.GetBuildPos();
        var (own, filled) = (origin + new Vector3Int(1, -1, -2), origin + new Vector3Int(0, -1, -2));
        Assert.True(IsFree(own) && IsFree(filled));
        Drive($"set-block {own.X} {own.Y} {own.Z} chest\nkey Enter\nwait-for building = manual\nwait 0.2");
        Assert.Equal("chest", BlockProvider.GetData(own.X, own.Y, own.Z)!.Name);
        Assert.False(IsFree(filled));

        LeaveWorld();
        EnterSurvival("name=Survival");
        Drive("wait 0.5");
        // Tilling doesn't turn free ground into the player's.
        NetworkManager.SendUpdateBlockOthers(filled, TimedEvent.GetSoilState(filled), (ushort)BlockDataBase.Instance.dirtCult.id, dropReplaced: false);
        var drops = Read("drops");
        NetworkManager.SendUpdateBlockOthers(filled, 0, BlockDataBase.EmptyID, dropReplaced: true);
        Drive($"wait 0.5\nexpect drops = {drops}");
        // The same block from a player's hand does drop.
        Drive($"set-block {filled.X} {filled.Y} {filled.Z} dirt");
        NetworkManager.SendUpdateBlockOthers(filled, 0, BlockDataBase.EmptyID, dropReplaced: true);
        Drive($"wait-for drops > {drops}");
    }

    static bool CanStand(Vector3Int cell) => IsFree(cell) && IsFree(cell + Vector3Int.Up) && !IsFree(cell + Vector3Int.Down);
}
