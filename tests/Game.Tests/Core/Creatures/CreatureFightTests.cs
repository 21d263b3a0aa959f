/*
 * Plays out fights between the player, creatures and robbers frame by frame, and checks who
 * attacks, flees, dies, pays out loot or defends whom. A typical case enters a survival world,
 * places creatures relative to the player with Spawn or SpawnStill, sets some of their fields
 * directly and then lets time pass through Drive, RunUntil or RunFrames. A creature from
 * SpawnStill has to be put into another state before it is expected to act by itself. The player's
 * full health is 20, which is the number that many of the scripts compare with.
 */
using Tamberlyn.Game.Tests.Core.Characters;
using static Tamberlyn.Game.Creature;
using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Creatures;

public class CreatureFightTests : SurvivalTest
{
    /// <summary>
    /// Forward is the Z axis of the scripts, so Ahead(5) is the cell that a Drive line calls "~ ~
    /// ~5", as long as the player hasn't moved in between.
    /// </summary>
    static Vector3Int Ahead(int blocks) => PlayerCell + Vector3Int.Forward * blocks;

    /// <summary>
    /// Aims at the cell where the creature is now, so it has to be called again once the creature
    /// or the player has moved.
    /// </summary>
    static void AimAt(Creature creature) => Drive($"aim {creature.Cell.X} {creature.Cell.Y} {creature.Cell.Z}");

    [Fact]
    public void A_hunted_cow_flees_dies_drops_its_loot_and_respawns_elsewhere()
    {
        EnterSurvival();
        Drive("give swordWood");
        var cow = Spawn("cow", Ahead(2));
        // Keeps the cow idle in front of the sword until it is hit.
        cow.idleTime = float.MaxValue;
        AimAt(cow);
        Drive("click left\nwait-for creature-health cow < 12\nwait-for creature-state cow = Scared\nwait 3\nexpect creature-distance cow > 7\nwait-for creature-state cow = Idle");

        // Read before the death, because the same Creature object is used again for the respawned
        // cow, while its entity is gone by then.
        var (entity, health, position, exp) = (cow.creatureEntity!, cow.creatureStats.health, cow.Position, State.exp);
        // Negative damage must not heal.
        entity.TakeDamageLPC(-5);
        Assert.Equal(health, cow.creatureStats.health);

        Drive("hit cow 100\nexpect creatures = 0\nexpect drops = 0");
        // A second deadly blow to a cow that is already dead must not pay again: the experience
        // rises once, and two drops appear, not four.
        entity.TakeDamageLPC(100);
        Assert.Equal(exp + cow.CreatureData.exp, State.exp);
        Drive("wait-for drops = 2");
        // They count for the hunter, so that strangers who hunt elsewhere don't displace them.
        Assert.All(DropEntity.GetLostItems(), static drop => Assert.Equal(0, drop.source));
        Assert.False(entity.Exists());
        // The cow is back with full health and listed in its new chunk, more than 60 blocks from
        // where it died.
        Assert.Equal((12, false, true), (cow.creatureStats.health, cow.isDead, cow.chunk!.creatures.Contains(cow)));
        Assert.True(Vector3.Distance(position, cow.Position) > 60);
    }

    [Fact]
    public void A_hunted_animal_stays_on_land_and_leaves_the_water_that_a_hit_threw_it_into()
    {
        EnterSurvival();
        // The pool begins 5 blocks ahead and its surface is just below the player's feet. The cow
        // at 3 starts on land and the pig at 7 above the water.
        Drive("fill ~-15 ~-4 ~5 ~15 ~-1 ~25 water");
        var (cow, pig) = (Spawn("cow", Ahead(3)), Spawn("pig", Ahead(7)));
        // Enough health for the pig to survive its time in the water.
        pig.creatureStats.health = 1000;
        // Scares both as a hit would, but without damage or a push that would move them.
        pig.damagedTime = cow.damagedTime = Time.Now + 0.1f;
        Drive("wait-for creature-state cow = Scared");
        // One frame at a time, so that even a single frame in the water is noticed.
        while (cow.visibleState == VisibleState.Scared)
        {
            RunFrames(1, 1 / 30.0);
            Assert.False(cow.IsDrowning, $"{cow.Position} is in the water");
        }
        Assert.True(Vector3.Distance(cow.Position, Player.Transform.Position) > 5);
        Assert.False(pig.IsDrowning, $"{pig.Position} is still in the water");
    }

    [Fact]
    public void A_cornered_animal_does_not_run_towards_its_hunter()
    {
        EnterSurvival();
        // A solid square of fences is hollowed out, which leaves a closed ring around 3 x 3 free
        // cells. The cow stands in the middle one, 4 blocks ahead.
        Drive("fill ~-2 ~ ~2 ~2 ~ ~6 fenceWood\nfill ~-1 ~ ~3 ~1 ~ ~5 air");
        var cow = Spawn("cow", Ahead(4));
        // Lets the cow settle, so that the distance isn't measured while it is still coming to
        // rest.
        RunFrames(10);
        var distance = cow.GetHorizontalDistance(Player.Transform.Position);
        cow.damagedTime = Time.Now + 0.1f;
        Drive("wait-for creature-state cow = Scared\nwait 2");
        Assert.True(cow.GetHorizontalDistance(Player.Transform.Position) >= distance, $"The cow is at {cow.Position}, and its hunter at {Player.Transform.Position}");
    }

    [Fact]
    public void A_wolf_finds_its_way_around_a_wall_and_kills_a_player_who_stands_still()
    {
        EnterSurvival();
        // The first fill is a wall 3 blocks high between the two. The second is a platform one
        // block high, which is why the wolf is spawned one cell higher.
        Drive("fill ~-4 ~ ~3 ~4 ~2 ~3 stone\nfill ~-9 ~ ~5 ~9 ~ ~12 stone");
        var wolf = Spawn("wolf", Ahead(9) + Vector3Int.Up);
        Drive("wait-for creature-state wolf = Mad");
        Assert.True(CreatureSystem.IsHostileCreatureNear(Player, 10));
        // The first bite takes 2 of 20. The time of this bite is kept, since the death must come
        // more than 10 seconds later.
        Drive("wait-for health = 18");
        var firstBite = Time.Now;
        Drive("wait 3\nexpect creature-distance wolf > 0.8");
        Drive("wait-for dead = true\nwait-for object KillerPortrait\nexpect creature-state wolf != Mad");
        Assert.True(Time.Now - firstBite > 10, "a newcomer has time to react");
        Assert.False(wolf.creatureStats.isLoadAgression);
    }

    [Fact]
    public void By_day_wolves_leave_players_in_villages_alone_unless_they_are_hit()
    {
        EnterSurvival(VillageLifeTests.VillageWorld + " mode=Survival name=Village");
        Drive("goto-village\nwait-for grounded = true");
        // At night the wolf gets angry even in the village. This proves that it is near enough to
        // attack, so its calm after the change to 0.5 is due to the day alone.
        LightDayNight.Instance!.realtimeCurrent = 0.9f;
        Spawn("wolf", Ahead(6));
        Drive("wait-for creature-state wolf = Mad");
        LightDayNight.Instance.realtimeCurrent = 0.5f;
        Drive("wait 0.5\nexpect creature-state wolf != Mad\nwait 3\nexpect creature-state wolf != Mad\nhit wolf 1\nwait-for creature-state wolf = Mad");
    }

    [Theory]
    [InlineData("wolf")]
    [InlineData("brownBear")]
    [InlineData("scorpion")]
    public void A_player_sees_each_attack_begin_before_it_hurts(string kind)
    {
        EnterSurvival();
        var creature = Spawn(kind, Ahead(8));
        // Two rounds, because the warning must also come before a repeated attack and not just
        // before the first.
        for (var attack = 0; attack < 2; attack++)
        {
            var health = State.health;
            // Loss of health ends the wait, too. Damage without a visible attack then fails at the
            // comparison below instead of leaving the loop waiting.
            RunUntil(() => creature.creatureEntity!.Model.Figure.Animator!.GetState().Name == "Attack" || State.health < health);
            var start = Time.Now;
            Assert.Equal(health, State.health);
            RunUntil(() => State.health < health);
            Assert.InRange(Time.Now - start, 0.15f, 0.6f);
            // Lets this attack run out, so that the next round doesn't take it for a new one.
            Drive("wait 0.5");
        }
    }

    [Theory]
    [InlineData("brownBear")]
    [InlineData("robberIdle")]
    public void The_hit_after_a_stun_pushes_an_enemy_back_too(string kind)
    {
        EnterSurvival();
        // Robbers attack from the second night on.
        (LightDayNight.Instance!.realtimeCurrent, LightDayNight.Instance.daysPassed) = (0.9f, 1);
        // The kind is looked up among the characters first and is a creature otherwise. Both are
        // agents, so the rest can measure them alike.
        var enemy = CharacterDataBase.Find(kind) is { } villager ? (Agent)CharacterSystem.SpawnCharacterAt(Ahead(8), villager.id, isTemporary: true)! : Spawn(kind, Ahead(8));
        Drive($"wait 0.5\n{(enemy is Creature ? "hit" : "hit-villager")} {kind} 1");
        // Waits until the first push is over; otherwise its remaining speed would be counted as
        // the effect of the second hit.
        RunUntil(() => enemy.isSteady && enemy.worldVelocity == default);
        var distance = Vector3.Distance(enemy.Position, Player.Transform.Position);

        if (enemy is Creature creature)
            creature.creatureEntity!.TakeDamageForceLPC(1, kickDirection: 0, kickForce: 5);
        else
            ((Character)enemy).entity!.TakeDamageForceCharacterLPC(1, kickDirection: 0, kickForce: 5);
        Drive("wait 0.3");

        Assert.True(Vector3.Distance(enemy.Position, Player.Transform.Position) > distance + 0.3f);
        // The enemy was steady before the second hit and must still be so after it, although it
        // has been pushed by more than 0.3 blocks.
        Assert.True(enemy.isSteady);
    }

    /// <summary>
    /// The first shelter is a block of stone with the player's two cells hollowed out. The second
    /// lifts the player by 4 blocks and puts a pillar underneath.
    /// </summary>
    [Theory]
    [InlineData("fill ~-1 ~ ~-1 ~1 ~1 ~1 stone\nfill ~ ~ ~ ~ ~1 ~ air")]
    [InlineData("teleport ~ ~4 ~\nfill ~ ~-4 ~ ~ ~-1 ~ stone")]
    public void Walls_and_pillars_keep_a_predator_off(string shelter)
    {
        EnterSurvival();
        // Taken before the shelter is built, because the second one teleports the player upwards
        // and the bear belongs on the ground.
        var cell = Ahead(5);
        Drive(shelter);
        Spawn("brownBear", cell);
        // The bear has to come closer first. Without that, unharmed health could just mean that it
        // never tried.
        Drive("wait-for creature-distance brownBear < 4.8\nwait 10\nexpect health = 20");
    }

    [Fact]
    public void A_dedicated_servers_own_player_is_neither_hunted_nor_hurt_and_takes_no_drops()
    {
        EnterSurvival();
        // While this is set, the wolf, the bread on the player's own cell and the damage must all
        // have no effect.
        Player.PermaInvisible = true;
        var wolf = Spawn("wolf", Ahead(4));
        DropEntity.Spawn(CreateSlot("bread"), PlayerCell, 0, false);
        Player.DamageSelf(5);
        Drive("wait 4\nexpect drops = 1\nexpect health = 20\nexpect creature-state wolf != Mad");
        // The counter-check: with the flag off, the same bread is picked up and the same wolf
        // attacks, so both were within reach all the time.
        Player.PermaInvisible = false;
        Drive("wait-for drops = 0\nwait-for creature-state wolf = Mad");
    }

    [Fact]
    public void Only_hostile_and_provoked_creatures_attack_and_the_night_widens_their_range()
    {
        EnterSurvival();
        foreach (var (kind, isProvoked) in ((string, bool)[])[("boar", true), ("eagle", true), ("RedDragon", true), ("spider", false), ("tyrannosaurusRex", false)])
        {
            // Every round must start at full health, since the first bite is recognized by exactly
            // 20 minus the creature's damage.
            Local.HealPlayerLPC();
            var creature = Spawn(kind, Ahead(9));
            // These kinds must leave the player alone for 3 seconds before the hit that provokes
            // them.
            if (isProvoked)
                Drive($"wait 3\nexpect creature-state {kind} != Mad\nhit {kind} 1");
            Drive($"wait-for health = {20 - creature.CreatureData.damage}");
            creature.Despawn();
        }

        // The wolf stays where it is, 24 blocks away, so that the change of its mood can't come
        // from walking closer. By day that is too far for an attack, and at night it isn't.
        var wolf = Spawn("wolf", Ahead(24));
        wolf.idleTime = float.MaxValue;
        Drive("wait 3\nexpect creature-state wolf = Idle");
        LightDayNight.Instance!.realtimeCurrent = 0.9f;
        Drive("wait-for creature-state wolf = Mad");
    }

    [Fact]
    public void A_bat_from_above_comes_down_in_front_of_the_player_to_bite()
    {
        EnterSurvival();
        var bat = Spawn("bat", PlayerCell + Vector3Int.Up * 4);
        bat.creatureStats.isWasSpawnedNearPlayer = true;
        Drive("wait-for health < 20");
        var offset = bat.Position - Player.Transform.Position;
        // The bite has to come from no higher than 1.7 blocks above the player's position and from
        // more than 0.4 to the side, not from straight overhead.
        Assert.True(offset.Y < 1.7f && (offset with { Y = 0 }).Length() > 0.4f, $"it bites from {offset}");
        Assert.True(bat.IsDangerous());
        Drive("give swordIron\nfight\nexpect dead = false");
    }

    [Fact]
    public void A_wolf_tamed_with_meat_defends_its_owner()
    {
        EnterSurvival();
        var wolf = SpawnStill("wolf", Ahead(2));
        AimAt(wolf);
        // The carrot must fail with a hint that names the right food, and only then does the meat
        // tame the wolf.
        Drive("give carrot\nclick right\nwait 0.3\nexpect creature-owner wolf = none\nexpect \"You can tame this animal with: Raw meat, Roast meat\"\ngive meatRaw\nclick right\nwait-for creature-owner wolf != none");
        // Releases the wolf from standing still, as it couldn't defend anybody otherwise.
        wolf.ChangeState(CreatureSystem.idleState);
        var spider = Spawn("spider", Ahead(12));
        // Either death ends the wait, and the check below tells which one it was.
        RunUntil(() => spider.isDead || Player.isNetDied);
        Assert.Equal((false, VisibleState.Tamed), (Player.isNetDied, wolf.visibleState));
    }

    [Fact]
    public void A_bought_dog_defends_its_owner()
    {
        // Switched off so that the spider's death is the dog's work and not the player's.
        SettingsManager.AutoAttack = false;
        EnterSurvival();
        Drive("pet dog\nwait-for creature-state dog = Tamed");
        var spider = Spawn("spider", Ahead(12));
        RunUntil(() => spider.isDead || Player.isNetDied);
        Assert.False(Player.isNetDied);
    }

    [Theory]
    [InlineData("elephant")]
    [InlineData("moose")]
    [InlineData("rhino")]
    [InlineData("tyrannosaurusRex")]
    public void A_player_who_has_walked_into_a_giant_hits_and_feeds_it(string kind)
    {
        EnterSurvival();
        var giant = SpawnStill(kind, PlayerCell);
        // Along its length, so that an aim at the ground leaves it through the feet.
        giant.RotationY = 0;
        // One aim ahead, one behind and one into the ground. All start inside the giant, so a hit
        // must count in each direction.
        foreach (var target in (string[])["~ ~1 ~9", "~1 ~ ~-5", "~ ~-1 ~2"])
        {
            // The last hit has pushed it away.
            (giant.Position, giant.worldVelocity) = (Player.Transform.Position, default);
            var health = giant.creatureStats.health;
            Drive($"aim {target}\nwait 0.5\nclick left\nwait 0.1");
            Assert.True(giant.creatureStats.health < health, $"a hit towards {target} misses");
        }

        // One's own creature is not in the way of work.
        giant.SetOwner(Player);
        (giant.Position, giant.worldVelocity) = (Player.Transform.Position, default);
        Drive("set-block ~ ~1 ~2 dirt\naim ~ ~1 ~2\nhold left 2\nexpect block ~ ~1 ~2 = air");
    }

    [Fact]
    public void A_pet_that_was_hit_stays_with_its_owner_and_an_area_attack_spares_it()
    {
        EnterSurvival();
        var wolf = SpawnStill("wolf", Ahead(2));
        AimAt(wolf);
        // The first piece tames the wolf. The second click must not use up another, because the
        // wolf is healthy: 4 pieces stay in the hand.
        Drive("give meatRaw 5\nclick right\nwait-for held = meatRaw 4\nclick right\nwait 0.3\nexpect held = meatRaw 4");
        wolf.ChangeState(CreatureSystem.idleState);
        Drive("wait-for creature-state wolf = Tamed\nhit wolf 1\nwait-for creature-state wolf = Damaged\nwait-for creature-state wolf = Tamed\nwait 3\nexpect creature-state wolf = Tamed\nexpect health = 20");

        // Keeps the wolf where it is put, right behind the cow that is about to be struck.
        wolf.ChangeState(CreatureSystem.stillState);
        var (cow, health) = (SpawnStill("cow", Ahead(2)), wolf.creatureStats.health);
        // Out of the way for now, so that the ray below meets the cow and gives the point of the
        // coming hit.
        wolf.Position = cow.Position + Vector3.UnitZ * 3;
        AimAt(cow);
        Drive("wait 0.1");
        // Whichever way the two face, the wolf is behind the point that is hit, but mostly within the sword's radius.
        var hit = Local.Actions.GetHitInfo(new Ray(Player.EyePosition, Vector3.Normalize(cow.Center - Player.EyePosition))).hit;
        wolf.Position = cow.Position with { Z = hit.Point.Z + 1 };
        AimAt(cow);
        Drive("give swordBone\nwait 0.5\nclick left\nwait 0.1\nexpect creature-health cow < 12");
        Assert.Equal(health, wolf.creatureStats.health);
    }

    [Fact]
    public void A_pet_whose_owner_is_away_takes_revenge_on_nobody()
    {
        EnterSurvival();
        // Its master is a nickname that nobody in this world has, so the hit must scare the pet
        // instead of turning it on the player.
        var tyrannosaur = SpawnStill("tyrannosaurusRex", Ahead(4));
        (tyrannosaur.isPet, tyrannosaur.creatureStats.isTamed, tyrannosaur.creatureStats.masterNick) = (true, true, "Tom");
        tyrannosaur.ChangeState(CreatureSystem.idleState);
        Drive("hit tyrannosaurusRex 1\nwait-for creature-state tyrannosaurusRex = Scared\nwait 8\nexpect health = 20");
    }

    [Fact]
    public void The_food_that_tames_an_animal_heals_the_players_own_but_no_healthy_one_and_nobody_elses()
    {
        EnterSurvival();
        var dog = SpawnStill("dog", Ahead(2));
        dog.SetOwner(Player);
        dog.creatureStats.health = 1;
        AimAt(dog);
        Drive("give carrot\nclick right\nwait 0.3\n");
        Assert.Equal("Heal your animal with: Raw meat, Roast meat", Local.playerInterface.tipsView.Message);
        Drive("give meatRaw 5");
        // Starting from 1 health, four pieces bring the dog to its maximum. The click after that
        // must leave the fifth in the hand.
        foreach (var left in (int[])[4, 3, 2, 1])
            Drive($"click right\nwait-for held = meatRaw {left}\nwait 0.3");
        Assert.Equal(dog.MaxHealth, dog.creatureStats.health);
        Drive("click right\nwait 0.3\nexpect held = meatRaw 1");

        // Moves the dog aside, as the wolf takes over its cell and has to be what the player aims
        // at.
        dog.Position += Vector3.UnitX * 8;
        var wolf = SpawnStill("wolf", Ahead(2));
        (wolf.creatureStats.health, wolf.creatureStats.isTamed, wolf.creatureStats.masterNick) = (1, true, "Tom");
        AimAt(wolf);
        Drive("click right\nwait 0.3\nexpect held = meatRaw 1\nexpect creature-health wolf = 1\nexpect \"This belongs to Tom.\"");
    }

    /// <summary>
    /// Goes by the shop's own list, so a new pet that isn't friendly has to be tamable and needs
    /// food for it.
    /// </summary>
    [Fact]
    public void Every_pet_of_the_shop_that_would_turn_on_its_owner_can_be_won_back_with_food() =>
        Assert.All(GameDataBase.Instance.petsItemDataList.Select(static pet => pet.creature!).Where(static kind => kind.behaviourType != CreatureData.BehaviourType.Friendly),
            static kind => Assert.True(kind is { canBeTamed: true, foodForTamed.Length: > 0 }, kind.Name));

    /// <summary>Somebody far away could have let the lava out.</summary>
    [Fact]
    public void A_beast_that_burns_attacks_nobody()
    {
        EnterSurvival();
        var rhino = SpawnStill("rhino", Ahead(5));
        rhino.ChangeState(CreatureSystem.idleState);
        Drive("set-block ~ ~ ~5 lava");
        // The lava is taken away only once the rhino has noticed it. From then on its mood is
        // looked at after every 60 frames, 8 times in all.
        RunUntil(() => rhino.visibleState == Creature.VisibleState.Scared);
        Drive("set-block ~ ~ ~5 air");
        for (var second = 0; second < 8; second++)
        {
            RunFrames(60);
            Assert.NotEqual(Creature.VisibleState.Mad, rhino.visibleState);
        }
    }

    [Fact]
    public void Whoever_falls_into_the_middle_of_a_lava_pool_runs_out_of_it()
    {
        EnterSurvival();
        Agent[] agents = [Spawn("elephant", Ahead(6)), CharacterSystem.SpawnCharacterAt(Ahead(12), CharacterDataBase.Find("robberIdle")!.id)!];
        // Each pool is 3 x 3 and has one of the two above its middle cell, so both drop in with
        // lava on all sides.
        Drive("fill ~-1 ~-1 ~5 ~1 ~-1 ~7 lava\nfill ~-1 ~-1 ~11 ~1 ~-1 ~13 lava");
        RunUntil(() => agents.All(static agent => BlockProvider.Get(agent.Cell) == BlockDataBase.LavaID));
        RunFrames(4 * 60);
        // The farther pool ends 13 blocks ahead, so more than 14 from the player's cell is clear
        // of both.
        Assert.All(agents, agent => Assert.True(!agent.isDead && agent.GetHorizontalDistance(PlayerCell) > 14, $"{agent.Position}"));
    }

    [Fact]
    public void A_beast_that_has_been_led_far_away_attacks_only_whoever_hits_it()
    {
        EnterSurvival();
        // Spawned 70 blocks farther on and then moved, which makes it a wolf far from its home
        // without anybody having to lead it.
        var wolf = Spawn("wolf", Ahead(6) + new Vector3Int(0, 0, 70));
        wolf.Position = Ahead(6);
        Drive("wait 6\nexpect health = 20");
        Drive("hit wolf 1\nwait-for health < 20");
    }

    /// <summary>Somebody in the sky could drop them.</summary>
    [Fact]
    public void Beasts_and_robbers_die_of_a_deep_fall_and_pets_and_birds_do_not()
    {
        EnterSurvival();
        Agent[] fallen = [Spawn("wolf", Ahead(6) + Vector3Int.Up * 20), CharacterSystem.SpawnCharacterAt(Ahead(12) + Vector3Int.Up * 20, CharacterDataBase.Find("robberIdle")!.id)!];
        // One exception each: a wolf that gets an owner before it lands, a wolf that falls from
        // only 7 blocks, and a bird.
        Creature[] unhurt = [Spawn("wolf", Ahead(9) + Vector3Int.Up * 20), Spawn("wolf", Ahead(15) + Vector3Int.Up * 7), Spawn("eagle", Ahead(18) + Vector3Int.Up * 20)];
        unhurt[0].SetOwner(Player);
        RunUntil(() => fallen.All(static agent => agent.isDead));
        Assert.All(unhurt, static creature => Assert.False(creature.isDead));
    }

    [Fact]
    public void Lava_burns_on_for_five_seconds_and_difficulty_scales_health()
    {
        EnterSurvival();
        // Set before the cow is spawned, whose health is then 36 instead of 12.
        WorldEntity.Instance!.difficulty = WorldDifficulty.Hard;
        var cow = SpawnStill("cow", Ahead(5));
        Assert.Equal(36, cow.creatureStats.health);
        Drive("set-block ~ ~ ~5 lava");
        RunUntil(() => cow.creatureEntity!.IsBurning);
        // Removed as soon as the cow burns, so that the loss comes from the burning that goes on:
        // 12 to 14 of the 36.
        Drive("set-block ~ ~ ~5 air");
        RunUntil(() => !cow.creatureEntity!.IsBurning);
        Assert.InRange(cow.creatureStats.health, 22, 24);
    }
}
