/*
 * Checks that villagers and traders live in generated worlds and come back from a save exactly
 * once. The tests enter a world, go to a village or camp, wait until its inhabitants are active,
 * and often leave and enter again under the same name to load the save. Villagers are tied to
 * their village by the corner of its territory, which they carry as minAreaSize. The counts are
 * taken from the village's plan, so they hold for whatever the seed generates.
 */
namespace Tamberlyn.Game.Tests.Core.Characters;

public sealed class VillageLifeTests : RealGameTest
{
    /// <summary>
    /// Also used by SharedVillagerTests, so a change of the seed or biome changes the village there
    /// too.
    /// </summary>
    public const string VillageWorld = "seed=7 size=small biome=MixedForest animals=false";

    [Fact]
    public void A_generated_village_lives_through_a_day_and_a_night_and_is_not_populated_twice()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld(VillageWorld + " name=Village");
        Drive("goto-village");
        var village = VillageSystemStandard.Instance!.villageSystem.villages[0];
        var corner = village.occupiedTerritory.posCorner.ToV3Int();
        var count = village.characters.Count;
        RunUntil(() => FindVillagers().Count == count, () => $"{FindVillagers().Count} of {count} villagers are active");
        var all = FindVillagers();
        // A trader must stand directly behind its stall, with a barrel or chest in the next cell
        // towards -z.
        Assert.All(all.Where(static character => character.visualState == CharacterState.Trader), static trader =>
            Assert.True(BlockProvider.GetData(trader.Cell.X, trader.Cell.Y, trader.Cell.Z - 1) is { Name: "barrel" or "chest" }, $"{trader.data.Name} stands at {trader.Position}"));
        var traveled = all.ToDictionary(static character => character, static _ => 0f);
        HashSet<CharacterState> states = [];
        List<string> errors = [];

        // The clock is set ahead, so that a whole day passes in these seconds.
        const int Seconds = 180;
        for (var second = 0; second < Seconds; second++)
        {
            // Starts at 0.3 and wraps at 1, so that second 60 is about 0.63, second 126 is 0 and
            // the last is just short of 0.3 again.
            LightDayNight.Instance!.realtimeCurrent = (0.3f + (float)second / Seconds) % 1;
            // At this time of the day at least three quarters of the villagers have to be near the
            // square.
            if (second == Seconds / 3)
                Assert.InRange(all.Count(character => character.GetHorizontalDistance(village.Square!.Center) < 16), all.Count * 3 / 4, all.Count);
            var before = all.ConvertAll(static character => character.Position);
            // Fifteen frames of a fifteenth of a second make one second for the villagers.
            RunFrames(15, 1 / 15.0);
            foreach (var (character, start) in all.Zip(before))
            {
                traveled[character] += character.GetHorizontalDistance(start);
                states.Add(character.visualState);
                // A villager may not be inside blocks, more than 12 blocks outside its area, or
                // missing from the list of its chunk. Failures are collected, so that one run
                // shows them all.
                if (character.IsInsideBlocks() || character.GetHorizontalDistance(character.stats.ClampToArea(character.Position)) > 12
                    || !character.chunk!.characters.Contains(character))
                    errors.Add($"{character.data.Name} at {character.Position} in {character.visualState} after {second} s");
            }
        }

        Assert.Empty(errors);
        Assert.Superset(new HashSet<CharacterState> { CharacterState.Idle, CharacterState.Wander, CharacterState.Eat, CharacterState.Trader }, states);
        // The comparison with 5 is made first. Traders must have traveled less than 5 blocks in
        // all and everyone else at least 5.
        Assert.Empty(all.Where(character => traveled[character] < 5 != (character.visualState == CharacterState.Trader))
            .Select(character => $"{character.data.Name} at {character.Position} traveled {traveled[character]}"));

        var looks = DescribeLooks();
        LeaveWorld();
        EnterWorld("name=Village");
        // Accepts more villagers than before, so that a village populated twice fails at the
        // comparison of looks and not by waiting forever.
        RunUntil(() => FindVillagers().Count >= all.Count);
        // Gives surplus villagers time to appear before the comparison.
        RunFrames(60);
        Assert.Equal(looks, DescribeLooks());
        // Whoever is killed comes back to the stall.
        Assert.All(FindVillagers().Where(static character => character.data.IsStanding), static trader => Assert.Equal(trader.Cell, trader.GetNewSpawnPos()));

        List<Character> FindVillagers() => [.. CharacterSystem.AllActiveCharacters.Where(character => character.stats.minAreaSize == corner)];

        // Sorted, because the order in which villagers become active can differ after loading.
        string[] DescribeLooks() => [.. FindVillagers().Select(static character => $"{character.data.Name} {string.Join('/', character.entity!.characterSMR.GetSkinIndexes())}").Order()];
    }

    /// <summary>The village first comes into view, without its villagers, and then into the distance at which they live.</summary>
    [Fact]
    public void Saved_villagers_are_back_when_the_player_returns_from_afar()
    {
        SettingsManager.ViewDistance = 10;
        EnterWorld("seed=7 size=small biome=MixedForest name=Village");
        Drive("goto-village");
        var home = PlayerCell;
        var count = VillageSystemStandard.Instance!.villageSystem.villages[0].characters.Count;
        RunUntil(() => CountVillagers() == count, () => $"{CountVillagers()} of {count} villagers are active");
        // Goes 112 blocks along x towards the middle of the world, so that the target is never
        // beyond its edge.
        Drive($"teleport {home.X + (home.X < WorldConstants.WorldBlockSizeX / 2 ? 112 : -112)} 90 {home.Z}");
        LeaveWorld();
        EnterWorld("name=Village");
        // The home chunk must be there while the player is still away, or the villagers would load
        // together with it and the case would not occur.
        RunUntil(() => ChunkProvider.SafeGet(home.X, home.Y, home.Z)!.isSpawned);
        Drive($"teleport {home.X} {home.Y} {home.Z}");
        RunUntil(() => CountVillagers() == count, () => $"{CountVillagers()} of {count} villagers are active");

        // Looks the village up at each call, because entering the world again can replace it.
        int CountVillagers() => CharacterSystem.AllActiveCharacters.Count(character => character.stats.minAreaSize == VillageSystemStandard.Instance!.villageSystem.villages[0].occupiedTerritory.posCorner.ToV3Int());
    }

    [Fact]
    public void A_trader_lives_in_a_camp_and_is_saved_once()
    {
        // The first round generates the camp and the second loads it by name, so a trader saved
        // and also created anew would be found twice.
        foreach (var options in (string[])["seed=1 size=small biome=Taiga animals=false name=Camp", "name=Camp"])
        {
            EnterWorld(options);
            var camp = ChunkProvider.Chunks!.OfType<Chunk>().SelectMany(StructureBuilder.GetPlacedStructures).First(static placed => placed.Data.Name == "trapperCamp").Anchor;
            // The trader wanders, also while the world is left.
            Drive($"teleport {camp.X} 100 {camp.Z}\nwait-for villager-distance armorsTraderIdle < 40\nwait 3");
            Assert.Single(CharacterSystem.AllActiveCharacters, static villager => villager.data.Name == "armorsTraderIdle");
            LeaveWorld();
        }
    }

    [Fact]
    public void A_villager_that_walks_into_a_chunk_first_does_not_keep_its_saved_ones_asleep()
    {
        EnterWorld();
        // The middle of a chunk, 8 of 16, keeps both villagers clearly inside it.
        var (data, cell) = (CharacterDataBase.Find("citizenIdle")!, PlayerCell with { X = 8, Z = 8 });
        var chunk = ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!;
        WorldEntity.Instance!.SavedInhabitants.characterSaveDictionary[chunk.position] = [CharacterSpawner.CreateStats(data, cell, 0)];
        // Marks the chunk as one that has saved villagers to load, which LoadCharacterData below
        // has to do.
        chunk.isCharacterDataCreated = chunk.isCharacterSaveDictionaryContainsKey = true;
        chunk.AddCharacterInPlace(CharacterSpawner.CreateCharacter(data, CharacterSpawner.CreateStats(data, cell, 0), chunk));
        // The chunk is activated with only the newcomer in it. The saved villager, loaded
        // afterwards, must queue the activation once more.
        chunk.ActivateCharacters();
        ChunkGeneration.LoadCharacterData(chunk);
        Assert.Equal((2, true), (chunk.characters.Count, chunk.isCharacterActivateQueued));
    }

    /// <summary>The mirrors here are bare records, so the village must end up with exactly the other villagers.</summary>
    [Fact]
    public void A_new_master_creates_only_the_villagers_that_it_has_no_mirror_of_from_the_plan_and_from_the_save()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld("seed=7 size=medium biome=MixedForest animals=false name=Village");
        // The farthest village is taken, so that its villagers have not been created yet when the
        // test begins.
        var village = VillageSystemStandard.Instance!.villageSystem.villages.MaxBy(static village => Vector3.Distance(village.cornerBlock, PlayerCell))!;
        var (corner, center, start) = (village.occupiedTerritory.posCorner.ToV3Int(), village.occupiedTerritory.posCenter.ToV3Int(), PlayerCell);
        var expected = village.characters.FindAll(static planned => VillageSystemStandard.HasPendingCharacters(ChunkProvider.SafeGet(planned.pos.X, planned.pos.Y, planned.pos.Z)!));
        // Makes sure that all planned villagers are still pending, since the test shows nothing
        // about those already created.
        Assert.Equal(village.characters, expected);

        // This visit creates the villagers from the plan, and the one after loading creates them
        // from the save.
        TakeOverTwoAndVisit();
        // Returns to the start before leaving, so that the saved world does not begin inside the
        // village.
        Drive($"teleport {start.X} {start.Y} {start.Z}");
        LeaveWorld();
        EnterWorld("name=Village");
        TakeOverTwoAndVisit();

        void TakeOverTwoAndVisit()
        {
            // Removes the last two expected villagers as if mirrors of them existed already. The
            // list shrinks with each visit, so the second one takes over two others.
            WorldEntity.Instance!.SavedInhabitants.RemoveCopiesOf(expected[^2..].Select(planned => new CharacterStats { id = planned.data.id, position = planned.pos, minAreaSize = corner }));
            expected = expected[..^2];
            Drive($"teleport {center.X} {VillageSystem.GetSurface(center.X, center.Z) + 12} {center.Z}");
            RunUntil(() => FindKinds().Length >= expected.Count, () => $"{FindKinds().Length} of {expected.Count} villagers are active");
            // Waits on, so that a villager created too many would be counted.
            RunFrames(60);
            Assert.Equal(expected.Select(static planned => planned.data.id).Order(), FindKinds());
        }

        // Compares sorted ids with repeats kept, so that both a missing and a doubled villager
        // show.
        int[] FindKinds() => [.. CharacterSystem.AllActiveCharacters.Where(character => character.stats.minAreaSize == corner).Select(static character => character.data.id).Order()];
    }
}
