/*
 * Keeps the list of villagers in a chunk and passes them to and from CharacterSystem. Adding,
 * removing and copying lock the list itself, so generation and the main thread can share it.
 * ActivateCharacters and DeactivateCharacters work on a copy, or leave isCharacterActivateQueued
 * set when the chunk is not ready, so that the call can be repeated later.
 */
namespace Tamberlyn.Game;

/// <summary>The villagers located in a chunk.</summary>
static class ChunkCharacters
{
    extension(Chunk chunk)
    {
        /// <summary>Lock the list to modify it, or to enumerate it off the main thread.</summary>
        public List<Character> characters => chunk.GetOrCreateInhabitants<Character>(ref chunk.Characters);

        // Reads the field without creating a list, so it is null for a chunk that has had no
        // villagers. Use it where merely looking must not allocate.
        List<Character>? CharacterList => (List<Character>?)chunk.Characters;

        /// <summary>A villager inside a solid block is moved up first.</summary>
        public void AddCharacter(Character? character)
        {
            if (character is null)
                return;
            try
            {
                lock (chunk.characters)
                {
                    // Must come before the add: it throws when no chunk holds the villager's
                    // position, and the villager then stays out of the list and the error is
                    // logged.
                    Chunk.TrySetProperPosition(character);
                    chunk.characters.Add(character);
                }
            }
            catch (Exception error)
            {
                Log.Error($"Cannot add character to list characters: {chunk.CharacterList?.Count}, {false}: {error}");
            }
        }

        /// <summary>Adds a villager without moving it, such as one that has walked in.</summary>
        public void AddCharacterInPlace(Character character)
        {
            lock (chunk.characters)
                chunk.characters.Add(character);
        }

        public void RemoveCharacter(Character? character)
        {
            // A chunk without a list has nothing to remove. A villager who is not in the list is
            // ignored as well.
            if (character is null || chunk.CharacterList is not { } list)
                return;
            lock (list)
                list.Remove(character);
        }

        public void ActivateCharacters()
        {
            // An empty list counts as unfinished, because villagers may still arrive; deactivation
            // below waits only for the data to be ready.
            chunk.isCharacterActivateQueued = !chunk.IsCharacterDataReady || chunk.CharacterList is not { Count: > 0 };
            if (chunk.isCharacterActivateQueued)
                return;
            // The lock is held only while copying, so CharacterSystem runs outside it and may
            // change the list without breaking this loop.
            foreach (var character in ChunkCreatures.CopyLocked(chunk.CharacterList))
                CharacterSystem.AddActiveCharacter(character);
        }

        public void DeactivateCharacters()
        {
            chunk.isCharacterActivateQueued = !chunk.IsCharacterDataReady;
            if (chunk.isCharacterActivateQueued)
                return;
            foreach (var character in ChunkCreatures.CopyLocked(chunk.CharacterList))
                CharacterSystem.RemoveActiveCharacter(character, isAlsoHide: true);
        }
    }

    extension(Chunk)
    {
        /// <summary>Moves the character up until it is in air, an empty cell or water.</summary>
        public static void TrySetProperPosition(Character creature)
        {
            var position = creature.Position;
            var target = ChunkProvider.TryGetChunkNoWarn(Vector3Int.Truncate(position))
                ?? throw new InvalidOperationException($"There is no chunk at {position}");
            // Without blocks there is nothing to test against, so the villager stays where it is.
            if (target.blocks is null)
                return;
            var probe = position.ToV3Int() + Vector3Int.One;
            // Each round lifts the villager by one block and tests the cell it is now in. With
            // solid cells up to Y 42 and air at 43, one who starts at 40 ends at 43. The climb has
            // no upper limit of its own; it ends only at a free cell.
            while (BlockProvider.Get(probe) is not (BlockDataBase.AirID or BlockDataBase.EmptyID or BlockDataBase.WaterID))
            {
                creature.Position += Vector3.UnitY;
                probe = creature.Position.ToV3Int();
            }
        }
    }
}
