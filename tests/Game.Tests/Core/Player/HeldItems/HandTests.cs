/*
 * Checks what an item does while it is merely held or used on a block: armor from a shield, light
 * and flame from a torch, and the ring that shows mining progress. Scripts change the hand or the
 * surroundings, and the tests then read player state, the light map and scene objects.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class HandTests : SurvivalTest
{
    [Fact]
    public void A_held_shield_adds_armor_and_a_held_torch_lights_the_way_and_goes_out_under_water()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\ngive shieldIron\nwait 0.1");
        Assert.Equal(((ItemArmorsData)Local.HandData!).defence, State.armor);

        var first = PlayerCell + Vector3Int.Up;
        Drive("give torch\nwait 0.1");
        Assert.Equal(0, State.armor);
        // Light is measured at a fixed cell at head height. It falls by one per block, so five
        // steps aside must give light - 5. The check for more than 8 keeps that result above zero.
        var light = GetBlockLight(first);
        Assert.True(light > 8);
        Drive("teleport ~5 ~ ~\nwait 0.1");
        Assert.Equal(light - 5, GetBlockLight(first));
        Drive("key 2\nwait 0.1");
        Assert.Equal(0, GetBlockLight(first));

        Drive("key 1\nwait 0.1");
        var flame = Local.firstPersonHand.Model!.Transform.SelfAndDescendants().Single(static node => node.SceneObject.Name == TorchInHandsHelper.FlameEffect).SceneObject;
        Assert.True(flame.ActiveInHierarchy);
        // The water covers the player's whole body. Teleporting twelve blocks away leaves it, and
        // the same flame must burn again.
        Drive("fill ~-1 ~ ~-1 ~1 ~3 ~1 water 248");
        RunUntil(() => !flame.ActiveInHierarchy);
        Drive("teleport ~ ~ ~-12");
        RunUntil(() => flame.ActiveInHierarchy);

        static int GetBlockLight(Vector3Int cell) => LightProvider.GetLight(cell.X, cell.Y, cell.Z).Item2;
    }

    [Fact]
    public void The_breaking_ring_follows_the_damage_and_hides_on_release()
    {
        EnterSurvival();
        var view = Local.playerInterface.destructionView!;
        Drive("teleport ~ ~ ~\nset-block ~ ~1 ~2 stone\naim ~ ~1 ~2\npress left");
        // Image 9 is reached while the stone still stands, so the release interrupts the mining
        // and hiding can't be due to a broken block.
        RunUntil(() => view.currentImageId >= 9);
        Drive("expect block ~ ~1 ~2 = stone\nrelease left\nwait 0.1");
        Assert.False(view.isShowing);
    }
}
