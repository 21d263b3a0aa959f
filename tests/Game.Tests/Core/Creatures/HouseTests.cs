/*
 * Checks where animals and respawning players end up around buildings. Two tests generate a
 * village from a fixed seed and inspect the blocks near animals or under respawn points, once the
 * chunks are drawn and the coroutine queue is idle. The other two build a simple shelter or wall
 * near the player and watch how spawned animals move around it.
 */
using static Tamberlyn.Game.Tests.TestCreatures;

namespace Tamberlyn.Game.Tests.Core.Creatures;

/// <summary>Who appears in houses and goes into them.</summary>
public class HouseTests : SurvivalTest
{
    [Fact]
    public void A_village_is_generated_without_animals_in_its_houses_or_on_their_roofs()
    {
        StartInLobby();
        var biome = WorldData.Instance!.biomeList.First(static biome => biome.Name == "mixedForest");
        var density = biome.creaturesDensity;
        // The biome belongs to the shared world data, so the density is put back in the finally
        // block, or later tests would get the crowd too.
        biome.creaturesDensity = 0.05f;
        try
        {
            SettingsManager.ViewDistance = 4;
            EnterWorld("seed=7 size=small biome=MixedForest");
            Drive("goto-village");
            RunUntil(static () => WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork);
        }
        finally
        {
            biome.creaturesDensity = density;
        }
        var animals = CreatureSystem.AllActiveCreatures.Where(static creature => creature is { IsBird: false, IsFish: false }).ToList();
        Assert.True(animals.Count > 100);
        // Looks from one cell below the animal to six above it. A solid block that is not natural
        // counts as the floor or roof of a house.
        var count = animals.Count(static animal => Enumerable.Range(-1, 8).Any(height => BlockDataBase.Get(Agent.GetBlock(animal.Cell + Vector3Int.Up * height))
            is { category: not InventoryCategory.Natural, passability: BlockPassability.NotPassable }));
        // In such a crowd, some have been pushed under the eaves already.
        Assert.True(count <= 5, $"{count} of {animals.Count}");
    }

    [Fact]
    public void A_player_respawns_on_the_ground_and_not_on_a_roof_or_a_tree()
    {
        EnterSurvival("seed=7 size=small biome=MixedForest mode=Survival animals=false");
        Drive("goto-village");
        RunUntil(static () => WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork);
        // Tries 300 day numbers from the same place and takes the block under the cell where the
        // player would stand.
        var ground = Enumerable.Range(0, 300).Select(static day => OpenLand.FindStandingCell(Vector3Int.CellOf(new RespawnPointFinder().Find(PlayerCell, day)!.Value)) + Vector3Int.Down)
            .Select(static cell => BlockDataBase.Get(WorldEntity.Instance!.Edits.GetExpectedBlock(cell))!);
        Assert.Empty(ground.Where(static block => block is not { category: InventoryCategory.Natural, material: not (BlockMaterial.Grass or BlockMaterial.Wood) }).Select(static block => block.Name));
    }

    [Fact]
    public void Animals_wander_around_an_open_hut_and_out_of_it()
    {
        EnterSurvival();
        Player.isGodMode = true;
        var corner = PlayerCell + new Vector3Int(4, 0, 4);
        // Only a roof of 6 by 6 cells, three above the ground and without walls, so the sheep can
        // walk in and out on all sides.
        Drive($"fill {corner.X} {corner.Y + 3} {corner.Z} {corner.X + 5} {corner.Y + 3} {corner.Z + 5} dirt");
        var inside = Spawn("sheep", corner + new Vector3Int(3, 0, 3));
        // Even numbers start three cells in front of the roof and odd ones three cells behind it,
        // so none is under it at first.
        var others = Enumerable.Range(0, 8).Select(i => Spawn("sheep", corner + new Vector3Int(i * 2 - 4, 0, i % 2 == 0 ? -3 : 8))).ToList();
        var (hasLeft, visits) = (false, 0);
        // Each round simulates 15 frames of 1/15 second. Eight sheep over 180 rounds give 1440
        // samples, of which at most 30 may be under the roof.
        for (var second = 0; second < 180; second++)
        {
            RunFrames(15, 1 / 15.0);
            hasLeft |= !IsUnderRoof(inside);
            visits += others.Count(IsUnderRoof);
        }
        Assert.True(hasLeft);
        // A push by another animal may move one under the edge.
        Assert.InRange(visits, 0, 30);

        // Height is ignored, so a sheep on top of the roof would count as well.
        bool IsUnderRoof(Creature creature) => creature.Cell.X >= corner.X && creature.Cell.X <= corner.X + 5 && creature.Cell.Z >= corner.Z && creature.Cell.Z <= corner.Z + 5;
    }

    [Fact]
    public void A_cow_in_a_doorway_gives_way_to_a_player_who_walks_in()
    {
        EnterSurvival();
        // A wall 11 wide and 4 high, with an opening of one by two cells that the cow fills.
        Drive("fill ~-5 ~ ~4 ~5 ~3 ~4 stone\nfill ~ ~ ~4 ~ ~1 ~4 air");
        var (doorway, cow) = (PlayerCell + new Vector3Int(0, 0, 4), Spawn("cow", PlayerCell + new Vector3Int(0, 0, 4)));
        Drive("aim ~ ~1 ~9\npress W\nwait 1.5\nrelease W");
        Assert.True(cow.GetHorizontalDistance(doorway) > 0.8f, $"it is at {cow.Position - doorway}");
    }
}
