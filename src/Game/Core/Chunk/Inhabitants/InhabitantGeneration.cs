namespace Tamberlyn.Game;

/// <summary>Spawns a chunk's initial creatures and villagers, or restores the saved ones.</summary>
static class InhabitantGeneration
{
    extension(ChunkGeneration)
    {
        public static void CreateCreatureData(Chunk chunk)
        {
            CreateCreatures(chunk, static creature => !CreatureSystem.AttacksOnSight(creature));
            chunk.isCreatureDataCreated = chunk.isCreatureActivateQueued = true;
        }

        public static void CreateCreatureDataAgressive(Chunk chunk)
        {
            CreateCreatures(chunk, CreatureSystem.AttacksOnSight);
            // The chunk's other creatures may be active already.
            chunk.isCreatureDataCreatedAgressive = chunk.isCreatureActivateQueued = true;
        }

        public static void CreateCharacterData(Chunk chunk)
        {
            try
            {
                VillageSystemStandard.SpawnCharacters(chunk);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }

        /// <summary>The flag changes under the list's lock, so that a save sees each creature exactly once.</summary>
        public static void LoadCreatureData(Chunk chunk)
        {
            lock (chunk.creatures)
            {
                if (!chunk.HasUnloadedCreatures)
                    return;
                foreach (var stats in WorldEntity.Instance!.SavedInhabitants.creatureSaveDictionary[chunk.position])
                    chunk.AddCreature(new Creature { chunk = chunk, creatureStats = stats });
                // One that has walked in may have been activated before.
                chunk.isCreatureDataLoaded = chunk.isCreatureActivateQueued = true;
            }
        }

        /// <summary>Villagers keep their saved positions: the player's edits are not applied yet, so the terrain may still be in the way.</summary>
        public static void LoadCharacterData(Chunk chunk)
        {
            lock (chunk.characters)
            {
                if (!chunk.HasUnloadedCharacters)
                    return;
                chunk.characters.AddRange(WorldEntity.Instance!.SavedInhabitants.CreateSavedCharacters(chunk));
                chunk.isCharacterDataLoaded = chunk.isCharacterActivateQueued = true;
            }
        }

        /// <summary>Spawns at most one creature per column whose surface is in the chunk, in the first free cell whose random pick passes the filter.</summary>
        static void CreateCreatures(Chunk chunk, Func<CreatureData, bool> filter)
        {
            try
            {
                for (var x = 0; x < 16; x++)
                    for (var z = 0; z < 16; z++)
                    {
                        var height = PerlinNoise.GetHeightMap(chunk.position.X + x, chunk.position.Z + z);
                        if (height >> 4 == chunk.position.Y >> 4)
                            TryCreateCreature(chunk, x, height & 15, z, filter);
                    }
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }

        static void TryCreateCreature(Chunk chunk, int x, int firstY, int z, Func<CreatureData, bool> filter)
        {
            for (var y = firstY; y < 16; y++)
            {
                var block = chunk.GetBlock(x, y, z);
                if (block is not (BlockDataBase.AirID or BlockDataBase.WaterID))
                    continue;
                // Recorded changes, such as a ready-made island, are copied into the chunk later.
                if (block == BlockDataBase.WaterID && WorldEntity.Instance!.Edits.GetExpectedBlock(chunk.position + new Vector3Int(x, y, z)) != BlockDataBase.WaterID)
                    return;
                var id = block == BlockDataBase.WaterID ? StructureBuilder.GetRandomWaterCreatureId(chunk) : StructureBuilder.GetRandomCreatureId(chunk, chunk.position.Y + y);
                if (CreatureDataBase.Get(id) is not { } picked)
                    return;
                if (!filter(picked))
                    continue;
                var cell = chunk.position + new Vector3Int(x, y, z);
                if (picked.creatureType == CreatureData.CreatureType.Animal && !OpenLand.Contains(OpenLand.FindStandingCell(cell)))
                    return;
                if (CreatureData.CreateCreature(picked.id, cell, 0) is { chunk: not null } creature)
                {
                    creature.isNewBeast = CreatureSystem.AttacksOnSight(picked);
                    chunk.AddCreature(creature);
                    return;
                }
                Log.Error("You arent assign any chunk to creature!");
            }
        }
    }
}
