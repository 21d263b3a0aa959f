/*
 * Spawns creatures for tests by the name of their kind, which CreatureDataBase must know;
 * SpawnStill changes the state right after spawning, before another frame runs.
 */
namespace Tamberlyn.Game.Tests;

static class TestCreatures
{
    public static Creature Spawn(string kind, Vector3Int cell) => CreatureSystem.SpawnCreatureAt(cell, CreatureDataBase.Find(kind)!.id)!;

    /// <summary>Spawns a creature that neither wanders nor reacts.</summary>
    public static Creature SpawnStill(string kind, Vector3Int cell)
    {
        var creature = Spawn(kind, cell);
        creature.ChangeState(CreatureSystem.stillState);
        return creature;
    }
}
