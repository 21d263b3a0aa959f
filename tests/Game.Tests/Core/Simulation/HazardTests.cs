/*
 * Sets lava, dynamite and spike traps beside creatures and villagers and checks who is hurt and
 * what is left behind. Health is read before the hazard is set off, as the tests compare against
 * it. Explosions and signals are started by direct calls and then need frames to take effect.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

/// <summary>What blocks do to creatures and villagers.</summary>
public class HazardTests() : SimulationTest(FlatWorld + " mode=Survival")
{
    Creature SpawnPig(int x) => TestCreatures.SpawnStill("pig", Cell(x, 0, 0));

    Character SpawnCitizen(int x)
    {
        var citizen = CharacterSystem.SpawnCharacterAt(Cell(x, 0, 0), CharacterDataBase.Find("citizenIdle")!.id)!;
        // Keeps the citizen idle, so that they are still at the chosen cell when the hazard
        // strikes.
        citizen.idleTime = float.MaxValue;
        return citizen;
    }

    /// <summary>Lava that flowed over the stone in the same batch broke it, in each frame of a second.</summary>
    [Theory, InlineData(true, 2, 1, 51), InlineData(false, -2, -2, 79), InlineData(false, 2, 2, 73)]
    public void Lava_that_meets_water_leaves_no_stone_on_the_ground(bool isLavaFirst, int x, int z, int frames)
    {
        // The frame count sets when the second liquid arrives: 51 frames are 0.85 s, 73 about 1.22
        // s and 79 about 1.32 s, so the meeting falls at different points between ticks.
        Put(0, 0, 0, isLavaFirst ? Blocks.lava : Blocks.water);
        RunFrames(frames, 1 / 60.0);
        Put(x, 0, z, isLavaFirst ? Blocks.water : Blocks.lava);
        RunFrames(180, 1 / 60.0);
        Assert.Empty(DropEntity.All);
    }

    [Fact]
    public void Dynamite_kills_those_within_its_blast()
    {
        Put(0, 0, 0, Blocks.dynamite);
        var (pig, farPig, citizen) = (SpawnPig(2), SpawnPig(7), SpawnCitizen(-2));
        // The pig at x=7 must keep exactly this health, which marks the far side of the blast.
        var farHealth = farPig.creatureStats.health;
        RunFrames(2);
        NetworkManager.RPC_TriggerDynamite(NetworkManager.Instance!.Runner, Cell(0, 0, 0));
        RunUntil(() => At(0, 0, 0) == Blocks.air);
        Assert.Equal((true, true, farHealth), (pig.isDead, citizen.isDead, farPig.creatureStats.health));
    }

    /// <summary>Somebody would go and look, while the stranger's heap still explodes.</summary>
    [Fact]
    public void A_strangers_heap_of_dynamite_does_not_hold_back_the_rest_of_another_blast()
    {
        // Twelve charges two cells apart, far from the heap of 10 by 6 by 10, or 600 charges.
        var trench = Enumerable.Range(0, 12).Select(i => Cell(2 * i - 12, 0, -16)).ToArray();
        var heap = new CellBox(Cell(0, 0, 4), Cell(9, 5, 13)).ToArray();
        foreach (var cell in trench.Concat(heap))
            new WorldGeneration.UpdateBlock(cell, 0, BlockDataBase.DynamiteID, isHighPrio: false, dropReplaced: false).Execute();
        // The trench is lit from its own cell, the heap from two distant cells at opposite
        // corners, so the blasts come from different places.
        foreach (var (cell, lighter) in new[] { (trench[0], trench[0]), (heap[0], Cell(90, 0, 90)), (heap[^1], Cell(80, 0, 90)) })
        {
            GameTimeEventHandler.Instance!.Explosions.Explode(cell, lighter);
            RunFrames(1);
        }
        RunFrames(6);
        Assert.DoesNotContain(trench, IsLeft);
        // The heap must still be burning down, or the test would not show that the trench finished
        // ahead of it.
        Assert.Contains(heap, IsLeft);

        static bool IsLeft(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.DynamiteID;
    }

    [Fact]
    public void A_spike_trap_hurts_those_who_stand_on_it()
    {
        Put(2, -1, 0, Blocks.spikeTrap);
        Put(-2, -1, 0, Blocks.spikeTrap);
        var (pig, farPig, citizen) = (SpawnPig(2), SpawnPig(5), SpawnCitizen(-2));
        var health = (pig.creatureStats.health, citizen.stats.health);
        // Until they have landed on the traps.
        RunFrames(60);
        // Sends each signal from the cell beside a trap, one for the pig's and one for the
        // citizen's.
        MechanismsSystem.Instance!.ProceedSignal(Cell(1, -1, 0), isPressurePlate: false);
        MechanismsSystem.Instance!.ProceedSignal(Cell(-1, -1, 0), isPressurePlate: false);
        RunFrames(2);
        Assert.True(pig.creatureStats.health < health.Item1 || pig.isDead);
        Assert.True(citizen.stats.health < health.Item2 || citizen.isDead);
        Assert.False(farPig.isDead);
    }
}
