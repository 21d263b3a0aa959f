namespace Tamberlyn.Game;

/// <summary>The animals and monsters located in a chunk.</summary>
static class ChunkCreatures
{
    /// <summary>In blocks. No beast comes with the land so near to a player.</summary>
    const float MinArrivalDistance = 32;

    extension(Chunk chunk)
    {
        /// <summary>Lock the list to modify it, or to enumerate it off the main thread.</summary>
        public List<Creature> creatures => chunk.GetOrCreateInhabitants<Creature>(ref chunk.Creatures);

        List<Creature>? CreatureList => (List<Creature>?)chunk.Creatures;

        /// <summary>Picks the creature type for the chunk's cave, or null. Seeded, so all peers agree.</summary>
        public CreatureData? ChooseCreature()
        {
            if (WorldData.Instance?.caveData is not { } cave)
                return null;
            var random = new SeededRandom(chunk.caveSeed);
            if ((int)(cave.creatureProbability * 100) < random.Next(0, 100))
                return null;
            var total = (int)(cave.creatures.Sum(entry => entry.probability) * 100);
            var roll = random.Next(0, total);
            var sum = 0;
            foreach (var entry in cave.creatures)
            {
                sum += (int)(entry.probability * 100);
                if (roll < sum)
                    return (CreatureData?)entry.obj;
            }
            return null;
        }

        /// <summary>A guest keeps none: what its generation creates would duplicate its mirrors if it became the master.</summary>
        public void AddCreature(Creature? creature)
        {
            if (creature is null || NetworkManager.IsClient)
                return;
            lock (chunk.creatures)
                chunk.creatures.Add(creature);
        }

        public void RemoveCreature(Creature? creature)
        {
            if (creature is null || chunk.CreatureList is not { } list)
                return;
            lock (list)
                list.Remove(creature);
        }

        /// <summary>Stays queued while the chunk has no creatures, because generation may still add some.</summary>
        public void ActivateCreatures()
        {
            var waiting = CopyLocked(chunk.CreatureList);
            chunk.isCreatureActivateQueued = !chunk.IsCreatureDataReady || waiting.Length == 0;
            if (chunk.isCreatureActivateQueued)
                return;
            foreach (var creature in waiting)
            {
                // Somebody has come out of a portal, or another player has drawn the beasts here.
                if (creature.isNewBeast && PlayerEntity.GetClosestAlivePlayerToPoint(creature.Position) is { } player && Vector3.Distance(player.Transform.Position, creature.Position) < MinArrivalDistance)
                    chunk.RemoveCreature(creature);
                else
                    CreatureSystem.AddActiveCreature(creature);
                creature.isNewBeast = false;
            }
        }

        public void DeactivateCreatures()
        {
            chunk.isCreatureActivateQueued = !chunk.IsCreatureDataReady;
            if (chunk.isCreatureActivateQueued)
                return;
            foreach (var creature in CopyLocked(chunk.CreatureList))
                CreatureSystem.RemoveActiveCreature(creature, isAlsoHide: true);
        }
    }

    extension(Chunk)
    {
        /// <summary>Puts a creature into the chunk that holds the position.</summary>
        public static void TryAddCreatureToNode(CreatureData? creatureData, Vector3Int position)
        {
            if (creatureData is null || WorldEntity.Instance is not { isGenerateAnimals: true } world || world.SavedInhabitants.HasSavedCreaturesAt(position))
                return;
            if (ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { } target || CreatureData.CreateCreature(creatureData.id, position, 0) is not { } creature)
                return;
            target.AddCreature(creature);
            target.isCreatureDataCreated = true;
        }
    }

    /// <summary>Copies under the lock, because generation adds to the lists while the main thread enumerates them.</summary>
    internal static T[] CopyLocked<T>(List<T>? list)
    {
        if (list is null)
            return [];
        lock (list)
            return [.. list];
    }
}
