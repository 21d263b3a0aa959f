namespace Tamberlyn.Game.Tests.Network;

public class SharedItemTests : GuestTest
{
    [Fact]
    public void Two_players_at_one_drop_and_at_one_chest_end_with_as_many_items_as_before()
    {
        // Lets the guest act on a state that the host has already left.
        PausesWhileWaiting = true;
        var host = Host($"{FlatWorld} mode=Survival");
        Join();
        Drive($"wait-for loaded = true\nteleport {host.Read("cell")}\nwait-for grounded = true");
        var (home, spot) = (PlayerCell, PlayerCell + new Vector3Int(0, 0, 4));

        // Both reach for one drop, and the host is first.
        DropEntity.Spawn(CreateSlot("stone", 9), spot, -1, isRandom: false);
        Drive("wait-for drops = 1");
        host.Drive($"teleport {spot.X} {spot.Y} {spot.Z}\nwait-for item-count stone = 9\nteleport {home.X} {home.Y} {home.Z}");
        Assert.True(DropEntity.All[0].TriggerAction(Player));
        Drive("wait-for drops = 0");

        // The guest asks twice for the next one, and gets it once.
        DropEntity.Spawn(CreateSlot("stone", 5), spot, -1, isRandom: false);
        Drive("wait-for drops = 1");
        NetworkManager.RPC_RequestPickUp(Runner, DropEntity.All[0].Object);
        NetworkManager.RPC_RequestPickUp(Runner, DropEntity.All[0].Object);
        Drive("wait-for drops = 0\nwait-for item-count stone > 0");

        // Only one player has a chest open, and the master stores each move at once.
        host.Drive("set-block ~6 ~ ~ chest\nopen-chest ~6 ~ ~\nclick object BarSlot1\nclick object ChestSlot1");
        Drive($"wait-for block ~6 ~ ~ = chest\nopen-chest ~6 ~ ~\nwait-for \"{host.Read("nickname")} has this chest open.\"");
        host.Drive("key Escape\nexpect chest-open = false");
        Drive("open-chest ~6 ~ ~\nwait-for chest-open = true\nexpect item-count stone = 5");
        host.Drive($"open-chest ~6 ~ ~\nwait-for \"{Player.Nickname} has this chest open.\"\nexpect chest-open = false");
        NetworkManager.RPC_RecieveChestChange(Runner, ChestInteractEntity.Current!.position, [1, 2, 3]);
        Drive("click object BarSlot1\nclick object ChestSlot1\nwait-for chest ~6 ~ ~ = \"stone 14\"");

        // The host breaks the chest while the guest takes the stones out and puts its bread in.
        host.Drive("set-block ~6 ~ ~ air");
        var window = Local.playerInterface.chestMenu;
        var bread = Local.Inventory.Find(CreateSlot("bread", 1).baseData)!;
        window.inventory.GetSlotEntryById([bread.baseData!.GetID()])!.button.Click();
        window.chest.InventoryEntryArray[0].button.Click();
        Drive("wait-for chest-open = false\nexpect no object ChestMenu\nwait-for drops > 0\nexpect item-count stone = 14\nexpect item-count bread = 0");
        Assert.Equal(DropStack.From(bread), Assert.Single(DropEntity.All).Stack);
        host.Drive("expect item-count stone = 0\nexpect drops = 1\nexpect chest ~6 ~ ~ = none");

        // The host's record of the guest follows within two seconds, so a crash of the guest would change neither count.
        Drive("wait 2.1");
        host.Drive("wait-for guest-item-count stone = 14\nwait-for guest-item-count bread = 0");

        // What is thrown leaves the record at once, also right after another change, or whoever loses the connection would have it twice.
        Drive("give dirt 1");
        RunFrames();
        var stone = CreateSlot("stone", 1).baseData!;
        var container = new[] { Local.QuickBar, Local.Inventory }.First(container => container.Find(stone) is not null);
        SlotInteractions.Throw(container, Array.IndexOf(container.SlotArray, container.Find(stone)));
        RunFrames(5);
        PausesWhileWaiting = true;
        host.Drive("wait-for guest-item-count stone < 14");
        Drive("give glassBlue\nkey G");
        host.Drive("wait-for guest-item-count glassBlue = 0");

        // What is picked up soon enters the record. Until then, a crash would leave it on the ground.
        var planks = CreateSlot("plankOak", 3);
        DropEntity.Spawn(planks, spot, -1, isRandom: false);
        RunUntil(() => DropEntity.All.Any(drop => drop.drop?.baseData == planks.baseData && drop.TriggerAction(Player)));
        Drive("wait-for item-count plankOak = 3\nwait 2.1");
        host.Drive("wait-for guest-item-count plankOak = 3");

        // The guest can't know what the host has sown, and gets its seed back.
        host.Drive("give wheatSeed\naim ~2 ~-1 ~ top\nclick right\nwait-for block ~2 ~-1 ~ = dirtCult");
        Drive("wait-for block ~2 ~-1 ~ = dirtCult\ngive wheatSeed 2\naim ~2 ~-1 ~ top\nclick right\nwait-for \"Something is already growing here.\"\nexpect item-count wheatSeed = 2");

        // It does know when its own seed will have grown.
        Drive("aim ~2 ~-1 ~1 top\nclick right\nwait-for block ~2 ~ ~1 = sprout\nclick right\nwait-for \"Something is already growing here. It will be fully grown\"");
    }

    /// <summary>The guest loses the connection, or hangs while the host closes the world.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void What_is_on_its_way_to_a_guest_is_neither_lost_nor_blocks_the_next(bool closesWorld)
    {
        PausesWhileWaiting = true;
        var host = Host($"{FlatWorld} mode=Survival");
        Join();
        host.Drive("set-block ~2 ~ ~ chest\nset-block ~2 ~ ~2 chest");
        Drive($"wait-for loaded = true\nteleport {host.Read("cell")}\nwait-for grounded = true\nwait-for block ~2 ~ ~2 = chest");

        // A click on a second chest before the first has opened.
        ChestInteractEntity.TryOpen(PlayerCell + new Vector3Int(2, 0, 0));
        ChestInteractEntity.TryOpen(PlayerCell + new Vector3Int(2, 0, 2));
        Drive("wait-for chest-open = true\nkey Escape\nopen-chest ~2 ~ ~\nwait-for chest-open = true\nkey Escape");

        // The guest receives one stack, but not the other.
        Take(5);
        Drive("wait-for item-count stone = 5\nwait 2.5");
        host.Drive("wait-for guest-item-count stone = 5");
        Take(7);
        RunFrames(1);
        host.Drive("wait-for drops = 0\nexpect guest-item-count stone = 5");
        if (closesWorld)
        {
            Assert.Equal(0, host.Terminate());
            host.Restart();
            host.Drive("wait-for world = ready");
        }
        else
        {
            _ = Runner.Shutdown();
            host.Drive("wait-for players = 1");
        }
        host.Drive("wait-for drops = 1\nteleport ~ ~ ~5\nwait-for item-count stone = 7");

        void Take(int count)
        {
            DropEntity.Spawn(CreateSlot("stone", count), PlayerCell + new Vector3Int(0, 0, 5), -1, isRandom: false);
            RunUntil(() => DropEntity.All.Any(drop => drop.TriggerAction(Player)));
        }
    }

    [Fact]
    public void What_a_friend_does_while_the_host_closes_the_world_stays_done()
    {
        const string World = $"{FlatWorld} mode=Survival";
        HostHere(World);
        var guest = JoinProcess();
        guest.Drive($"wait-for loaded = true\nteleport {Read("cell")}\nwait-for grounded = true\ngive cow 1\naim ~2 ~-1 ~ top");
        PausesWhileWaiting = true;
        GameManager.QuitToMainMenu().Forget();
        guest.Drive("click right\nwait-for item-count cow = 0\ngive plankOak 1\naim ~2 ~-1 ~2 top\nclick right\nwait-for item-count plankOak = 0");
        WaitForLobby();
        HostHere(World);
        Drive("wait-for block ~2 ~ ~2 = plankOak\nwait-for creatures = 1");
    }

    [Fact]
    public void A_stack_that_a_guest_moves_is_always_either_in_the_chest_or_in_the_guests_record()
    {
        const int Count = 60;
        HostHere($"{FlatWorld} mode=Survival");
        var guest = JoinProcess();
        guest.Drive("wait-for loaded = true");
        var chest = guest.Read("cell");
        guest.Drive($"teleport ~1 ~ ~\nset-block {chest} chest\ngive glassBlue {Count}\nopen-chest {chest}\nwait-for chest-open = true");
        Drive($"wait-for guest-item-count glassBlue = {Count}");

        // Whatever the host holds in a frame is what a crash of either player would leave.
        var totals = new HashSet<int>();
        guest.WhileWaiting = () =>
        {
            RunFrames(1);
            totals.Add(CountSaved("glassBlue"));
        };
        for (var i = 0; i < 10; i++)
            guest.Drive("click object BarSlot1\nclick object ChestSlot1\nexpect item-count glassBlue = 0\nclick object ChestSlot1\nclick object BarSlot1\nkey Escape\nexpect chest-open = false\n"
                + $"open-chest {chest}\nwait-for chest-open = true\nexpect item-count glassBlue = {Count}");
        Assert.Equal([Count], totals);

        static int CountSaved(string item)
        {
            var world = WorldEntity.Instance!;
            return world.playerSaveDictionary.Values.Where(static save => save.id != SessionManager.UserId).SelectMany(static save => save.quickbar!.Concat(save.inventory!))
                .Concat(world.chestSaveDictionary.Values.SelectMany(static chest => chest.inventory ?? []))
                .Sum(saved => saved.ToSlot() is { } slot && slot.baseData!.Name == item ? slot.count : 0);
        }
    }

    [Fact]
    public void Whoever_uses_an_item_a_moment_after_another_player_gets_it_back()
    {
        PausesWhileWaiting = true;
        var host = Host($"{FlatWorld} mode=Survival");
        Join();
        Drive($"wait-for loaded = true\nteleport {host.Read("cell")}\nwait-for grounded = true");
        var home = PlayerCell;

        // The host is first in each case, and the guest doesn't know it yet.
        Compete("plankOak", "set-block ~2 ~ ~ plankOak", new(2, 0, 0), "plankOak", "plankOak");
        Compete("bedRed", "set-block ~2 ~ ~1 stone", new(2, 0, 2), "bedRed", "air");
        Compete("stone_half", "set-block ~2 ~ ~4 stone", new(2, 0, 4), "stone_half", "stone");
        Compete("bucketLava", "set-block ~-2 ~ ~-2 plankOak", new(-2, 0, -2), "bucketLava", "plankOak");
        Compete("wheatSeed", "give wheatSeed\naim ~2 ~-1 ~-1 top\nclick right\nwait-for block ~2 ~-1 ~-1 = dirtCult", new(2, 0, -1), "wheatSeed", "sprout");

        // The horse belongs to the host on both peers.
        host.Drive("spawn horse ~-3 ~ ~");
        Drive("give carrot 1\nwait-for creature-distance horse < 8");
        var horse = CreatureSystem.AllActiveCreatures.Single(static creature => creature.CreatureData.Name == "horse");
        // The server has to know of it before the guest's carrot.
        var owner = host.Read("nickname");
        host.Drive($"tame horse\nwait-for creature-owner horse = \"{owner}\"");
        // The horse may have walked out of reach.
        var collider = SceneObject.FindAll<CreatureEntity>().Single(entity => entity.creature == horse).SceneObject.GetInChildren<Collider>()!;
        Local.Actions.ItemInHandsAction(new HitInfo { isHitEntity = true, hit = new(collider, default, default, 0) }, (ItemData)Local.HandData!);
        Drive($"expect item-count carrot = 0\nwait-for item-count carrot = 1\nexpect creature-owner horse = \"{owner}\"");
        host.Drive($"expect creature-owner horse = \"{owner}\"");

        void Compete(string item, string hostAction, Vector3Int offset, string expectedItem, string expectedBlock)
        {
            Drive($"wait 1\ngive {item} 1");
            var cell = home + offset;
            var hit = new HitInfo { isHitBlockBuilding = true, isHitBlock = true, blockBuildPos = cell, blockSideBuild = Face.BlockSide.Top }.WithBlock(cell + Vector3Int.Down);
            host.Drive(hostAction);
            if (Local.HandData is BlockData)
                Local.Actions.BuildBlock(hit, null, destroyItemInHands: true);
            else
                Local.Actions.ItemInHandsAction(hit, (ItemData)Local.HandData!);
            Drive($"expect item-count {item} = 0\nwait-for item-count {expectedItem} = 1\nwait-for block {cell.X} {cell.Y} {cell.Z} = {expectedBlock}");
        }
    }

    [Fact]
    public void A_guest_who_dies_twice_and_returns_later_carries_everything_where_it_was()
    {
        var host = Host($"{FlatWorld} mode=Survival");
        host.Drive("teleport 128 66 128");
        Join();
        Drive("wait-for loaded = true\nteleport 180 66 180\nwait-for grounded = true");
        // Every slot is in use, and no two stacks are equal.
        string[] armor = ["helmetIron", "shouldersIron", "cuirassIron", "glovesIron", "leggingsIron", "bootsIron"];
        for (var i = 0; i < armor.Length; i++)
            Local.Equipment.Update(CreateSlot(armor[i], 1), i);
        for (var i = 0; i < QuickBar.SlotCount; i++)
            Local.QuickBar.Update(CreateSlot("dirt", i + 1), i);
        for (var i = 0; i < Inventory.DefaultSlotCount; i++)
            Local.Inventory.Update(CreateSlot("stone", i + 1), i);
        var before = Describe();
        Die(before.Length);
        Drive("teleport 60 66 60\nwait-for grounded = true\ngive stick 2");
        Die(before.Length + 1);

        LeaveWorld();
        Join();
        Drive($"wait-for loaded = true\nwait-for drops = {before.Length + 1}\nteleport 180 66 180\nwait-for drops = 1");
        RunUntil(() => Describe().Length == before.Length);
        Assert.Equal(before, Describe());

        void Die(int drops)
        {
            // The host lets the things fall where it sees the guest.
            host.Drive($"wait-for position-of {Player.Nickname} = {PlayerCell.X} {PlayerCell.Y} {PlayerCell.Z} within 2");
            Player.DamageSelf(1000);
            Drive($"wait-for drops = {drops}\nrespawn\nwait-for dead = false");
        }

        string[] Describe() => [.. ((Inventory[])[Local.QuickBar, Local.Equipment, Local.Inventory]).SelectMany(static container => container.Stacks).Select(static slot => $"{slot.baseData!.Name} {slot.count}")];
    }

    [Fact]
    public void Two_who_have_died_side_by_side_pick_up_only_their_own_things()
    {
        const string Place = "teleport 180 66 180\nwait-for x > 179";
        var host = Host($"{FlatWorld} mode=Survival");
        Join();
        Drive($"wait-for loaded = true\n{Place}\ngive torch 7");
        host.Drive($"{Place}\ngive torch 7\nwait-for position-of {Player.Nickname} = 180 66 180 within 2\nconsole \"kill_all\"\nwait-for dead = true");
        Drive("wait-for dead = true\nrespawn\nwait-for dead = false");
        host.Drive("respawn\nwait-for dead = false");
        var count = int.Parse(host.Read("drops"));
        Drive($"wait-for drops = {count}");

        Drive($"{Place}\nwait-for drops = {count / 2}\nwait-for held = torch 7");
        host.Drive($"{Place}\nwait-for drops = 0\nexpect held = torch 7");
    }

    /// <summary>In a shared world, the guest may become the master, and the treasures near it would be gone.</summary>
    [Fact]
    public void A_guest_knows_what_the_treasure_chests_near_it_hold()
    {
        Host("seed=7 size=small biome=MixedForest mode=Survival animals=false");
        Join();
        for (var step = 1; step < 12 && ChestInteractEntity.NatureChestPositions.Count == 0; step++)
            Drive($"teleport {32 + step % 4 * 64} 90 {32 + step / 4 * 64}\nwait-for loaded = true");
        Assert.NotEmpty(ChestInteractEntity.NatureChestPositions);
    }

    static Slot CreateSlot(string name, int count) => SlotProvider.Create(DriveArguments.FindItemOrBlock(name), count);
}
