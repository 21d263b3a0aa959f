namespace Tamberlyn.Game;

/// <summary>The animals and monsters that stand in the chunk.</summary>
public sealed partial class Chunk
{
    List<Creature>? _creatures;

    /// <summary>Counts the times that they were switched on or off: the last one holds, also while an earlier one still goes through the list.</summary>
    int creatureSwitches;

    public bool isCreatureDataCreated;
    public bool isCreatureDataCreatedAgressive;

    /// <summary>The save holds creatures of this chunk.</summary>
    public bool isCreatureSaveDictionaryContainsKey;
    public bool isCreatureDataLoaded;

    /// <summary>Switching them on or off has to be tried again.</summary>
    public bool isCreatureActivateQueued;

    /// <summary>Lock the list to change it or to walk it off the main thread.</summary>
    public List<Creature> creatures => TakeList(ref _creatures);

    public bool IsCreatureDataReady => isCreatureDataCreated || isCreatureSaveDictionaryContainsKey && isCreatureDataLoaded;

    /// <summary>The creature of the chunk's cave, or null; the same for every player.</summary>
    public CreatureData? ChooseCreature()
    {
        if (WorldData.Instance?.caveData is not { } cave)
            return null;
        var random = new SeededRandom(caveSeed);
        if ((int)(cave.creatureProbability * 100) < random.Next(0, 100))
            return null;
        var total = (int)(cave.creatures.Sum(entry => entry.probability) * 100);
        var draw = random.Next(0, total);
        var sum = 0;
        foreach (var entry in cave.creatures)
        {
            sum += (int)(entry.probability * 100);
            if (draw < sum)
                return entry.obj;
        }
        return null;
    }

    /// <summary>Puts a creature into the chunk that holds the position.</summary>
    public static void TryAddCreatureToNode(CreatureData? creatureData, Vector3Int position)
    {
        if (creatureData is null || WorldEntity.Instance is not { isGenerateAnimals: true })
            return;
        if (ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { } chunk || creatureData.CreateCreature(position, 0) is not { } creature)
            return;
        chunk.AddCreature(creature);
        chunk.isCreatureDataCreated = true;
    }

    public void AddCreature(Creature? creature)
    {
        if (creature is null)
            return;
        lock (creatures)
            creatures.Add(creature);
    }

    public void RemoveCreature(Creature? creature)
    {
        if (creature is null || _creatures is not { } list)
            return;
        lock (list)
            list.Remove(creature);
    }

    /// <summary>Brings the chunk's creatures to life, one after another; those that come meanwhile wait for the next time.</summary>
    public void ActivateCreatures() => ActivateCreaturesAsync().Forget();

    public void DeactivateCreatures()
    {
        creatureSwitches++;
        isCreatureActivateQueued = !IsCreatureDataReady;
        if (isCreatureActivateQueued)
            return;
        foreach (var creature in Copy(_creatures))
            CreatureSystem.RemoveActiveCreature(creature, isAlsoHide: true);
    }

    async Task ActivateCreaturesAsync()
    {
        var waiting = Copy(_creatures);
        if (!IsCreatureDataReady || waiting.Length == 0)
        {
            isCreatureActivateQueued = true;
            return;
        }
        var (switches, work) = (++creatureSwitches, WorldWork.Current);
        foreach (var creature in waiting)
        {
            var completion = new TaskCompletionSource<bool>();
            CreatureSystem.AddActiveCreature(creature, completion);
            await completion.Task;
            if (switches != creatureSwitches || work.IsOver)
                return;
        }
        isCreatureActivateQueued = false;
    }

    static List<T> TakeList<T>(ref List<T>? list) => list ?? Interlocked.CompareExchange(ref list, [], null) ?? list;

    /// <summary>Generation adds to the lists while the main thread walks them.</summary>
    static T[] Copy<T>(List<T>? list)
    {
        if (list is null)
            return [];
        lock (list)
            return [.. list];
    }
}
