namespace Tamberlyn.Game;

/// <summary>The animals and monsters located in the chunk.</summary>
public sealed partial class Chunk
{
    List<Creature>? _creatures;

    public bool isCreatureDataCreated { get; set => field = MarkIf(value); }
    public bool isCreatureDataCreatedAgressive { get; set => field = MarkIf(value); }

    /// <summary>The save holds creatures of this chunk.</summary>
    public bool isCreatureSaveDictionaryContainsKey { get; set => field = MarkIf(value); }
    public bool isCreatureDataLoaded;

    /// <summary>Activation or deactivation could not complete and must be retried.</summary>
    public bool isCreatureActivateQueued;

    /// <summary>Lock the list to modify it, or to enumerate it off the main thread.</summary>
    public List<Creature> creatures => GetOrCreateList(ref _creatures);

    public bool IsCreatureDataReady => isCreatureDataCreated || isCreatureSaveDictionaryContainsKey && isCreatureDataLoaded;

    internal bool HasUnloadedCreatures => isCreatureSaveDictionaryContainsKey && !isCreatureDataLoaded;

    /// <summary>Unlike <see cref="creatures"/>, this does not allocate a list.</summary>
    internal bool MayHoldCreatures => _creatures is not null || isCreatureSaveDictionaryContainsKey;

    /// <summary>Picks the creature type for the chunk's cave, or null. Seeded, so all peers agree.</summary>
    public CreatureData? ChooseCreature()
    {
        if (WorldData.Instance?.caveData is not { } cave)
            return null;
        var random = new SeededRandom(caveSeed);
        if ((int)(cave.creatureProbability * 100) < random.Next(0, 100))
            return null;
        var total = (int)(cave.creatures.Sum(entry => entry.probability) * 100);
        var roll = random.Next(0, total);
        var sum = 0;
        foreach (var entry in cave.creatures)
        {
            sum += (int)(entry.probability * 100);
            if (roll < sum)
                return entry.obj;
        }
        return null;
    }

    /// <summary>Puts a creature into the chunk that holds the position.</summary>
    public static void TryAddCreatureToNode(CreatureData? creatureData, Vector3Int position)
    {
        if (creatureData is null || WorldEntity.Instance is not { isGenerateAnimals: true } world || world.HasSavedCreaturesAt(position))
            return;
        if (ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { } chunk || CreatureData.CreateCreature(creatureData.id, position, 0) is not { } creature)
            return;
        chunk.AddCreature(creature);
        chunk.isCreatureDataCreated = true;
    }

    /// <summary>A guest keeps none: what its generation creates would duplicate its mirrors if it became the master.</summary>
    public void AddCreature(Creature? creature)
    {
        if (creature is null || NetworkManager.IsClient)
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

    /// <summary>Stays queued while the chunk has no creatures, because generation may still add some.</summary>
    public void ActivateCreatures()
    {
        var waiting = CopyLocked(_creatures);
        isCreatureActivateQueued = !IsCreatureDataReady || waiting.Length == 0;
        if (isCreatureActivateQueued)
            return;
        foreach (var creature in waiting)
            CreatureSystem.AddActiveCreature(creature);
    }

    public void DeactivateCreatures()
    {
        isCreatureActivateQueued = !IsCreatureDataReady;
        if (isCreatureActivateQueued)
            return;
        foreach (var creature in CopyLocked(_creatures))
            CreatureSystem.RemoveActiveCreature(creature, isAlsoHide: true);
    }

    List<T> GetOrCreateList<T>(ref List<T>? list)
    {
        MarkIf(list is null);
        return list ?? Interlocked.CompareExchange(ref list, [], null) ?? list;
    }

    /// <summary>Tells the world that saves must look at this chunk's inhabitants. Returns its argument.</summary>
    bool MarkIf(bool hasState)
    {
        if (hasState)
            WorldEntity.Instance?.MarkInhabitantState(id);
        return hasState;
    }

    /// <summary>Copies under the lock, because generation adds to the lists while the main thread enumerates them.</summary>
    static T[] CopyLocked<T>(List<T>? list)
    {
        if (list is null)
            return [];
        lock (list)
            return [.. list];
    }
}
