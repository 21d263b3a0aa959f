/*
 * Checks how a survival player loses health, air and speed, and how death, armor, potions and game
 * modes alter that. Each test calls EnterSurvival first, then sets values on State or Player
 * directly, or sends Drive a script with one command per line, in which ~ counts from the player.
 * In these scripts wait-for lets the game run until a condition holds, while expect checks it at
 * that moment. The numbers assume a player who starts with 20 health and walks at 4.4 cells per
 * second.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game.Tests.Core.Player;

public class DamageTests : SurvivalTest
{
    /// <summary>
    /// Water of 3 by 4 by 3 cells that replaces the ground under the feet, so the player sinks in
    /// without being moved.
    /// </summary>
    const string Pool = "fill ~-1 ~-4 ~-1 ~1 ~-1 ~1 water";

    [Fact]
    public void What_a_player_loses_in_a_lava_lake_lies_on_its_shore()
    {
        EnterSurvival();
        // The torches give the dead player something to drop. Waiting for drops matters because
        // Assert.All passes on an empty collection.
        Drive("fill ~-4 ~-3 ~-4 ~4 ~-1 ~4 lava\ngive torch 5\nwait-for dead = true\nwait-for drops > 0\nwait 2");
        Assert.All(DropEntity.All, static drop => Assert.True(BodyPlacement.CanStandIn(Vector3Int.CellOf(drop.Location))));
        Assert.NotEmpty(Local.LostItemsPositions);
    }

    [Theory]
    [InlineData("teleport ~ ~30 ~", "fell from a high place")]
    [InlineData(Pool, "drowned")]
    [InlineData("fill ~-1 ~-1 ~-1 ~1 ~-1 ~1 lava", "swam in lava")]
    [InlineData("fire", "burned")]
    [InlineData("hunger", "starved")]
    [InlineData("thirst", "died of thirst")]
    public void A_player_dies_of_each_hazard_and_returns_with_full_stats(string hazard, string message)
    {
        EnterSurvival();
        // Little health shortens the wait for death; the hazard itself still has to take the last
        // 6.
        State.health = 6;
        // Hunger and thirst start from an empty stat and need no command. Fire is skipped here
        // because the loop below relights it, for up to 100 rounds of 0.1 s or until the player is
        // dead.
        if (hazard == "hunger")
            State.hunger = 0;
        else if (hazard == "thirst")
            State.thirst = 0;
        else if (hazard != "fire")
            Drive(hazard);
        // Fire goes out by itself.
        for (var i = 0; hazard == "fire" && i < 100 && !Player.isNetDied; i++)
            Drive("set-block ~ ~ ~ fire\nwait 0.1");
        Drive($"wait-for dead = true\nwait-for chat = \"{Player.Nickname} {message}\"\nexpect health = 0\nexpect held = none");
        Drive("wait-for drops > 0");
        // Asking for control while dead must not give the input back.
        Local.SetActiveControl(true);
        Assert.False(Local.inputEnable);

        // Read before the respawn, which moves the player. The range further down demands a new
        // place, yet one within 90 cells.
        var deathPosition = Player.Transform.Position;
        Drive("respawn\nwait-for dead = false\nexpect hunger > 98\nexpect thirst > 98\nwait 2\nwait-for grounded = true\nexpect no object Respawn\nexpect health = 20\nexpect air = 100");
        Assert.InRange(Vector3.Distance(deathPosition, Player.Transform.Position), 1, 90);
        Assert.Equal(4.4f, MeasureSpeed(), 0.05f);
    }

    [Theory, InlineData("~ ~2 ~"), InlineData("~1 ~ ~")]
    public void Whoever_cools_the_lava_around_them_gets_out_of_the_stone(string water)
    {
        EnterSurvival();
        // The half second lets the player sink into the lava before the water arrives. The 4 s
        // after it leave time to get out of the stone that forms around them.
        Drive($"fill ~-1 ~-3 ~-1 ~1 ~-1 ~1 lava\nwait-for health < 20\nwait 0.5\nset-block {water} water\nwait 4\nexpect dead = false");
        Assert.False(BodyPlacement.OverlapsBlocks(Player.Transform.Position, Local.controller.size));
    }

    /// <summary>A stranger could delay the host's answer by keeping it busy.</summary>
    [Theory, InlineData("~ ~1 ~"), InlineData("~ ~2 ~"), InlineData("~1 ~1 ~")]
    public void Whoever_pours_water_in_lava_is_safe_before_the_host_has_answered(string water)
    {
        EnterSurvival();
        Drive($"console \"set_tick_update 0\"\nfill ~-1 ~-2 ~-1 ~1 ~-1 ~1 lava\nwait-for health < 20\nwait 0.5\nset-block {water} water");
        // Taken right after the pouring, so that burns from before it don't count. One point of
        // tolerance remains for the 4 s that follow.
        var health = State.health;
        Drive("wait 4");
        Assert.Equal(health, State.health, 1f);
        // Lava in the same cell must kill again, which shows that the water kept the health steady
        // and not some lasting immunity.
        Drive($"set-block {water} lava\nwait-for dead = true");
    }

    [Theory]
    [InlineData(2, "", 20)]
    [InlineData(6, "", 14)]
    [InlineData(10, "", 10)]
    [InlineData(10, "console \"god\"", 20)]
    [InlineData(30, "vehicle offroader ~ ~ ~\nwait-for vehicle-grounded = true", 20)]
    [InlineData(100, "fill ~-1 ~-2 ~-1 ~1 ~-1 ~1 water", 20)]
    public void A_fall_hurts_by_its_speed(int height, string setup, int health)
    {
        EnterSurvival();
        // Six cells to the side lies outside the pool and away from the vehicle. It is worked out
        // before the setup and the teleport move the player.
        var ground = PlayerCell + new Vector3Int(6, 0, 0);
        // Waiting for the player to leave the ground comes first, or the second wait could pass
        // before the fall begins. Without protection 6 cells cost 6 health and 10 cells cost 10,
        // while 2 cost nothing.
        Drive($"{setup}\nteleport ~ ~{height} ~\nwait-for grounded = false\nwait-for grounded = true\nexpect health = {health}");
        // Nothing of that fall is left over for the next landing.
        Local.PerformTeleport(ground);
        Drive($"wait 1.5\nexpect grounded = true\nexpect health = {health}");
    }

    /// <summary>
    /// Armor counts as a percentage: 25 damage at armor 50 would be 12.5 and takes 12. A hit that
    /// respects armor takes at least 1, even with 0 damage or armor 120. One that ignores armor
    /// takes its plain damage without wear, and -5 heals nothing.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false, 1, 1)]
    [InlineData(0, 50, true, 0, 0)]
    [InlineData(5, 50, true, 5, 0)]
    [InlineData(25, 50, false, 12, 3)]
    [InlineData(15, 120, false, 1, 2)]
    [InlineData(-5, 0, true, 0, 0)]
    public void Armor_softens_a_hit_and_wears(int damage, int armor, bool isIgnoreArmor, int lost, int wear)
    {
        EnterSurvival();
        var cuirass = (SlotItem)CreateSlot("cuirassIron");
        var durability = cuirass.durability;
        Local.Equipment.Update(cuirass, 2);
        // Set after the cuirass is put on, so that the row's number applies whatever the equipment
        // itself adds.
        State.armor = armor;
        Player.TakeDamagePlayerLPC("Trap", damage, 0, 0, isIgnoreArmor);
        Assert.Equal((lost, wear), (20 - State.health, durability - cuirass.durability));
    }

    [Fact]
    public void A_hit_knocks_back_and_pauses_regeneration_which_needs_food()
    {
        EnterSurvival();
        var start = Player.Transform.Position;
        Player.TakeDamagePlayerLPC("Trap", 5, direction: 90, force: 8);
        // Health stands still at 3.9 s after the hit and has risen by 6.1 s, so the pause ends
        // between the two.
        Drive("wait 3.9\nexpect health = 15\nwait 2.2\nexpect health > 15");
        // Direction 90 pushes along positive X.
        Assert.InRange(Player.Transform.Position.X - start.X, 0.8f, 2.5f);

        (State.health, State.hunger) = (10, 20);
        // At hunger 20 nothing heals in 5 s. The bread lifts hunger above 38, and then health
        // climbs from 10 to 11.
        Drive("wait 5\nexpect health = 10\ngive bread\nhold right 1.5\nwait-for hunger > 38\nwait-for health = 11");
    }

    [Fact]
    public void Hits_at_once_shake_the_view_and_leave_it_in_place()
    {
        EnterSurvival();
        Player.TakeDamagePlayerLPC("Trap", 1, 0, 0);
        // The second hit comes before a frame has run, while the first shake is still under way.
        // The camera must nevertheless return to zero, not to the shaken offset.
        Player.TakeDamagePlayerLPC("Trap", 1, 0, 0);
        Assert.NotEqual(default, Local.cameraShakeTransform!.LocalPosition);
        Drive("wait 0.3");
        Assert.Equal(default, Local.cameraShakeTransform.LocalPosition);
    }

    /// <summary>A stranger far away could have taken the ground or the ladder.</summary>
    [Fact]
    public void A_fall_where_others_have_just_changed_blocks_does_not_hurt()
    {
        EnterSurvival();
        // Changes a block high up in the player's own column, run as a block tick from that cell.
        BlockTickSystemMK2.RunFrom(PlayerCell, static () => NetworkManager.SendUpdateBlockOthers(PlayerCell with { Y = 20 }, 0, BlockDataBase.AirID, dropReplaced: false));
        // First a fall 5 cells beside the changed column, which must cost more than 5 health. It
        // proves that 12 cells hurt where no block has changed.
        Drive("teleport ~5 ~12 ~\nwait 2\nexpect health < 15");
        var health = State.health;
        Drive("teleport ~-5 ~12 ~\nwait 2");
        // Health may rise through regeneration but must not drop below its value before the second
        // fall.
        Assert.InRange(State.health, health, 20);
    }

    [Fact]
    public void Whoever_flies_when_the_rules_of_the_world_change_comes_down_unhurt()
    {
        EnterSurvival();
        WorldEntity.Instance!.ChangeWorldMode(WorldMode.Building);
        Drive("teleport ~ ~40 ~");
        Local.SetFlying(true);
        Drive("wait 31\nexpect grounded = false");
        // The switch happens in mid-air, 40 cells up, so the player falls from there under
        // survival rules.
        WorldEntity.Instance.ChangeWorldMode(WorldMode.Survival);
        Drive("wait-for grounded = true\nwait 0.5\nexpect health = 20");
    }

    [Fact]
    public void A_ladder_ends_a_fall()
    {
        EnterSurvival();
        // The ladder is two cells high and the fall starts 20 cells above the ground. S climbs
        // down the rest once the player hangs on it.
        Drive("fill ~5 ~ ~ ~5 ~1 ~ stair\nteleport ~5 ~20 ~\nwait-for move-state = Stair\npress S\nwait-for grounded = true\nwait 0.5\nexpect health = 20");
    }

    [Fact]
    public void The_adventure_area_stops_attacks_but_not_falls()
    {
        EnterSurvival();
        (WorldEntity.Instance!.minAdventureArea, WorldEntity.Instance.maxAdventureArea) = (PlayerCell - new Vector3Int(9, 9, 9), PlayerCell + new Vector3Int(9, 9, 9));
        // The area reaches 9 cells each way from the player, so both this hit and the 6-cell fall
        // below happen inside it.
        Player.TakeDamagePlayerLPC(Player.Nickname, 3, 0, 0, damagerSource: PlayerEntity.DamagerSource.Player);
        Assert.Equal(["Players can't hurt each other in this world."], Local.playerInterface.privateMessageView.Messages);
        Drive("expect health = 20\nteleport ~ ~6 ~\nwait-for health = 14");
    }

    [Fact]
    public void Water_takes_air_unless_a_potion_runs_and_quenches_thirst()
    {
        EnterSurvival();
        State.thirst = 10;
        // Thirst starts at 10, so a value above 98 must come from the water.
        Drive($"{Pool}\nwait-for air < 50\nexpect thirst > 98\nexpect object Underwater\nexpect object Air");
        Local.AddEffect(PotionType.Respiration, 5, 5, 0);
        // Air refills while the potion's 5 s run and falls again afterwards, still without costing
        // health.
        Drive("wait-for air = 100\nwait-for air < 100\nexpect health = 20");
        // Tall seaweed around the eyes is no air.
        var eyes = Vector3Int.CellOf(Player.EyePosition);
        // The column reaches from two cells below the eyes to one above, so the head is enclosed
        // by seaweed.
        Drive($"fill {eyes.X} {eyes.Y - 2} {eyes.Z} {eyes.X} {eyes.Y + 1} {eyes.Z} seaweedGreen 120\nwait 1.5\nexpect air < 95\nexpect move-state = Swim");
    }

    [Fact]
    public void Webs_potions_and_dragging_change_the_speed()
    {
        EnterSurvival();
        Local.AddEffect(PotionType.Speed, 1, 1, 2);
        // The potion's effect of 2 is added to the walking speed: 4.4 + 2 = 6.4.
        Assert.Equal(6.4f, MeasureSpeed(), 0.05f);
        Drive("wait 1\nfill ~ ~ ~ ~ ~ ~3 spiderWeb");
        // The potion has run out during the wait, so the web slows the plain speed to a quarter:
        // 4.4 / 4 = 1.1.
        Assert.Equal(1.1f, MeasureSpeed(), 0.05f);

        Drive("teleport ~5 ~ ~");
        var start = Player.Transform.Position;
        Player.StartDraggingPlayerLPC(Vector3.UnitX);
        RunFrames(60);
        Assert.Equal(4.4f, Player.Transform.Position.X - start.X, 0.2f);
        // A key press of the player's own ends the dragging.
        Drive("key W 0.1");
        Assert.False(Player.involuntaryMoved.IsMoved);
    }

    [Fact]
    public void Flight_in_survival_lasts_as_long_as_god_mode_or_levitation()
    {
        EnterSurvival();
        // F does nothing without god mode. With it F starts flight, which ends as soon as god mode
        // is taken away.
        Drive("key F\nexpect move-state = Walk\nconsole \"god\"\nkey F\nwait-for move-state = Fly");
        Player.ChangeGodModeLPC(false);
        Drive("expect move-state = Walk");
        Local.AddEffect(PotionType.Levitation, 1, 1, 0);
        // Levitation lifts the player without a key and lets go after its 1 s.
        Drive("expect move-state = Fly\nwait 1.1\nexpect move-state = Walk");
    }

    [Fact]
    public void A_large_award_skips_levels_in_one_event()
    {
        EnterSurvival();
        var levels = new List<int>();
        Player.LevelChanged += levels.Add;
        Player.ExpCoefficient = 1.5f;
        Local.AddExpirience(5);
        // The coefficient applies and the fraction is cut: 5 * 1.5 = 7.5 becomes 7.
        Assert.Equal(7, State.exp);
        Local.AddExpirience(100);
        Player.RecievePlayerExpLPC(1_000_000);
        // This adds 1,373,741,823, close to the range of an int; even 1.5 times that,
        // 2,060,612,734, still fits.
        Player.RecievePlayerExpLPC(int.MaxValue / 2 + 300_000_000);
        // Four awards raise two events, level 2 and the last level, with none for the levels
        // between.
        Assert.Equal([2, LevelDatabase.Instance!.expToLevel.Length], levels);
    }
}
