/*
 * Decides for each generation step whether a chunk still needs it, mostly by comparing what has
 * been done with the target level, and hands the work to RunStep. The checks run at once in the
 * caller, the work inside the step. Steps communicate through flags on the chunk: ores request
 * that edits be reapplied, caves request relighting. LoadAllBlocksTask therefore belongs after the
 * steps that write blocks.
 */
namespace Tamberlyn.World;

/// <summary>The block and creature generation steps, in order. Each returns a completed task if the chunk does not need it.</summary>
public static partial class ChunkGeneration
{
    /// <summary>Generates the surface terrain with its plants and structures.</summary>
    public static Task CreateBlockDataTask(Chunk chunk) =>
        chunk.isFilledBlockData || chunk.isWasPreviouslyHidden ? _EmptyTask : RunStep(chunk, CreateChunkData);

    /// <summary>
    /// A chunk without ores goes straight to the wanted level, and a simple one can be upgraded to
    /// full. A full chunk is never reduced when its target drops to Simple.
    /// </summary>
    public static Task CreateOreDataTask(Chunk chunk)
    {
        if (chunk.currentOres == Chunk.GenerationType.None && chunk.targetOres == Chunk.GenerationType.Simple)
            return RunStep(chunk, CreateOreDataSimple);
        return chunk.currentOres != Chunk.GenerationType.Full && chunk.targetOres == Chunk.GenerationType.Full ? RunStep(chunk, CreateOreData) : _EmptyTask;
    }

    public static Task CreateCaveDataTask(Chunk chunk) =>
        GenerationSettings.Current is not { isGenerateCaves: true } || chunk.currentCaves == Chunk.GenerationType.Full || chunk.targetCaves != Chunk.GenerationType.Full
            ? _EmptyTask
            : RunStep(chunk, static chunk =>
            {
                CarveCaves(chunk);
                // Makes CreateIsolatedLightTask relight a chunk that was lit before its caves were
                // carved.
                chunk.isModifiedBlockAnySource = true;
            });

    /// <summary>
    /// Skipped once isFilledBlockData is set, so it has to run before that flag is raised.
    /// </summary>
    public static Task CreateVillageDataTask(Chunk chunk) => chunk.isFilledBlockData ? _EmptyTask : RunStep(chunk, VillageSystemStandard.Build);

    public static Task CreateOrLoadCreatureDataTask(Chunk chunk)
    {
        if (chunk.currentCreatureGeneration != Chunk.GenerationType.None || chunk.targetCreatureGeneration != Chunk.GenerationType.Full)
            return _EmptyTask;
        // Marked before the checks below, so the decision is made once even if there turns out to
        // be nothing to load or create.
        chunk.currentCreatureGeneration = Chunk.GenerationType.Full;
        // Saved creatures are loaded even when the generation of animals is switched off; the
        // setting only governs new ones.
        if (!chunk.HasUnloadedCreatures && (chunk.isCreatureDataCreated || GenerationSettings.Current is not { isGenerateAnimals: true }))
            return _EmptyTask;
        return RunStep(chunk, static chunk =>
        {
            if (chunk.HasUnloadedCreatures)
                WorldHost.Inhabitants.LoadCreatures(chunk);
            // Loading does not rule out creation, so one step can do both, unlike the step for
            // characters.
            if (!chunk.isCreatureDataCreated && GenerationSettings.Current is { isGenerateAnimals: true })
                WorldHost.Inhabitants.CreateCreatures(chunk);
        });
    }

    /// <summary>Spawns the hostile creatures, which are held back on the first day.</summary>
    public static Task CreateCreatureDataAgressiveTask(Chunk chunk) =>
        !NeedsAggressiveCreatures(chunk)
            ? _EmptyTask
            : RunStep(chunk, static chunk =>
            {
                // Set when the step runs, not when it is requested; from then on
                // NeedsAggressiveCreatures is false for this chunk.
                chunk.currentCreatureAgressiveGeneration = Chunk.GenerationType.Full;
                WorldHost.Inhabitants.CreateAggressiveCreatures(chunk);
            });

    /// <summary>They arrive once in each chunk, while no player is there to see it.</summary>
    internal static bool NeedsAggressiveCreatures(Chunk chunk) =>
        chunk is { currentCreatureAgressiveGeneration: Chunk.GenerationType.None, targetCreatureAgressiveGeneration: Chunk.GenerationType.Full }
        && !chunk.isCreatureDataCreatedAgressive && (chunk.isWasPreviouslyHidden || chunk.isWasLeft)
        && !WorldHost.Peer.IsFirstDay && GenerationSettings.Current is { isGenerateAnimals: true };

    public static Task CreateOrLoadCharacterDataTask(Chunk chunk)
    {
        if (chunk.currentCharacterGeneration != Chunk.GenerationType.None || chunk.targetCharacterGeneration != Chunk.GenerationType.Full)
            return _EmptyTask;
        chunk.currentCharacterGeneration = Chunk.GenerationType.Full;
        // New characters need a chunk that has neither created any nor has an entry in the
        // character save.
        var shouldCreate = !chunk.isCharacterDataCreated && !chunk.isCharacterSaveDictionaryContainsKey && GenerationSettings.Current is { isGenerateCharacters: true };
        if (!shouldCreate && !chunk.HasUnloadedCharacters)
            return _EmptyTask;
        return RunStep(chunk, static chunk =>
        {
            // Saved characters take precedence; new ones are created only if none are waiting to
            // be loaded.
            if (chunk.HasUnloadedCharacters)
                WorldHost.Inhabitants.LoadCharacters(chunk);
            else
                WorldHost.Inhabitants.CreateCharacters(chunk);
        });
    }

    /// <summary>Applies player edits, and reapplies them whenever generation has written to the chunk since.</summary>
    public static Task LoadAllBlocksTask(Chunk chunk)
    {
        // For example, upgrading simple ores to full sets isModifiedWithGeneration in FinishOres,
        // so the next call runs LoadAllBlocks again and puts the edits back over the new layers.
        if (chunk is { isWasAnyBlockLoadedOnce: true, isModifiedWithGeneration: false })
            return _EmptyTask;
        // Saved states alone are enough to need the step, even without a saved block.
        if (chunk.IsHasLoadedBlocks || chunk.rotationsLoaded is not null)
            return RunStep(chunk, static chunk => BlockTickSystemMK2.Resume(() => LoadAllBlocks(chunk)));
        // Later edits are written directly into the chunk, with their state and effects.
        chunk.isWasAnyBlockLoadedOnce = true;
        return _EmptyTask;
    }
}
