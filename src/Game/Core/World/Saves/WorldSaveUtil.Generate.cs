/*
 * Turns the world into the two records that are saved: the info record with its settings, and the
 * data record with its contents. GenerateInfSave reads live objects and is called while the
 * snapshot is taken. SafeGenerateDatSave later completes the WorldSave begun in that snapshot.
 */
namespace Tamberlyn.Game;

/// <summary>Builds the saved records from the live world.</summary>
public static partial class WorldSaveUtil
{
    /// <summary>
    /// A world without a save name gets an empty one, which SaveInfFile replaces with a generated
    /// name. The biome is stored as its position in biomeList, so the number depends on that list's
    /// order.
    /// </summary>
    public static WorldInfoSave GenerateInfSave(WorldEntity world) => new()
    {
        name = world.Saver.saveName ?? "",
        seed = world.seed,
        playerCount = world.playerCount,
        pvp = world.pvp,
        size = (byte)world.size,
        mode = (byte)world.mode,
        biome = (byte)WorldData.Instance!.biomeList.IndexOf(world.biome),
        weather = (byte)world.weather,
        blockRiversGeneration = world.blockRiversGeneration,
        type = (byte)world.type,
        difficulty = (byte)world.difficulty,
        online = world.online,
        generateTrees = world.isGenerateTrees,
        generatePlants = world.isGeneratePlants,
        generateAnimals = world.isGenerateAnimals,
        generateCharacters = world.isGenerateCharacters,
        generateStructures = world.isGenerateStructures,
        generateCaves = world.isGenerateCaves,
        generateOres = world.isGenerateOres,
        generateWater = world.isGenerateWater,
        texturePack = SessionManager.WorldTexturePack,
        spawnBots = world.spawnBots,
        generationVersion = world.generation.version,
        hasBeenOnline = SessionManager.HasBeenOnline,
    };

    /// <summary>Reads only the snapshot, so it can run on a worker.</summary>
    internal static WorldSave SafeGenerateDatSave(WorldSnapshot snapshot)
    {
        // This is the snapshot's own object, not a copy, so the steps below fill in the snapshot's
        // Data too.
        var save = snapshot.Data;
        save.blocks = BlockEdits.SafeGetBlockArray(snapshot.Blocks);
        // A state of 0 is the default, and needs saving only where it overrides a template's.
        var rotations = string.IsNullOrEmpty(save.snapshotName) ? snapshot.Rotations.Where(static pair => pair.Value != 0).ToArray() : snapshot.Rotations;
        save.rotations = BlockEdits.SafeGetRotationsArray(rotations);
        save.hiddenMap = ChunkGeneration.SafeGetHiddenMapSave(snapshot.HiddenMap);
        // Adds the collections held in the WorldState. SaveDatFile reads them back with
        // WorldState.ReadFrom and rejects the record if any entry is skipped.
        snapshot.State.WriteTo(save);
        return save;
    }
}
