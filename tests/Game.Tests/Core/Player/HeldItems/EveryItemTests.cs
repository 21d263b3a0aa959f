/*
 * Takes every ItemData in the database through two rounds: held and used, then held, dropped and
 * picked up again. Reset comes before each round, because one world serves all items and leftovers
 * would spoil the counts. Give puts a single item in the first quick bar slot, Use presses the
 * button and checks what is consumed, and Count sums up what the player still owns. Messages carry
 * the item's name, since one test covers them all.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class EveryItemTests : SurvivalTest
{
    /// <summary>Long frames, so that a held second takes few of them.</summary>
    const double FrameSeconds = 0.1;

    [Fact]
    public void Every_item_can_be_held_used_dropped_and_picked_up()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\nwait-for shown me = true");
        var home = Player.Transform.Position;
        var ground = PlayerCell + new Vector3Int(0, -1, 3);
        var items = ItemDataBase.dataBase.OfType<ItemData>().ToArray();
        // Guards against a database that loads partly or not at all, with which the loop would
        // pass without testing much.
        Assert.True(items.Length >= 432);
        foreach (var item in items)
        {
            Reset(home, ground);
            Give(item);
            // The item needs a mesh both on the body that others see and in the first-person hand.
            Assert.True(Player.holdGO?.GetInChildren<MeshRenderer>() is not null && Local.firstPersonHand.Model?.GetInChildren<MeshRenderer>() is not null, $"{item.Name} is not shown in the hand");
            Use(item);

            // Using the item may have consumed it or changed the ground, so the drop starts
            // afresh.
            Reset(home, ground);
            Give(item);
            Input.FeedKey(Key.G, true);
            RunFrames();
            Input.FeedKey(Key.G, false);
            for (var frame = 0; frame < 30 && DropEntity.All.Count == 0; frame++)
                RunFrames();
            // Two further frames give a wrongly doubled drop time to appear before the count.
            RunFrames(2);
            Assert.True(DropEntity.All.Count == 1, $"{item.Name} gives {DropEntity.All.Count} drops, the hand holds {Local.HandData?.Name ?? "nothing"}, input enabled: {Local.inputEnable}");
            var drop = DropEntity.All[0];
            Assert.True(Local.HandData is null && drop.SceneObject.GetInChildren<MeshRenderer>() is not null, $"{item.Name} is not dropped");
            for (var frame = 0; frame < 30 && drop.Exists(); frame++)
            {
                // The drop may still be moving, so the player is put on it again each frame until
                // it is gone.
                Local.PerformTeleport(drop.Transform.Position);
                RunFrames(1, FrameSeconds);
            }
            Assert.True(Count(item) == 1, $"{item.Name} is not picked up");
        }
    }

    /// <summary>Presses the use button for as long as the item needs, and checks that what should be used up is.</summary>
    static void Use(ItemData item)
    {
        // A weapon that is its own ammo, such as a thrown one, gets nothing extra; then the check
        // below demands that the item itself is gone.
        var ammo = (item as ItemRangedData)?.ammo[0];
        if (ammo is not null && ammo != item)
            Local.Inventory.TryAdd(SlotProvider.Create(ammo, 1));
        // Drinks with a consumption of 1 or more are left out, so nothing is claimed about whether
        // they vanish.
        var isConsumed = item is ItemPotionData or ItemFoodData { hunger: > 0 } or ItemFoodData { thirst: > 0, consumption: < 1 };
        Input.FeedButton(1, true);
        // At 0.1 s a frame this holds the button for 2.6 s to eat or drink, 0.6 s to shoot, and a
        // single frame for the rest.
        RunFrames(isConsumed ? 26 : ammo is null ? 1 : 6, FrameSeconds);
        Input.FeedButton(1, false);
        RunFrames(3, FrameSeconds);
        // Waits up to 3 s for projectiles to land, so that they don't reach into the next round.
        for (var frame = 0; frame < 30 && SceneObject.FindAll<ProjectileEntity>().Any(); frame++)
            RunFrames(1, FrameSeconds);
        Assert.False(isConsumed && Count(item) > 0, $"{item.Name} is not consumed");
        Assert.False(ammo is not null && Count(ammo) > 0, $"{item.Name} does not shoot");
        RunFrames(2);
    }

    static void Give(ItemData item)
    {
        Local.QuickBar.Update(SlotProvider.Create(item, 1), 0);
        RunFrames();
    }

    /// <summary>
    /// Looks in both places because a picked-up item may land in either.
    /// </summary>
    static int Count(ItemData item) => Local.QuickBar.SlotArray.Concat(Local.Inventory.SlotArray).Where(slot => slot.baseData == item).Sum(static slot => slot.count);

    /// <summary>Removes what the last item left behind, and aims at the ground.</summary>
    static void Reset(Vector3 home, Vector3Int ground)
    {
        // Their chunk would show them again, and a trader in the way opens its window.
        foreach (var creature in CreatureSystem.AllActiveCreatures.ToArray())
        {
            creature.chunk?.RemoveCreature(creature);
            CreatureSystem.RemoveActiveCreature(creature, true);
        }
        // Loops over a copy, since the removal changes the live collection.
        foreach (var character in CharacterSystem.AllActiveCharacters.ToArray())
        {
            character.chunk?.RemoveCharacter(character);
            CharacterSystem.RemoveActiveCharacter(character, true);
        }
        // Use may have dug, built or poured here. A block is sent only where it differs, which
        // spares needless updates.
        foreach (var (cell, block) in new[] { (ground, BlockDataBase.Instance.dirtGrassGreen.id), (ground + Vector3Int.Up, BlockDataBase.EmptyID) })
            if (BlockProvider.Get(cell) != block)
                NetworkManager.SendUpdateBlockOthers(cell, 0, (ushort)block, dropReplaced: false);
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
        State.Refill();
        Local.SetMoveStateWalk();
        // Looks down at the ground cell three cells ahead.
        Local.PerformTeleport(home, new Vector2(0, -28));
        RunFrames(2, FrameSeconds);
        // Comes last, so that drops which appear during the two frames above are removed too.
        foreach (var spawned in DropEntity.All.Select(static drop => drop.Object).ToArray())
            Player.Runner!.Despawn(spawned);
    }
}
