/*
 * Checks whom a blow hits and whom it spares, and how food in the hand tames instead of fighting.
 * Creatures are mostly spawned two blocks ahead by SpawnAhead, a script aims and clicks, and
 * GetDamageTaken compares their health with the full value. Several tests first prove that no
 * damage is done and then, after one change, that it is, so a blow that misses altogether can't
 * pass as mercy.
 */
using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Player;

public class MeleeTests : SurvivalTest
{
    static Creature SpawnAhead(string kind, int x = 0)
    {
        var creature = Spawn(kind, PlayerCell + new Vector3Int(x, 0, 2));
        // Keeps the creature idle, so that it doesn't walk out of the aim.
        creature.idleTime = float.MaxValue;
        return creature;
    }

    /// <summary>
    /// Counts from the full health of its kind, so it gives the sum of all blows so far. Fractions
    /// are cut off.
    /// </summary>
    static int GetDamageTaken(Creature creature) => (int)(creature.CreatureData.health - creature.creatureStats.health);

    [Fact]
    public void A_creature_is_not_hit_through_a_wall_or_by_a_hold_that_began_on_a_block()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\ngive pickWood\nfill ~ ~ ~1 ~ ~1 ~1 stone");
        var cow = SpawnAhead("cow");
        Drive("aim ~ ~ ~2");
        // The button goes down on the wall and stays down while the wall vanishes. The mining must
        // not turn into a blow at the cow behind it.
        Input.FeedButton(0, true);
        Drive("wait 0.5\nfill ~ ~ ~1 ~ ~1 ~1 air\nwait 1");
        Assert.Equal(0, GetDamageTaken(cow));
        Input.FeedButton(0, false);
        // After the release, a right click does no harm either, and a fresh left click does.
        Drive("wait 0.5\nclick right\nwait 0.1");
        Assert.Equal(0, GetDamageTaken(cow));
        Drive("click left\nwait 0.1");
        Assert.Equal(Player.configData.baseDamage, GetDamageTaken(cow));
    }

    [Fact]
    public void A_creature_in_front_of_an_unfinished_building_can_be_hit()
    {
        EnterSurvival();
        Drive("key N\nclick object starterHut_action\nwait 0.1\nkey Enter\nwait-for building = manual\nwait 0.3");
        var site = TemplatePreviewMesher.instance!.GetBuildPos();
        // The building site lies seven blocks ahead and the giraffe at two, so the aim meets the
        // animal before the site.
        Drive($"teleport {site.X - 1} {site.Y} {site.Z - 7}");
        var giraffe = SpawnAhead("giraffe");
        Drive("aim ~ ~1 ~2\nclick left\nwait 0.1");
        Assert.Equal(Player.configData.baseDamage, GetDamageTaken(giraffe));
    }

    [Fact]
    public void One_s_own_animal_that_walks_in_front_of_the_block_being_mined_is_not_hit()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\ngive axeWood\nfill ~ ~ ~3 ~ ~1 ~3 woodOak\naim ~ ~1 ~3\nclick left\nwait 0.6");
        var cow = SpawnAhead("cow");
        cow.SetOwner(Player);
        // The click follows right after mining, when the cow has just come between. After a pause
        // and with the aim on the cow, the same click does hit, so ownership alone doesn't protect
        // it.
        Drive("click left\nwait 0.1");
        Assert.Equal(0, GetDamageTaken(cow));
        Drive("wait 1.1\naim-at cow\nclick left\nwait 0.1");
        Assert.True(GetDamageTaken(cow) > 0);
    }

    [Fact]
    public void An_area_weapon_hits_each_creature_nearby_once_with_its_enchantment_and_never_its_owner()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\ngive warAxeWood\naim ~ ~ ~2");
        ((SlotItem)Local.HandSlot!).enchantment = 1;
        // Two in one cell, side by side: the blow reaches less far around the head that it hits than a cow is long.
        Creature[] cows = [SpawnAhead("cow"), SpawnAhead("cow"), SpawnAhead("cow", 5)];
        // Turned the same way, so that both cows offer the blow the same heads and bodies.
        foreach (var cow in cows)
            cow.RotationY = 0;
        Drive("click left\nwait 0.1\nexpect health = 20");
        // The two cows ahead take one blow each, and the third, five blocks aside, is out of
        // reach.
        Assert.Equal([5, 5, 0], cows.Select(GetDamageTaken));
    }

    [Fact]
    public void The_automatic_attack_strikes_only_dangerous_creatures_that_are_not_being_tamed()
    {
        EnterSurvival();
        Assert.False(SettingsManager.AutoAttack);
        SettingsManager.AutoAttack = true;
        var cow = SpawnAhead("cow");
        // A full second with the cow in the aim is time enough to strike, but a cow is no danger.
        Drive("aim ~ ~ ~2\nwait 1");
        Assert.Equal(0, GetDamageTaken(cow));
        cow.Despawn();
        // With raw meat in the hand the wolf counts as being tamed and is spared.
        Drive("give meatRaw");
        var wolf = SpawnAhead("wolf");
        wolf.ChangeState(CreatureSystem.idleState);
        Drive("aim ~ ~ ~2\nwait 0.4");
        Assert.Equal(0, GetDamageTaken(wolf));
        Drive("key I\ngive swordWood\nwait 0.4");
        Assert.Equal(0, GetDamageTaken(wolf));
        Drive("key I");
        RunUntil(() => GetDamageTaken(wolf) > 0);
    }

    [Fact]
    public void An_egg_hatches_a_creature_that_food_tames_once()
    {
        EnterSurvival();
        // Not every egg need have a creature, hence the null check. The food is taken from the
        // creature's data, so the test doesn't depend on its name.
        var egg = ItemDataBase.dataBase.OfType<ItemEggData>().First(static egg => egg.creatureData?.Name == "cow");
        var food = egg.creatureData!.foodForTamed[0].Name;
        Drive($"teleport ~ ~ ~\ngive {egg.Name}\naim ~ ~-1 ~2 top\nclick right\nexpect held = none\nwait-for creatures = 1");
        // Two clicks use up one piece of food, 3 - 1 = 2, as the second finds the cow already
        // tame.
        Drive($"give {food} 3\naim ~ ~ ~2\nclick right\nwait 0.05\nclick right\nexpect held = {food} 2");
        Assert.True(CreatureSystem.AllActiveCreatures.Single().isTamed);
    }
}
