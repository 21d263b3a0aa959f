/*
 * Takes the buildings of a survival world through their stages (preview, manual, completed, none)
 * and checks blocks, gold, experience, camera and controls on the way. Most tests enter the world,
 * choose a building in the menu behind key N and confirm the place with Enter. The blocks are then
 * placed by holding the right button or with AutoPlaceBlock, or bought with End and Yes. All steps
 * work on the one TemplatePreviewMesher behind Mesher, whose position and next block mean
 * something only while a building is chosen. Many expectations are therefore read before the step
 * that ends the building.
 */
namespace Tamberlyn.Game.Tests.Core.Buildings;

public class ManualBuildingTests : SurvivalTest
{
    /// <summary>
    /// Looked up again at each use, so that it also holds after a world has been left and entered
    /// again.
    /// </summary>
    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    /// <summary>
    /// Gives null where there is no block data, so a comparison by name can also be made for such
    /// cells.
    /// </summary>
    static string? GetBlockName(Vector3Int cell) => BlockProvider.GetData(cell.X, cell.Y, cell.Z)?.Name;

    [Fact]
    public void A_rotated_building_is_left_saved_resumed_and_finished_with_blocks_from_the_inventory()
    {
        EnterSurvival();
        var building = GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "cottage");
        // Key R turns the building once, which is why the rotation is 1 in the rest of this test.
        Drive("key N\nclick object cottage_action\nwait 0.1\nkey R\nkey Enter\nwait-for building = manual\nwait 0.1");
        var origin = Mesher.GetBuildPos();
        Local.QuickBar.ClearAll();
        Local.Inventory.ClearAll();
        // With nothing in the quick bar and the inventory, holding the button must place no block.
        Drive("aim-marker\nhold right 0.5\nexpect building-placed = 0");

        // Gives exactly the blocks that the building consists of, one at a time, so that what is
        // left over at the end shows what was not paid for.
        foreach (var block in building.blocksComposition)
            for (var i = 0; i < block.blockCount; i++)
                Local.Inventory.Add(SlotProvider.Create(BlockDataBase.Get(block.blockId)!, 1));
        Drive("aim-marker\nwait 0.1\npress right\nwait-for building-placed = 8\nrelease right");
        Assert.Equal(8, SocialManager.GetLocalScore(ScoreCounter.Build));
        LeaveWorld();
        EnterSurvival("name=Survival");
        Drive("expect building = manual\nexpect building-placed = 8\nkey N\nclick object Ok");
        // Position and rotation must come back from the save, or the eight placed blocks would no
        // longer fit the template.
        Assert.Equal((origin, 1), (Mesher.GetBuildPos(), Mesher.Rotation));

        // A block that another player has put in place is not paid for.
        var marked = Mesher.NextBlock!;
        // ToWorld turns the template cell and its state by one turn and moves it to origin, which
        // gives what another player would have to send.
        var (cell, state, id) = marked.Cell.ToWorld(origin, 1);
        NetworkManager.SendUpdateBlockOthers(cell, state, id, dropReplaced: false);
        Drive("wait-for building-placed = 9");
        // Without the delay a block can be placed at each pass of the loop below.
        Mesher.buildBlockDelay = 0;
        // Places whatever block comes next until orbitExpose shows that the building is complete.
        // NextBlock can be null at a pass, and then nothing is placed.
        RunUntil(() =>
        {
            if (Mesher.NextBlock is { } next)
                Mesher.AutoPlaceBlock(next);
            return Mesher.orbitExpose;
        });
        // Read after the last block but before the dialog is confirmed, so that the difference is
        // the reward for the whole building alone.
        var experience = State.exp;
        Drive("click object BuildingCompletedOk\nwait-for building = none\nclick object Ok\nwait 0.3");
        Assert.Equal(experience + building.expOnBuild, State.exp);

        // The expected blocks are computed from the template and not from the mesher, so a wrong
        // turn in the mesher cannot confirm itself.
        var expected = new List<BlockChange>();
        foreach (var block in TemplateCell.GetAll(building.structure!))
            block.AddChanges(expected, origin, 1);
        Assert.All(expected, static change =>
        {
            // The state is compared only for blocks that have a rotation. For the others the block
            // alone counts.
            var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(change.Position.X, change.Position.Y, change.Position.Z);
            Assert.Equal(change.Block, id);
            if (BlockDataBase.Get(id)!.rotation != BlockRotation.None)
                Assert.Equal(change.State, state);
        });
        // The block that the other player placed is the one left over, once and of that kind.
        Assert.Equal([(marked.Block, 1)], Local.Inventory.SlotArray.Where(static slot => slot.count > 0).Select(static slot => (slot.baseData as BlockData, (int)slot.count)));
        Assert.True(Local.inputEnable && Local.camera!.Enabled);
        // An empty id means that nothing is left to resume when the world is entered again.
        Assert.Equal("", TemplatePreviewMesher.Save().buildingId);
    }

    [Fact]
    public void The_price_is_taken_and_the_reward_given_only_when_the_blocks_are_written()
    {
        EnterSurvival();
        var (world, hut) = (WorldEntity.Instance!, GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "starterHut"));
        // A preview opened from the shop and closed with Escape must cost nothing.
        Drive("balance gold 500\nkey L\nwait 0.2\nclick object BuildingsTab\nclick object starterHut_action\nwait-for building = preview\nwait 0.3\nkey Escape\nexpect building = none\nexpect gold = 500");
        Drive("key N\nclick object starterHut_action\nwait 0.1\nkey Enter\nwait-for building = manual");
        // One gold is less than the price, so the building stays in the manual stage.
        Drive("balance gold 1\nkey End\nexpect building = manual");
        Drive("key Escape\nwait 0.3");

        // Kept to be put back, because the area is stretched below to reach from 0 to 1000 and so
        // to cover the building. Inside it the stage and the gold must stay as they are.
        var outside = (world.minAdventureArea, world.maxAdventureArea);
        (world.minAdventureArea, world.maxAdventureArea) = (default, new(1000, 1000, 1000));
        Drive("balance gold 500\nkey End\nexpect building = manual\nexpect gold = 500");
        (world.minAdventureArea, world.maxAdventureArea) = outside;
        // With noBuilding set, neither the right button nor End may change the world or the gold.
        world.modeData.noBuilding = true;
        Drive("aim-marker\npress right\nwait 0.5\nrelease right\nkey End\nexpect building-placed = 0\nexpect gold = 500");
        world.modeData.noBuilding = false;
        // Both are read before the purchase, which raises the experience and ends the building.
        var (experience, cell) = (State.exp, Mesher.GetCell(Mesher._blocks[0]));
        // The price is gone once the building is completed, and Enter then only closes the view of
        // it.
        Drive($"key End\nclick object Yes\nwait-for building = completed\nexpect gold = {500 - hut.currency.amount}\nwait 0.1\nkey Enter\nwait-for building = none");
        Assert.Equal((experience + hut.expOnBuild, hut.blocksComposition[0].blockId), (State.exp, BlockProvider.Get(cell)));
    }

    /// <summary>
    /// Both ways of finishing are tried: true buys the whole building at once, false places it
    /// block by block. Either way the rooms have to be cleared of plants.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_finished_buildings_rooms_hold_no_wild_plants_but_what_the_player_has_put_there(bool isBought)
    {
        EnterSurvival();
        Drive("balance gold 500\nkey N\nclick object cottage_action\nwait 0.1\nkey R\nkey Enter\nwait-for building = manual\nwait 0.1");
        var structure = GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "cottage").structure!;
        // Takes the free cells of the template's lowest layer and turns them by 1, like the
        // building after key R, to get the cells of the rooms in the world.
        var rooms = TemplateCell.GetFree(structure).Where(static cell => cell.Offset.Y == 0).Select(static cell => Mesher.GetBuildPos() + TemplateCell.Rotate(cell.Offset, 1)).ToArray();
        var (grass, own) = (DriveArguments.FindBlock("herbGreen").GetID(), rooms[0]);
        // The grass is written straight into the chunks, so that it does not count as something
        // the player has put there. The mask gives the cell within its chunk of 16: x = 37 becomes
        // 5.
        foreach (var cell in rooms)
            ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!.SetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15, (ushort)grass, updateMinimap: false);
        // The plants of a ready-made world are recorded as its changes.
        WorldEntity.Instance!.Edits.SaveBlockOnly(BlockUtil.GetIndexByWorldPosition(rooms[2]), (ushort)grass, isDuringPlaytime: false);
        // These two cells go through set-block and stand for what the player has put in the rooms,
        // so they must outlast the clearing.
        Drive($"set-block {own.X} {own.Y} {own.Z} glassWhite\nset-block {rooms[1].X} {rooms[1].Y} {rooms[1].Z} sand");

        if (isBought)
            Drive("key End\nclick object Yes");
        else
        {
            // The player has been given no blocks in this branch, so noCreative is switched off
            // before any are placed.
            WorldEntity.Instance!.modeData.noCreative = false;
            Mesher.buildBlockDelay = 0;
            RunUntil(static () =>
            {
                if (Mesher.NextBlock is { } next)
                    Mesher.AutoPlaceBlock(next);
                return Mesher.orbitExpose;
            });
        }
        Drive("wait-for building = completed");

        Assert.Equal(("glassWhite", "sand"), (BlockProvider.GetData(own.X, own.Y, own.Z)?.Name, BlockProvider.GetData(rooms[1].X, rooms[1].Y, rooms[1].Z)?.Name));
        // From the third cell on there is only grass, including the recorded plant in rooms[2],
        // and all of it must be air now.
        Assert.All(rooms[2..], static cell => Assert.True(BlockUtil.IsAir(BlockProvider.Get(cell)), $"{BlockProvider.GetData(cell.X, cell.Y, cell.Z)?.Name} in {cell}"));
    }

    [Fact]
    public void The_marker_leads_to_the_lowest_block_that_the_player_carries()
    {
        EnterSurvival();
        Drive("key N\nclick object cottage_action\nwait 0.1\nkey Enter\nwait-for building = manual\nwait 0.1");
        Local.QuickBar.ClearAll();
        Local.Inventory.ClearAll();
        // Gives the mesher time to choose its next block again for the empty inventory.
        Drive("wait 1");
        // With nothing carried, the marker points at a block that the player lacks. Its kind is
        // remembered to tell the two cases apart.
        var missing = Mesher.NextBlock!.Block;
        // Looks for another kind of block in the lowest layer, so that a change of the marker can
        // come only from what is carried.
        var carried = Mesher._blocks.First(block => block is { IsCustom: false, Cell.Offset.Y: 0 } && block.Block != missing).Block;
        Local.Inventory.Add(SlotProvider.Create(carried, 2));
        Drive("wait 1");
        // The marker must have moved to the carried kind and still be in the lowest layer.
        Assert.Equal((carried, 0), (Mesher.NextBlock!.Block, Mesher.NextBlock.Cell.Offset.Y));

        Drive("aim-marker\nwait 0.1\npress right\nwait-for building-placed = 2\nrelease right\nwait 0.2");
        // Both carried blocks are used up, so the marker falls back to the missing kind.
        Assert.Equal(missing, Mesher.NextBlock!.Block);
    }

    [Fact]
    public void The_camera_leaves_the_blocks_that_hide_the_building()
    {
        EnterSurvival();
        Drive("key N\nclick object starterHut_action\nwait-for building = preview\nwait 0.5");
        var camera = Local.cameras.ThirdPerson.Transform;
        var cell = Vector3Int.CellOf(camera.Position);
        // Buries the camera in a cube of leaves, five blocks along each side, and gives it time to
        // find a free place.
        Drive($"fill {cell.X - 2} {cell.Y - 1} {cell.Z - 2} {cell.X + 2} {cell.Y + 3} {cell.Z + 2} leafGreen\nwait 1.5");

        var path = Mesher.GetStructureLookTarget() - camera.Position;
        // Keeps the camera from passing by moving right up to the building or far away from it.
        Assert.InRange(path.Length(), 4, 15);
        // Goes along the line of sight in a hundred steps. At the greatest length of 15 they are
        // 0.15 blocks apart, much less than a block.
        for (var part = 0f; part < 1; part += 0.01f)
            Assert.NotEqual("leafGreen", GetBlockName(Vector3Int.CellOf(camera.Position + path * part)));
    }

    [Fact]
    public void A_building_is_locked_until_a_finished_one_gives_the_level_for_it()
    {
        EnterSurvival();
        var lowLevel = LocalizationManager.GetLocalizeData().lowLevel;
        // The lock must hold both for the button in the list and for the one in the building's own
        // view.
        Drive($"key N\nclick object farmhouse_action\nwait-for \"{lowLevel}\"\nclick object Ok\nwait 0.3");
        Drive($"click object farmhouse_info\nwait 0.3\nclick object BuildByHand\nwait-for \"{lowLevel}\"\nclick object Ok\nwait 0.3\nkey Escape\nwait 0.1\nexpect building = none");

        // Leaves the player one point short of the next level, so that the reward for a single hut
        // is enough to reach it.
        Local.AddExpirience(LevelDatabase.Instance!.expToLevel[0] - 1);
        Drive("balance gold 500\nexpect no object NewBuildingsMark\nclick object starterHut_action\nwait 0.1\nkey End\nclick object Yes\nwait-for building = completed\nwait 0.1\nkey Enter");
        Drive($"wait-for \"{LocalizationManager.GetLocalizeData().reachLevelNotification.Replace("{0}", "2")}\"\nclick object Ok\nwait-for object NewBuildingsMark\nwait 0.3");
        // Opening the list counts as having seen the new buildings, so the mark must be gone.
        Drive("key N\nclick object farmhouse_action\nwait-for object ConfirmPlacing\nexpect no object NewBuildingsMark");
        // Escape must open the pause menu here, which shows that no preview is left to take the
        // key.
        Drive("return-to-game\nexpect building = none\nkey Escape\nwait-for object PauseMenu/Leave");
    }

    [Fact]
    public void Death_ends_every_stage_of_building_except_a_running_build()
    {
        EnterSurvival();
        // A player who carries a ghost cannot be hurt.
        (string Lines, string BuildingAfter)[] stages =
        [
            ("key L\nwait 0.2\nclick object BuildingsTab\nclick object starterHut_action\nwait-for building = preview", "none"),
            ("key N\nclick object starterHut_info\nwait-for building = preview", "none"),
            ("key N\nclick object starterHut_action\nwait 0.1\nkey Enter\nwait-for building = manual", "manual"),
            ("key End\nwait-for object YesNoDialogView", "manual"),
            ("key End\nclick object Yes\nwait-for building = completed", "none"),
        ];
        // The stages share one world and their order matters: the third leaves a manual building
        // behind, and the last two begin with End on it.
        foreach (var (lines, buildingAfter) in stages)
        {
            // The gold is set anew for each stage, since a purchase in one must not decide the
            // next.
            Drive($"balance gold 500\n{lines}\nconsole \"suicide\"\nwait-for dead = true\nwait 0.1\nrespawn\nwait-for dead = false\nwait 0.3");
            Drive($"expect building = {buildingAfter}\nexpect view = First\nexpect object Quickbar");
            Assert.Equal(buildingAfter == "manual", Local.playerInterface.manualProgressView.SceneObject.ActiveInHierarchy);
            // After the respawn the camera must work and the player must be able to walk,
            // whichever view the death has closed.
            Assert.True(Local.camera!.Enabled && MeasureSpeed() > 1, lines);
        }
    }

    [Fact]
    public void An_attack_ends_the_view_of_a_building_but_hunger_does_not()
    {
        EnterSurvival();
        string[] views =
        [
            "key L\nwait 0.2\nclick object BuildingsTab\nclick object starterHut_action\nwait-for building = preview",
            "key N\nclick object starterHut_info\nwait-for building = preview",
            "key N\nclick object starterHut_action\nwait 0.1\nkey End\nclick object Yes\nwait-for building = completed",
        ];
        // Each view meets the harmless damage first, because the attack ends it.
        foreach (var view in views)
        {
            Drive($"balance gold 500\n{view}");
            var building = Read("building");
            // Damage without an attacker must leave the stage as it was, whether that is preview
            // or completed.
            Player.DamageSelf(1);
            Drive($"wait 0.3\nexpect building = {building}");
            // The same amount of damage, but from a creature, has to close the view and give back
            // the controls.
            Player.TakeDamagePlayerLPC("Wolf", damage: 1, direction: 0, force: 0, damagerSource: PlayerEntity.DamagerSource.Creature);
            Drive("wait 0.3\nexpect building = none\nexpect view = First\nexpect object Quickbar");
            Assert.True(Local.camera!.Enabled && MeasureSpeed() > 1, view);
            // What is opened during an attack stays open.
            Drive("wait 5");
        }
    }

    [Fact]
    public void A_building_bought_in_the_market_is_placed_without_paying_again()
    {
        EnterSurvival();
        var hut = GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "starterHut");
        Drive("balance gold 500\nkey Escape\nclick object Market\nwait 0.3");
        // Opens the hut's page directly, without a search through the market's list.
        SceneObject.FindFirst<MarketMenu>()!.OpenItemMenu(hut);
        // The first ProductAction buys the hut after Yes, and the second one, on the same button,
        // starts placing it.
        Drive("click object ProductAction\nclick object Yes\nwait 0.3\nclick object ProductAction");
        Drive("wait-for building = preview\nwait 0.3");
        var cell = Mesher.GetCell(Mesher._blocks[0]);
        // Enter builds at once, without a manual stage, and the price may be missing only once.
        Drive($"key Enter\nwait-for building = none\nexpect gold = {500 - hut.currency.amount}\nexpect block {cell.X} {cell.Y} {cell.Z} = plankBirch");
        Assert.True(MeasureSpeed() > 1);
    }

    [Fact]
    public void Placed_blocks_still_count_for_a_player_who_comes_back_far_from_the_building()
    {
        EnterSurvival();
        Drive("give plankBirch 64\nkey N\nclick object starterHut_action\nwait 0.1\nkey Enter\nwait-for building = manual\naim-marker\nwait 0.1\npress right\nwait-for building-placed > 2\nrelease right\nwait 0.5");
        // The button may place more than three blocks before it is released, so the real count is
        // read and not assumed.
        var placed = Read("building-placed");
        // The world is saved with the player far off, so the count has to be right although the
        // building is not close by on return.
        Drive("teleport 220 66 220");
        LeaveWorld();
        EnterSurvival();
        Drive($"wait-for building = manual\nexpect building-placed = {placed}");
    }

    [Fact]
    public void Repairing_a_finished_building_earns_only_the_experience_for_the_missing_blocks()
    {
        EnterSurvival();
        var hut = GameDataBase.Instance.buildingsItemDataList.Single(static building => building.id == "starterHut");
        Drive("balance gold 5000\nkey N\nclick object starterHut_action\nwait 0.1\nkey Enter\nwait-for building = manual");
        // Taken while the building is in progress, since both are needed after it has ended.
        var (origin, last) = (Mesher.GetBuildPos(), Mesher.GetCell(Mesher._blocks[^1]));
        Drive("key End\nclick object Yes");
        Finish();
        // Knocks out the last block as another player would, which leaves a finished building with
        // one gap.
        NetworkManager.SendUpdateBlockOthers(last, 0, BlockDataBase.EmptyID, dropReplaced: false);

        var experience = State.exp;
        // Sets the same hut on its old place and resumes it by hand. The preview has to come
        // first, because it fixes the position that StartManualBuilding goes on with.
        Mesher.ShowPreview(hut, origin, placementMode: false);
        Mesher.HidePreviewManual();
        ManualBuildingCardView.Instance!.ResumeBuilding(hut);
        Mesher.StartManualBuilding(hut.GetTitleText(), hut.currency);
        Drive("wait 0.2\nkey End\nclick object Yes");
        Finish();
        // Only one block was missing, so at most a fifth of the full reward may be added.
        Assert.InRange(State.exp - experience, 0, hut.expOnBuild / 5);

        // Confirms the completed building and waits until none is left, so that the experience
        // read afterwards includes the reward.
        static void Finish() => Drive("wait-for object BuildingCompletedOk\nclick object BuildingCompletedOk\nwait-for building = none\nwait 0.3");
    }

    /// <summary>A stranger could build the roof at any moment, and wait there.</summary>
    [Fact]
    public void Nothing_in_the_sky_lifts_a_player_who_builds_or_the_building()
    {
        EnterSurvival();
        var ground = PlayerCell.Y;
        // The roof is 41 by 41 blocks and 12 above the player, so it covers the player and the
        // place of the hut.
        Drive("fill ~-20 ~12 ~-20 ~20 ~12 ~20 stone\nbalance gold 1000\nkey N\nclick object starterHut_action\nwait 0.5");
        AssertOnGround();
        Drive("key Enter\nwait-for building = manual\nwait 0.5");
        AssertOnGround();
        Drive("key End\nclick object Yes\nwait-for building = completed\nkey Enter\nwait-for building = none\nwait 0.5");
        AssertOnGround();

        // Used after each stage. Once the mesher shows no building its position no longer has to
        // be near the ground, so the lower limit drops to 0.
        void AssertOnGround()
        {
            Assert.InRange(PlayerCell.Y, ground - 1, ground + 1);
            Assert.InRange(Mesher.GetBuildPos().Y, Mesher.isSpawned ? ground - 2 : 0, ground + 1);
        }
    }

    [Fact]
    public void Nobody_climbs_into_the_sky_with_a_preview_from_one_roof_to_the_next()
    {
        EnterSurvival();
        var ground = PlayerCell.Y;
        Drive("balance gold 1000\nkey N\nclick object starterHut_action\nwait 0.5");
        // Lays roofs at 7, 14, 21, 28 and 35 above the ground while the preview is open. The
        // heights count from the saved ground, because a lifted player would shift relative ones.
        for (var height = 7; height <= 35; height += 7)
            Drive($"fill ~-20 {ground + height} ~-20 ~20 {ground + height} ~20 stone");
        Drive("wait 1");
        // One step up to the first roof is tolerated, but the second one at 14 is out of range.
        Assert.InRange(PlayerCell.Y, ground, ground + 10);
    }

    /// <summary>The player may be on a bridge far away.</summary>
    [Fact]
    public void What_others_build_does_not_turn_the_view()
    {
        EnterSurvival();
        Drive("key N\nclick object cottage_action\nwait 0.1\nkey Enter\nwait-for building = manual\nwait 1");
        // Looks in a chosen direction first, so that a turn towards the next block would show.
        Drive("look 123 0 0.1\nwait 0.1");
        var view = Player.Transform.Forward;
        var (cell, state, id) = Mesher.NextBlock!.Cell.ToWorld(Mesher.GetBuildPos(), Mesher.Rotation);
        // Places the marked block as another player, which moves the marker on without any action
        // of this player.
        NetworkManager.SendUpdateBlockOthers(cell, state, id, dropReplaced: false);
        Drive("wait-for building-placed = 1\nwait 0.5");
        Assert.True(Vector3.Distance(view, Player.Transform.Forward) < 0.01f, $"Turned from {view} to {Player.Transform.Forward}");
    }
}
