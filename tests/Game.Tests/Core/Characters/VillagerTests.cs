/*
 * Drives a running game session with villagers in it and checks how they fight, flee, trade, eat,
 * swim, die, respawn and come back from a save. A test enters a world, places characters at
 * offsets from the player with Spawn, lets the game run through RunFrames, RunUntil or a Drive
 * script with one command per line, and then asserts on the live character. Changes made directly
 * on a character are followed by one of these calls, so that the game can react before the assert.
 * Where a respawn has to land in a known place, the character's minAreaSize and maxAreaSize are
 * narrowed before it is killed.
 */
using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Characters;

public sealed class VillagerTests : SurvivalTest
{
    /// <summary>
    /// xUnit builds a new instance for each test, so the static setting is put back to false before
    /// every one of them.
    /// </summary>
    public VillagerTests() => SettingsManager.AutoAttack = false;

    /// <summary>
    /// The offsets count from the player's cell at the moment of the call, at the player's own
    /// height. A kind that is not in the database throws here, at the id.
    /// </summary>
    static Character Spawn(string kind, int x, int z) => CharacterSystem.SpawnCharacterAt(PlayerCell + new Vector3Int(x, 0, z), CharacterDataBase.Find(kind)!.id)!;

    /// <summary>
    /// Sets a box of 8 cells to each side of the cell where the player is now. It does not follow a
    /// player who moves later.
    /// </summary>
    static void KeepNear(Character character) =>
        (character.stats.minAreaSize, character.stats.maxAreaSize) = (PlayerCell - new Vector3Int(8, 8, 8), PlayerCell + new Vector3Int(8, 8, 8));

    /// <summary>
    /// Joins the traits that have to survive a save into one text that can be compared. The
    /// character needs an entity, because the looks are read from its model.
    /// </summary>
    static string Describe(Character character)
    {
        var model = character.entity!.characterSMR;
        return $"{character.data.Name} {model.GetNickLabel()} {string.Join('/', model.GetSkinIndexes())}";
    }

    /// <summary>
    /// Sorted, so that two lists compare equal even if the characters are loaded in another order.
    /// </summary>
    static string[] DescribeAll() => [.. CharacterSystem.AllActiveCharacters.Select(Describe).Order()];

    /// <summary>
    /// The message is a lambda, so it names the state at the time of the failure and not the one at
    /// the start.
    /// </summary>
    static void RunUntilState(Character character, CharacterState state) =>
        RunUntil(() => character.visualState == state, () => $"{character.data.Name} is {character.visualState}, not {state}");

    [Fact]
    public void A_robber_attacks_from_the_second_night_on_and_dies_to_a_sword_and_a_save_keeps_the_villagers_and_their_looks()
    {
        EnterSurvival(SurvivalWorld + " hour=12");
        // They stand, because a sword also hits those beside its target, who would then flee out of view.
        for (var i = 0; i < 4; i++)
            Spawn("citizenIdle", -4 - i, 3).ChangeState(CharacterSystem.traderState);
        var trader = Spawn("foodsTrader", -3, -3);
        (trader.customizationStats.nickname, trader.isCustomized) = ("Pim", true);
        // The nickname and the flag above are only data; this call comes after them so that it
        // works with the new values.
        trader.ApplyCustomization();
        var robber = Spawn("robberIdle", 0, 6);
        // The baseline for the peaceful day and the peaceful first night. It is compared again
        // after both waits, and the attack is recognised by a value below it.
        var health = State.health;
        Drive("wait 8");
        Assert.Equal(health, State.health);

        LightDayNight.Instance!.realtimeCurrent = 0.9f;
        Drive("wait 8");
        Assert.True(State.health == health, "The first night is peaceful");

        // Only the day count changes; the clock still stands in the night. This separates the rule
        // about the first night from the rule about day and night.
        LightDayNight.Instance.daysPassed = 1;
        RunUntil(() => State.health < health, () => $"The robber is {robber.visualState} at {robber.Position}, the player at {Player.Transform.Position}");
        // RunUntil stops at the first loss of health, so exactly one blow of the robber's damage
        // must be missing.
        Assert.Equal((health - robber.data.damage, CharacterState.Mad), (State.health, robber.visualState));
        Drive("wait 3\nexpect villager-distance robberIdle > 0.8");

        // Both are read before the kill: the experience to measure the gain, and the body because
        // the robber outlives it and is later expected to have no entity.
        var (experience, body) = (State.exp, robber.entity!);
        Local.QuickBar.TryAdd(CreateSlot("swordIron"));
        // The condition itself strikes, once per evaluation, until the robber is dead. The ray is
        // aimed anew each time because the robber moves.
        RunUntil(() =>
        {
            var eye = Player.Transform.Position + Vector3.UnitY;
            Local.Actions.HitEntity(Local.Actions.GetHitInfo(new Ray(eye, Vector3.Normalize(robber.Center - eye))));
            return robber.isDead;
        });
        LightDayNight.Instance.realtimeCurrent = 0.5f;
        RunUntil(() => !body.Exists());
        // The player may already have picked the loot up, so either a drop in the world or copper
        // in the inventory will do.
        RunUntil(static () => DropEntity.All.Count > 0 || Read("item-count ingotCopper") != "0");
        Assert.Equal(experience + robber.data.exp, State.exp);
        // Full health shows that the same character object has respawned. It is listed in a chunk
        // again, but without an entity.
        Assert.Equal(robber.data.health, robber.stats.health);
        Assert.Contains(robber, robber.chunk!.characters);
        Assert.False(robber.HasEntity, "It respawns far from the player");

        var (before, traderPosition) = (DescribeAll(), trader.Position);
        // Four citizens who all looked alike would, together with the named trader, give just two
        // texts. More than two therefore means that at least two citizens differ.
        Assert.True(before.Distinct().Count() > 2, "Citizens differ");
        // One that dies just before the last save is not lost. Leaving takes many frames, in which it may respawn, so that must not lead away.
        (trader.stats.minAreaSize, trader.stats.maxAreaSize) = (trader.Cell, trader.Cell);
        trader.entity!.TakeDamageCharacterLPC(1000);
        // The cow gets the same treatment as the trader: pinned to its cell, killed before
        // leaving, and expected back with 12 health after loading.
        var cow = TestCreatures.Spawn("cow", PlayerCell + new Vector3Int(0, 0, 4));
        (cow.creatureStats.minAreaSize, cow.creatureStats.maxAreaSize) = (cow.Cell, cow.Cell);
        Drive("hit cow 1000\nexpect creatures = 0");
        LeaveWorld();
        EnterWorld(SurvivalWorld);
        // Characters appear over several frames, so the count is awaited first and the looks are
        // compared only then.
        RunUntil(() => CharacterSystem.CharactersCount >= before.Length, static () => string.Join(", ", DescribeAll()));
        Assert.Equal(before, DescribeAll());
        // Loading creates new objects, so the trader is looked up again by its data. Single also
        // fails if it was restored twice.
        trader = CharacterSystem.AllActiveCharacters.Single(character => character.data == trader.data);
        Assert.Equal((CharacterState.Trader, (float)trader.data.health), (trader.visualState, trader.stats.health));
        Drive("expect creature-health cow = 12");
        // The position was taken before the trader died. Its area was one cell, so the respawn
        // must bring it back to the same spot.
        Assert.True(Vector3.Distance(traderPosition, trader.Position) < 0.1f);
    }

    /// <summary>
    /// The table lists the damage dealt and the damage that arrives. The weaponsTrader loses 8 of
    /// 10 and the armorsTrader 2 of 5, while a hit of -5 must not heal: its loss is 0.
    /// </summary>
    [Fact]
    public void Each_kind_reacts_to_a_hit_by_its_nature()
    {
        EnterSurvival();
        (string Kind, int Damage, int Taken, CharacterState Reaction)[] cases =
        [
            ("citizenIdle", 3, 3, CharacterState.Scared),
            ("weaponsTrader", 10, 8, CharacterState.Trader),
            ("armorsTrader", 5, 2, CharacterState.Trader),
            ("weaponsTrader", -5, 0, CharacterState.Trader),
            ("weaponsTraderIdle", 3, 3, CharacterState.Mad),
        ];
        foreach (var (index, (kind, damage, taken, reaction)) in cases.Index())
        {
            // The index spreads the cases two cells apart along x, from 0 to 8, so that they do
            // not stand inside each other.
            var character = Spawn(kind, index * 2, 8);
            character.entity!.TakeDamageForceCharacterLPC(damage, 0, 0);
            RunFrames(20);
            Assert.Equal((kind, character.data.health - taken, reaction), (kind, (int)character.stats.health, character.visualState));
        }

        // Relies on the first case being the citizen and on characters being listed in the order
        // they were spawned.
        var citizen = CharacterSystem.AllActiveCharacters[0];
        RunUntilState(citizen, CharacterState.Care);
        // It was spawned 8 cells in front of the player, so a distance above 12 can only come from
        // running away.
        Assert.True(citizen.GetHorizontalDistance(Player.Transform.Position) > 12, "It has fled");
        RunUntil(() => citizen.stats.health == citizen.data.health);
    }

    [Fact]
    public void Eggs_and_the_console_spawn_villagers_which_arrows_and_lightning_hurt()
    {
        EnterSurvival();
        Drive("give foodsTrader\naim ~ ~-1 ~4 top\nclick right\nwait-for villager-state foodsTrader = Trader");
        // A villager from an egg is temporary: it is marked to be removed on death instead of
        // respawning.
        Assert.True(CharacterSystem.AllActiveCharacters[0].stats.destroyOnDeath);

        Local.Inventory.TryAdd(CreateSlot("arrowWood"));
        Drive("give bowWood\naim ~2 ~1 ~4\npress right\nwait-for activity = charging\naim ~ ~1 ~4\nwait 1\nrelease right\nwait-for villager-health foodsTrader < 30");
        Drive("villager armorsTrader ~8 ~ ~\nweather rain\nwait-for overcast > 0.5\nlightning ~8 ~ ~\nwait 3\nexpect villager-health armorsTrader < 40");
        // Two villagers are there already, so a total of 3 means that only one of the two commands
        // has added somebody.
        Drive("console \"add_char 200\"\nconsole \"add_char 13\"\nwait-for villager-distance citizenIdle < 2\nexpect villagers = 3");
    }

    [Fact]
    public void A_villager_does_not_fall_through_a_floor_that_is_still_being_loaded()
    {
        EnterWorld();
        var floor = PlayerCell with { X = PlayerCell.X + 4, Y = 79 };
        NetworkManager.SendUpdateBlockOthers(floor, 0, (ushort)BlockDataBase.Instance.stone.id, dropReplaced: false);
        var villager = CharacterSystem.SpawnCharacterAt(floor + Vector3Int.Up, CharacterDataBase.Find("robberIdle")!.id)!;
        var chunk = ChunkProvider.SafeGet(floor.X, floor.Y, floor.Z)!;
        // Clearing the flag and then taking the floor block away leaves the villager above air, in
        // a chunk that counts as not loaded. It must hang there for 120 frames instead of falling.
        chunk.isWasAnyBlockLoadedOnce = false;
        BlockProvider.SetAsAnyBlockFast(floor.X, floor.Y, floor.Z, BlockDataBase.AirID, chunk);
        RunFrames(120);
        Assert.True(villager.Position.Y > floor.Y);
    }

    [Fact]
    public void A_villager_that_respawns_out_of_sight_is_active_only_while_a_player_is_there()
    {
        SettingsManager.ViewDistance = 4;
        EnterSurvival();
        // The start is kept because the script below teleports the player there and back. With the
        // area reduced to home, 130 cells away, the respawn can only end there.
        var (citizen, start, home) = (Spawn("citizenIdle", 0, 5), PlayerCell, PlayerCell + new Vector3Int(-130, 0, 0));
        (citizen.stats.minAreaSize, citizen.stats.maxAreaSize) = (home, home);
        citizen.entity!.TakeDamageCharacterLPC(1000);
        RunUntil(() => citizen.Position.X < start.X - 50);
        // The villager must count as active only during the visit: 0 before the teleport, 1 at its
        // home, and 0 again after the return.
        Drive($"expect villagers = 0\nteleport {home.X} {home.Y} {home.Z}\nwait-for villagers = 1\nteleport {start.X} {start.Y} {start.Z}\nwait-for villagers = 0");
    }

    [Fact]
    public void A_peddler_greets_and_eats_and_then_holds_its_goods_again_and_keeps_a_pose()
    {
        EnterWorld();
        var peddler = Spawn("toolsTraderIdle", 0, 2);
        var (entity, model) = (peddler.entity!, peddler.entity!.characterSMR);
        // Brings the meal forward to two seconds from now, so that the test need not wait for the
        // regular period.
        peddler.eatingPeriodTime = Time.Now + 2;
        RunUntilState(peddler, CharacterState.Greeting);
        RunFrames(30);
        // The peddler stands at +z from the player, so looking back at the player is a rotation of
        // about 180.
        Assert.Equal(180, peddler.RotationY, tolerance: 20);
        Assert.NotEqual("Idle", entity.animator.GetState().Name);

        RunUntilState(peddler, CharacterState.Eat);
        Assert.IsAssignableFrom<ItemFoodData>(model.ItemInHand);
        RunUntilState(peddler, CharacterState.Idle);
        // The food only replaces the goods during the meal; afterwards the hand must hold the item
        // from the data again.
        Assert.Equal(peddler.data.itemInHand, model.ItemInHand);

        (peddler.customizationStats.poseName, peddler.customizationStats.isStill, peddler.isCustomized) = ("jig", true, true);
        peddler.ApplyCustomization();
        Drive("wait 8");
        RunUntil(() => entity.animator.GetState().Name == "jig");
        Assert.Equal(CharacterState.Trader, peddler.visualState);
        // A paused pose must stay at the given point: after 30 more frames the animation time is
        // still 0.4.
        entity.ShowPose("bow", isPaused: true, 0.4f);
        RunFrames(30);
        Assert.Equal(("bow", 0.4f), (entity.animator.GetState().Name, MathF.Round(entity.animator.GetState().NormalizedTime, 2)));
    }

    [Fact]
    public void A_citizen_swims_out_of_a_pond_and_a_trader_burns_on_after_lava()
    {
        EnterSurvival();
        // The pond is 7 by 7 cells wide and 3 deep, and the citizen is put over its middle, so it
        // has to swim to reach the ground at the player's height.
        Drive("fill ~4 ~-3 ~4 ~10 ~-1 ~10 water 15");
        var citizen = Spawn("citizenIdle", 7, 7);
        RunUntilState(citizen, CharacterState.Drown);
        RunUntil(() => citizen.isGrounded && !citizen.IsDrowning && citizen.Cell.Y == PlayerCell.Y, () => $"It is at {citizen.Position}");

        var trader = Spawn("toolsTrader", -6, 0);
        Drive("set-block ~-6 ~ ~ lava");
        RunUntil(() => trader.entity!.IsBurning);
        Drive("set-block ~-6 ~ ~ air");
        // With the lava gone and the trader moved away, the remaining loss of health comes from
        // burning alone.
        trader.Position = PlayerCell + new Vector3Int(0, 0, -9);
        RunUntil(() => !trader.entity!.IsBurning);
        // The first contact, and then one point a second for five seconds.
        Assert.InRange(trader.data.health - trader.stats.health, 6, 7);
    }

    [Fact]
    public void A_villager_who_stands_in_the_player_steps_aside()
    {
        EnterSurvival();
        var citizen = Spawn("citizenIdle", 0, 0);
        // It has nowhere else to go.
        (citizen.stats.minAreaSize, citizen.stats.maxAreaSize) = (citizen.Cell, citizen.Cell);
        // The limit is less than one cell, so it is enough to move aside within the cell that both
        // share.
        RunUntil(() => (citizen.Position - Player.Transform.Position).Length() > 0.59f, () => $"It is at {citizen.Position}");
    }

    [Fact]
    public void A_villager_turns_to_whoever_clicks_on_it()
    {
        EnterSurvival();
        var citizen = Spawn("citizenIdle", 0, 4);
        // Turns its back on the player first, so that the later rotation of 180 must come from the
        // click.
        citizen.RotationY = 0;
        Drive("wait 0.2\naim ~ ~1 ~4\nclick right");
        // Rounds to the nearest ten, as the turn need not be exact: 176 gives 180 and passes, 174
        // gives 170 and fails.
        Assert.Equal((CharacterState.Greeting, 180), (citizen.visualState, (int)MathF.Round(citizen.RotationY / 10) * 10));
    }

    [Fact]
    public void Villagers_leave_the_player_and_the_way_to_a_merchant_free()
    {
        EnterSurvival();
        var merchant = Spawn("foodsTrader", 0, 4);
        // Two rows of four, with x from -2 to 1 and z at 1 and 2, right between the player and the
        // merchant at z 4. They start in the way and get five seconds to clear it.
        var citizens = Enumerable.Range(0, 8).Select(static i => Spawn("citizenIdle", i % 4 - 2, i / 4 + 1)).ToArray();
        foreach (var citizen in citizens)
            KeepNear(citizen);
        Drive("wait 5");

        var (frames, near, blocked) = (0, 0, 0);
        for (var end = Time.Now + 60; Time.Now < end; frames++)
        {
            RunFrames();
            var ray = new Ray(Player.EyePosition, Vector3.Normalize(merchant.Center - Player.EyePosition));
            // A frame counts as blocked if the player, looking straight at the merchant's centre,
            // would use something else than the merchant.
            blocked += Local.Actions.GetUseInfo(ray).Target == merchant.entity!.boxCollider.SceneObject ? 0 : 1;
            near += citizens.Any(static citizen => citizen.GetHorizontalDistance(Player.Transform.Position) < 1.5f) ? 1 : 0;
        }
        // Both shares must stay below a twentieth: of 3600 frames, 179 may be bad and 180 may not.
        Assert.True(near < frames * 0.05f && blocked < frames * 0.05f, $"Somebody was too near in {near} of {frames} frames, and in the way in {blocked}");
    }

    [Fact]
    public void A_killed_robber_comes_back_outside_of_houses()
    {
        EnterSurvival();
        var robber = Spawn("robberIdle", 0, 5);
        (robber.stats.minAreaSize, robber.stats.maxAreaSize) = (PlayerCell - new Vector3Int(12, 9, 12), PlayerCell + new Vector3Int(12, 9, 12));
        // The roof covers x from -12 to 8 while the area reaches to 12, so only the strip from 9
        // to 12 lies under the open sky.
        Drive("fill ~-12 ~3 ~-12 ~8 ~3 ~12 plankOak");
        // Now and then, it finds no place, and stays where it has died.
        Vector3Int[] places = [.. Enumerable.Range(0, 100).Select(_ => robber.GetNewSpawnPos()).Where(place => place != robber.Cell)];
        Assert.NotEmpty(places);
        Assert.All(places, static place => Assert.InRange(place.X - PlayerCell.X, 9, 12));
        // Somebody has paved the rest.
        Drive("fill ~9 ~-1 ~-12 ~12 ~-1 ~12 plankOak");
        // With planks as ground in the open strip too, no place is left, and the method answers
        // with the robber's own cell.
        Assert.Equal(robber.Cell, robber.GetNewSpawnPos());
    }

    [Fact]
    public void A_respawn_ends_when_the_whole_area_is_protected_and_a_temporary_villager_stays_dead()
    {
        EnterSurvival();
        var (robber, temporary) = (Spawn("robberIdle", 0, 5), Spawn("citizenIdle", 3, 5));
        KeepNear(robber);
        temporary.stats.destroyOnDeath = true;
        temporary.entity!.TakeDamageCharacterLPC(1000);
        robber.entity!.TakeDamageCharacterLPC(1000);
        RunUntil(() => robber.isDead);
        // Protection starts only after the robber has died, because the hits further down show
        // that damage inside this area is not taken.
        var world = WorldEntity.Instance!;
        (world.minAdventureArea, world.maxAdventureArea) = (robber.stats.minAreaSize, robber.stats.maxAreaSize);
        Assert.True(WorldEntity.IsInsideAdventureArea(robber.Cell));

        RunUntil(() => !robber.isDead);
        // Single proves both halves at once: the robber is back, and the temporary villager has no
        // entity any more.
        Assert.Equal(robber, Assert.Single(CharacterEntity.All).character);
        Assert.DoesNotContain(temporary, temporary.chunk!.characters);
        robber.entity!.TakeDamageCharacterLPC(5);
        // A modified client skips the sender's check.
        var guestCall = new CallInfo(robber.entity.Runner, new PlayerRef(99));
        // The receiving method is private, so it is called by reflection, as if the hit came from
        // player 99. Renaming it makes the lookup return null and the test throw.
        typeof(CharacterEntity).GetMethod("OnRPC_TakeDamageCharacter", BindingFlags.Instance | BindingFlags.NonPublic)!.Invoke(robber.entity, [5, guestCall]);
        RunFrames(5);
        Assert.Equal(robber.data.health, robber.stats.health);
    }
}
