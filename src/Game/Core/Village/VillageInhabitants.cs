namespace Tamberlyn.Game;

/// <summary>Spawns the villagers that a village has planned.</summary>
static class VillageInhabitants
{
    extension(VillageSystemStandard)
    {
        /// <summary>Spawns the villagers planned for the chunk and confines them to their village.</summary>
        public static void SpawnCharacters(Chunk chunk)
        {
            if (chunk.isCharacterDataCreated || VillageSystemStandard.Instance?.villageSystem is not { } system || system.GetVillageChunk(chunk.id) is not { characters.Count: > 0 } plan)
                return;
            foreach (var planned in plan.characters)
                if (CharacterSpawner.GenericSpawnCharacter((CharacterData)planned.data, CharacterSpawner.AvoidTrunk(planned.pos), planned.rotationY) is { } character)
                {
                    LimitCharacterArea(character, system.GetVillageTerritory(planned.pos));
                    // It may stand in a neighboring chunk that is active already.
                    character.chunk!.isCharacterActivateQueued = true;
                }
            plan.characters.Clear();
            // After a change of master, the houses may not be built yet.
            if (plan.houses.Count == 0)
                system.RemoveVillageChunk(chunk.id);
            chunk.isCharacterDataCreated = true;
        }

        /// <summary>Removes from the plans the villagers that the previous master has spawned. The others still appear when their chunks are reached.</summary>
        public static void RemovePlannedCopiesOf(IEnumerable<CharacterStats> mirrors)
        {
            if (VillageSystemStandard.Instance?.villageSystem is not { } system)
                return;
            HashSet<Chunk> changedChunks = [];
            foreach (var stats in mirrors)
            {
                foreach (var planned in FindPlans(stats))
                    if (ChunkProvider.SafeGet(planned.pos.X, planned.pos.Y, planned.pos.Z) is { } chunk && VillageSystemStandard.HasPendingCharacters(chunk)
                        && system.GetVillageChunk(chunk.id)!.characters.Remove(planned))
                    {
                        changedChunks.Add(chunk);
                        break;
                    }
            }
            // A save records only whether a chunk is populated, so the rest of a changed plan cannot wait.
            foreach (var chunk in changedChunks)
            {
                VillageSystemStandard.SpawnCharacters(chunk);
                chunk.isCharacterDataCreated = true;
                if (chunk.observersCount > 0)
                    chunk.ActivateCharacters();
            }
        }

        /// <summary>The market square of the village that a villager belongs to.</summary>
        public static VillageStructure? FindSquare(CharacterStats stats) => FindVillage(stats)?.Square;

        /// <summary>Where a villager of that kind has its place, for example at a stall.</summary>
        public static Vector3Int? FindPlace(CharacterStats stats) => FindPlans(stats).FirstOrDefault()?.pos;

        static Village? FindVillage(CharacterStats stats) =>
            VillageSystemStandard.Instance?.villageSystem.villages.Find(village => village.occupiedTerritory.posCorner.ToV3Int() == stats.minAreaSize);

        /// <summary>The plans for villagers of that kind, the nearest first.</summary>
        static IEnumerable<VillageCharacter> FindPlans(CharacterStats stats) =>
            FindVillage(stats)?.characters.Where(planned => planned.data.id == stats.id).OrderBy(planned => Vector3.DistanceSquared(planned.pos, stats.position)) ?? Enumerable.Empty<VillageCharacter>();

        static void LimitCharacterArea(Character character, BoxShapeStruct territory)
        {
            character.stats.minAreaSize = territory.posCorner.ToV3Int();
            character.stats.maxAreaSize = (territory.posCorner + territory.fullSize).ToV3Int();
        }
    }
}
