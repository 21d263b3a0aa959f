namespace Tamberlyn.World;

/// <summary>How far the chunk's creatures and villagers have got. The game keeps them in <see cref="Creatures"/> and <see cref="Characters"/>.</summary>
public sealed partial class Chunk
{
    internal System.Collections.IList? Creatures, Characters;

    public bool isCreatureDataCreated { get; set => field = MarkIf(value); }
    public bool isCreatureDataCreatedAgressive { get; set => field = MarkIf(value); }

    /// <summary>The save holds creatures of this chunk.</summary>
    public bool isCreatureSaveDictionaryContainsKey { get; set => field = MarkIf(value); }
    public bool isCreatureDataLoaded;

    /// <summary>Activation or deactivation could not complete and must be retried.</summary>
    public bool isCreatureActivateQueued;

    public bool isCharacterDataCreated { get; set => field = MarkIf(value); }

    /// <summary>The save holds villagers of this chunk.</summary>
    public bool isCharacterSaveDictionaryContainsKey { get; set => field = MarkIf(value); }
    public bool isCharacterDataLoaded;

    /// <inheritdoc cref="isCreatureActivateQueued"/>
    public bool isCharacterActivateQueued;

    public bool IsCreatureDataReady => isCreatureDataCreated || isCreatureSaveDictionaryContainsKey && isCreatureDataLoaded;

    /// <summary>A chunk without villagers of its own is ready as soon as one has walked in or respawned there.</summary>
    public bool IsCharacterDataReady => isCharacterDataCreated
        || (isCharacterSaveDictionaryContainsKey ? isCharacterDataLoaded : Characters is not null && !VillageSystemStandard.HasPendingCharacters(this));

    internal bool HasUnloadedCreatures => isCreatureSaveDictionaryContainsKey && !isCreatureDataLoaded;

    internal bool HasUnloadedCharacters => isCharacterSaveDictionaryContainsKey && !isCharacterDataLoaded;

    /// <summary>Unlike the lists themselves, these do not allocate.</summary>
    internal bool MayHoldCreatures => Creatures is not null || isCreatureSaveDictionaryContainsKey;
    internal bool MayHoldCharacters => Characters is not null || isCharacterSaveDictionaryContainsKey;

    internal List<T> GetOrCreateInhabitants<T>(ref System.Collections.IList? list)
    {
        MarkIf(list is null);
        return (List<T>)(list ?? Interlocked.CompareExchange(ref list, new List<T>(), null) ?? list);
    }

    /// <summary>Tells the world that saves must look at this chunk's inhabitants. Returns its argument.</summary>
    bool MarkIf(bool hasState)
    {
        if (hasState)
            WorldHost.Inhabitants.MarkInhabitantState(id);
        return hasState;
    }
}
