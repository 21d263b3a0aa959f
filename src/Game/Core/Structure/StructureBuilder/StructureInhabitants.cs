/*
 * Puts characters and creatures into the world by two routes. AddInhabitants walks a structure's
 * own lists and spawns each entry through the TryAdd methods, which flag the chunk where the entry
 * ended up. The GetRandom methods spawn nothing: through RollCreature they pick an id from the
 * world's biome for the caller to use. Both routes need WorldEntity.Instance to be set.
 */
namespace Tamberlyn.Game;

/// <summary>Spawns the villagers and creatures of structures and open terrain.</summary>
static class StructureInhabitants
{
    extension(StructureBuilder)
    {
        public static void TryAddCharacterToStructureChunk(CharacterData? character, Vector3Int position)
        {
            // The flags go to the chunk of the spawned character, which need not be the one being
            // built. A result without a chunk only logs the error.
            if (CharacterSpawner.GenericSpawnCharacter(character, position, 0) is { chunk: { } chunk })
                // The chunk may be active already.
                chunk.isCharacterDataCreated = chunk.isCharacterActivateQueued = true;
            else
                Log.Error("Null character");
        }

        public static void TryAddCreatureToStructureChunk(CreatureData? creature, Vector3Int position)
        {
            // A missing creature is skipped silently, while a failed spawn is logged.
            if (creature is null)
                return;
            if (CreatureData.CreateCreature(creature.id, position, 0) is { chunk: { } chunk } created)
            {
                chunk.AddCreature(created);
                chunk.isCreatureDataCreated = chunk.isCreatureActivateQueued = true;
            }
            else
                Log.Error("Null creature");
        }

        /// <summary>The id of a random animal or bird for a land position, or -1 if none spawns.</summary>
        internal static int GetRandomCreatureId(Chunk chunk, int y) =>
            RollCreature(chunk, y > PerlinNoise.WaterLevel, static creature => creature.creatureType is CreatureData.CreatureType.Animal or CreatureData.CreatureType.Bird);

        internal static int GetRandomWaterCreatureId(Chunk chunk) =>
            RollCreature(chunk, true, static creature => creature.creatureType == CreatureData.CreatureType.Fish);

        /// <summary>Spawns the structure's inhabitants, unless the save already has them.</summary>
        internal static void AddInhabitants(Chunk chunk, StructureData structure, Vector3Int position)
        {
            var world = WorldEntity.Instance!;
            // Either the loaded flag or the save's record is enough to skip the villagers, or they
            // would be spawned twice. An empty list leaves the chunk unflagged.
            if (world.isGenerateCharacters && structure.characterList.Length > 0 && !chunk.isCharacterDataLoaded && !world.SavedInhabitants.HasSavedCharactersAt(chunk.position))
            {
                foreach (var entry in structure.characterList)
                    TryAddCharacterToStructureChunk((CharacterData?)entry.character, CharacterSpawner.AvoidTrunk(position));
                // They may stand in another chunk, but the save must know that this one has had its villagers.
                chunk.isCharacterDataCreated = true;
            }
            if (world.isGenerateAnimals && !chunk.isCreatureDataLoaded && !world.SavedInhabitants.HasSavedCreaturesAt(position))
                foreach (var creature in structure.creatureList)
                    TryAddCreatureToStructureChunk((CreatureData)creature, position);
        }

        static int RollCreature(Chunk chunk, bool isValidPosition, Func<CreatureData, bool> filter)
        {
            var biome = WorldEntity.Instance!.biome;
            // The density roll comes before isValidPosition, so it is made even where the position
            // is refused. For land creatures, y equal to WaterLevel is refused.
            if (WorldData.Instance is not { hasCreatures: true } || biome.creatures.Count == 0
                || !ProbabilityUtil.GetDensityProbability(biome.creaturesDensity, chunk.randomCreature) || !isValidPosition)
                return -1;
            var index = ProbabilityUtil.GetObjectProbabilityIndex(biome.creatures, chunk.randomCreature, kind => filter((CreatureData)kind));
            // The index is a place in the biome's list, not an id: 2 returns the id of
            // biome.creatures[2].obj.
            return index < 0 ? -1 : biome.creatures[index].obj.id;
        }
    }
}
