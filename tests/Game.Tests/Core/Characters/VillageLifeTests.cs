namespace Tamberlyn.Game.Tests;

public sealed class VillageLifeTests : RealGameTest
{
    public const string VillageWorld = "seed=7 size=small biome=MixedForest animals=false";

    [Fact]
    public void A_generated_village_lives_through_a_day_and_a_night_and_is_not_populated_twice()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld(VillageWorld + " name=Village");
        Drive("goto-village");
        var village = VillageSystemStandard.Instance!.villageSystem.villages[0];
        var corner = village.occupiedTerritory.posCorner.ToV3Int();
        RunUntil(() => FindVillagers().Count == village.characters.Count, () => $"{FindVillagers().Count} of {village.characters.Count} villagers are active");
        var all = FindVillagers();
        var traveled = all.ToDictionary(static character => character, static _ => 0f);
        HashSet<CharacterState> states = [];
        List<string> faults = [];

        // The clock is set ahead, so that a whole day passes in these seconds.
        const int Seconds = 180;
        for (var second = 0; second < Seconds; second++)
        {
            LightDayNight.Instance!.realtimeCurrent = (0.3f + (float)second / Seconds) % 1;
            var before = all.ConvertAll(static character => character.Position);
            RunFrames(15, 1 / 15.0);
            foreach (var (character, start) in all.Zip(before))
            {
                traveled[character] += character.GetHorizontalDistance(start);
                states.Add(character.visualState);
                if (character.IsInsideBlocks() || character.GetHorizontalDistance(character.stats.ClampToArea(character.Position)) > 12
                    || !character.chunk!.characters.Contains(character))
                    faults.Add($"{character.data.Name} at {character.Position} in {character.visualState} after {second} s");
            }
        }

        Assert.Empty(faults);
        Assert.Superset(new HashSet<CharacterState> { CharacterState.Idle, CharacterState.Wander, CharacterState.Eat, CharacterState.Trader }, states);
        Assert.Empty(all.Where(character => traveled[character] < 5 != (character.visualState == CharacterState.Trader))
            .Select(character => $"{character.data.Name} at {character.Position} traveled {traveled[character]}"));

        var looks = DescribeLooks();
        LeaveWorld();
        EnterWorld("name=Village");
        RunUntil(() => FindVillagers().Count >= all.Count);
        RunFrames(60);
        Assert.Equal(looks, DescribeLooks());

        List<Character> FindVillagers() => [.. CharacterSystem.AllActiveCharacters.Where(character => character.stats.minAreaSize == corner)];

        string[] DescribeLooks() => [.. FindVillagers().Select(static character => $"{character.data.Name} {string.Join('/', character.entity!.characterSMR.GetSkinIndexes())}").Order()];
    }
}
