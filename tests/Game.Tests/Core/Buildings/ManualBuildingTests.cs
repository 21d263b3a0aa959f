namespace Tamberlyn.Game.Tests;

public class ManualBuildingTests : SurvivalTest
{
    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    [Fact]
    public void A_rotated_building_is_left_saved_resumed_and_finished_with_blocks_from_the_inventory()
    {
        EnterSurvival();
        var building = GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "cottage");
        Drive("key N\nclick object cottage_action\nwait 0.1\nkey R\nkey Enter\nwait-for building = manual\nwait 0.1");
        var origin = Mesher.GetBuildPos();
        Player.QuickBar.ClearAll();
        Player.Inventory.ClearAll();
        Drive("aim-marker\nhold right 0.5\nexpect building-placed = 0");

        foreach (var block in building.blocksComposition)
            for (var i = 0; i < block.blockCount; i++)
                Player.Inventory.Add(SlotProvider.Create(BlockDataBase.Get(block.blockId)!, 1));
        Drive("aim-marker\nwait 0.1\npress right\nwait-for building-placed = 8\nrelease right");
        LeaveWorld();
        EnterSurvival("name=Survival");
        Drive("expect building = manual\nexpect building-placed = 8\nkey N\nclick object Ok");
        Assert.Equal((origin, 1), (Mesher.GetBuildPos(), Mesher.Rotation));

        // A block that another player has put in place is not paid for.
        var marked = Mesher.NextBlock!;
        var (cell, state, id) = marked.Cell.ToWorld(origin, 1);
        NetworkManager.SendUpdateBlockOthers(cell, state, id, dropReplaced: false);
        Drive("wait-for building-placed = 9");
        Mesher.buildBlockDelay = 0;
        RunUntil(() =>
        {
            if (Mesher.NextBlock is { } next)
                Mesher.AutoPlaceBlock(next);
            return Mesher.orbitExpose;
        });
        Drive("click object BuildingCompletedOk\nwait-for building = none");

        var expected = new List<BlockChange>();
        foreach (var block in TemplateCell.GetAll(building.structure!))
            block.AddChanges(expected, origin, 1);
        Assert.All(expected, static change =>
        {
            var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(change.Position.X, change.Position.Y, change.Position.Z);
            Assert.Equal(change.Block, id);
            if (BlockDataBase.Get(id)!.rotation != BlockRotation.None)
                Assert.Equal(change.State, state);
        });
        Assert.Equal([(marked.Block, 1)], Player.Inventory.SlotArray.Where(static slot => slot.count > 0).Select(static slot => (slot.baseData as BlockData, (int)slot.count)));
        Assert.True(Player.inputEnable && Player.camera!.Enabled);
        Assert.Equal("", TemplatePreviewMesher.Save().buildingId);
    }

    [Fact]
    public void The_price_is_taken_and_the_reward_given_only_when_the_blocks_are_written()
    {
        EnterSurvival();
        var (world, hut) = (WorldEntity.Instance!, GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "starterHut"));
        Drive("balance gold 500\nkey L\nwait 0.2\nclick object BuildingsTab\nclick object starterHut_action\nwait-for building = preview\nwait 0.3\nkey Escape\nexpect building = none\nexpect gold = 500");
        Drive("key N\nclick object starterHut_action\nwait 0.1\nkey Enter\nwait-for building = manual");
        Drive("balance gold 1\nkey End\nexpect building = manual");
        Drive("key Escape\nwait 0.3");

        var outside = (world.minAdventureArea, world.maxAdventureArea);
        (world.minAdventureArea, world.maxAdventureArea) = (default, new(1000, 1000, 1000));
        Drive("balance gold 500\nkey End\nexpect building = manual\nexpect gold = 500");
        (world.minAdventureArea, world.maxAdventureArea) = outside;
        var (experience, cell) = (State.exp, Mesher.GetCell(Mesher._blocks[0]));
        Drive($"key End\nwait-for building = completed\nexpect gold = {500 - hut.currency.amount}\nwait 0.1\nkey Enter\nwait-for building = none");
        Assert.Equal((experience + hut.expOnBuild, hut.blocksComposition[0].blockId), (State.exp, BlockProvider.Get(cell)));
    }
}
