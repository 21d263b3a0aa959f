/*
 * Checks which enemies come for a player at night, where creatures must not appear, and what
 * protects the player. EnterNight stops the clock in the dark, tests arrange enemies and
 * buildings, and WaitForAttack lets time run until health drops or the time is over. A false
 * result is meaningful only if an attack was possible, so several tests then change one thing and
 * expect the attack.
 */
using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Player;

public sealed class NightDangerTests : SurvivalTest
{
    /// <summary>More than passes until the first attack.</summary>
    const float MaxSeconds = 400;

    /// <summary>
    /// Without the automatic attack the player never strikes back unasked, which would make enemies
    /// mad or kill them.
    /// </summary>
    public NightDangerTests() => (SettingsManager.ViewDistance, SettingsManager.AutoAttack) = (4, false);

    void EnterNight(byte day)
    {
        EnterSurvival();
        (LightDayNight.Instance!.daysPassed, LightDayNight.Instance.realtimeCurrent) = (day, 0.9f);
        // The clock stands still, so the night outlasts waits of several minutes.
        LightDayNight.Instance.SetTimeSpeed(0);
        (State.hunger, State.thirst) = (20, 20);
    }

    /// <summary>Returns whether the player was hurt.</summary>
    static bool WaitForAttack(float seconds)
    {
        var health = State.health;
        // The frames run in the loop's step. Hunger and thirst are filled up each time, because
        // otherwise starving would look like an attack. Twenty frames per second keep long waits
        // cheap.
        for (var end = Time.Now + seconds; Time.Now < end && State.health >= health; RunFrames(seconds: 1 / 20.0))
            (State.hunger, State.thirst) = (20, 20);
        return State.health < health;
    }

    [Fact]
    public void An_animal_of_the_landscape_arrives_unseen_and_attacks_but_not_in_the_first_night()
    {
        EnterNight(day: 0);
        WorldEntity.Instance!.isGenerateAnimals = true;
        Assert.False(WaitForAttack(MaxSeconds));
        Assert.Empty(CreatureSystem.AllActiveCreatures);

        // Only the day changes, so the arrival of an animal is due to the first night being over.
        LightDayNight.Instance!.daysPassed = 1;
        for (var end = Time.Now + MaxSeconds; CreatureSystem.CreaturesCount == 0 && Time.Now < end; RunFrames(seconds: 1 / 20.0))
            (State.hunger, State.thirst) = (20, 20);
        var animal = CreatureSystem.AllActiveCreatures[0];
        Assert.True(CreatureSystem.AttacksOnSight(animal.CreatureData));
        // More than 32 blocks away and out of everybody's sight, so nobody sees it appear.
        Assert.True(Vector3.Distance(animal.Position, Player.Transform.Position) > 32);
        Assert.False(PlayerEntity.IsSeenByAny(animal.Center));
        Assert.True(WaitForAttack(60));

        // By day and at a distance the animal has to vanish again. The remainder keeps the new Z
        // below 250.
        LightDayNight.Instance.realtimeCurrent = 0.5f;
        Drive($"teleport ~ ~ {(PlayerCell.Z + 30) % 250}");
        RunUntil(() => !animal.HasEntity);
    }

    [Fact]
    public void A_robber_leaves_its_distant_village_for_a_player_in_the_open()
    {
        EnterNight(day: 1);
        // Placed 44 blocks towards the middle at 128, so that it stays within the world. Its area
        // is then shrunk to the cells around it, so it has to leave that area to attack.
        var robber = CharacterSystem.SpawnCharacterAt(PlayerCell + new Vector3Int(PlayerCell.X > 128 ? -44 : 44, 0, 0), CharacterDataBase.Find("robberIdle")!.id)!;
        // As if it lived in a village.
        (robber.stats.minAreaSize, robber.stats.maxAreaSize) = (robber.Cell - Vector3Int.One, robber.Cell + Vector3Int.One);
        Assert.True(WaitForAttack(MaxSeconds), $"The robber is {robber.visualState} at {robber.Position}, the player at {Player.Transform.Position}");
    }

    [Fact]
    public void Neither_a_glass_roof_nor_what_hangs_high_above_makes_a_cave_of_a_quarry()
    {
        EnterSurvival("seed=3 size=small biome=MixedForest type=Flat mode=Survival hour=9");
        // The pit is open on one half and covered with glass on the other, and a stone slab hangs
        // high above both.
        Drive("fill ~-12 ~-9 ~-12 ~12 ~-1 ~12 air\nfill ~-12 ~-10 ~-12 ~12 ~-10 ~12 stone\nfill ~1 ~-1 ~-12 ~12 ~-1 ~12 glassWhite\nfill ~-30 ~14 ~-30 ~30 ~14 ~30 stone\nteleport ~ ~-9 ~\nwait 15");
        // No light reaches the player's cell, so brightness can't be the reason why nothing
        // appears.
        Assert.Equal(0, LightProvider.GetLightAsOneValue(PlayerCell.X, PlayerCell.Y, PlayerCell.Z));
        Assert.DoesNotContain(CreatureSystem.AllActiveCreatures, static creature => creature.creatureStats.isWasSpawnedNearPlayer);
    }

    [Fact]
    public void What_hangs_high_above_makes_no_cave_of_a_house_in_the_rock()
    {
        EnterSurvival("seed=3 size=small biome=MixedForest type=Flat mode=Survival hour=9");
        // Between a quarry and solid rock. Its ceiling is natural, and its front of glass.
        Drive("fill ~-12 ~-48 ~-25 ~38 ~-25 ~25 stone\nfill ~20 ~-25 ~-25 ~38 ~-1 ~25 stone\nfill ~-12 ~-24 ~-10 ~6 ~-1 ~10 air\nfill ~7 ~-24 ~-10 ~7 ~-20 ~10 glassWhite\nfill ~8 ~-24 ~-10 ~19 ~-20 ~10 air");
        Drive("fill ~-30 ~14 ~-30 ~45 ~14 ~30 stone\nteleport ~9 ~-24 ~\nwait 20");
        Assert.Equal(0, LightProvider.GetLightAsOneValue(PlayerCell.X, PlayerCell.Y, PlayerCell.Z));
        // Only creatures within four blocks of the player's height count, as others are not in the
        // house.
        Assert.DoesNotContain(CreatureSystem.AllActiveCreatures, creature => creature.creatureStats.isWasSpawnedNearPlayer && Math.Abs(creature.Cell.Y - PlayerCell.Y) < 5);
    }

    [Fact]
    public void Whoever_has_been_killed_can_fetch_the_belongings_from_under_the_killers_nose()
    {
        EnterNight(day: 1);
        var (wolf, robber) = (Spawn("wolf", PlayerCell + new Vector3Int(3, 0, 0)), CharacterSystem.SpawnCharacterAt(PlayerCell + new Vector3Int(0, 0, 3), CharacterDataBase.Find("robberIdle")!.id)!);
        var place = PlayerCell;
        // The next hit kills, whichever enemy lands it.
        State.health = 1;
        // Nobody respawns so fast that the killers haven't noticed the death.
        Drive("wait-for dead = true\nwait 2\nrespawn\nwait-for dead = false");
        Drive($"teleport {place.X} {place.Y} {place.Z}");
        // Both killers are still close, but leave the returned player alone for 20 seconds.
        Assert.False(WaitForAttack(20));

        // Whoever is hit fights back all the same.
        Drive("hit wolf 1");
        Assert.True(WaitForAttack(10));
    }

    [Fact]
    public void A_closed_house_keeps_enemies_away_and_an_open_one_does_not()
    {
        EnterNight(day: 1);
        // A solid block of planks is hollowed out, which leaves walls and a roof one block thick
        // around the player.
        Drive("fill ~-2 ~ ~-2 ~2 ~3 ~2 plankOak\nfill ~-1 ~ ~-1 ~1 ~2 ~1 air");
        var (wolf, robber) = (Spawn("wolf", PlayerCell + new Vector3Int(6, 0, 0)), CharacterSystem.SpawnCharacterAt(PlayerCell + new Vector3Int(0, 0, 8), CharacterDataBase.Find("robberIdle")!.id)!);
        Assert.False(WaitForAttack(20));
        // The enemies must not even have become mad, which is more than not reaching the player.
        Assert.Equal((0, 0), (wolf.madTime, robber.madTime));
        Assert.False(Player.IsExposedAtNight);

        // Opens a doorway two blocks high on the wolf's side.
        Drive("fill ~2 ~ ~ ~2 ~1 ~ air");
        Assert.True(WaitForAttack(30));

        // Who flees into the house and shuts it is rid of them, too.
        Local.HealPlayerLPC();
        // Puts both enemies outside again, so that closing the doorway doesn't lock them in with
        // the player.
        foreach (var enemy in (Agent[])[wolf, robber])
            enemy.Position = PlayerCell + new Vector3Int(6, 0, 0);
        Drive("fill ~2 ~ ~ ~2 ~1 ~ plankOak\nwait 3");
        // After three seconds behind closed walls the anger that the open door caused must be
        // gone.
        Assert.Equal((0, 0), (wolf.madTime, robber.madTime));
    }
}
