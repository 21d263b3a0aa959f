namespace Tamberlyn.Game;

/// <summary>The villagers located in the chunk.</summary>
public sealed partial class Chunk
{
    List<Character>? _characters;

    public bool isCharacterDataCreated { get; set => field = MarkIf(value); }

    /// <summary>The save holds villagers of this chunk.</summary>
    public bool isCharacterSaveDictionaryContainsKey { get; set => field = MarkIf(value); }
    public bool isCharacterDataLoaded;

    /// <summary>Activation or deactivation could not complete and must be retried.</summary>
    public bool isCharacterActivateQueued;

    /// <summary>Lock the list to modify it, or to enumerate it off the main thread.</summary>
    public List<Character> characters => GetOrCreateList(ref _characters);

    /// <summary>A chunk without villagers of its own is ready as soon as one has walked in or respawned there.</summary>
    public bool IsCharacterDataReady => isCharacterDataCreated
        || (isCharacterSaveDictionaryContainsKey ? isCharacterDataLoaded : _characters is not null && !VillageSystemStandard.HasPendingCharacters(this));

    internal bool HasUnloadedCharacters => isCharacterSaveDictionaryContainsKey && !isCharacterDataLoaded;

    /// <summary>Unlike <see cref="characters"/>, this does not allocate a list.</summary>
    internal bool MayHoldCharacters => _characters is not null || isCharacterSaveDictionaryContainsKey;

    /// <summary>A villager inside a solid block is moved up first.</summary>
    public void AddCharacter(Character? character)
    {
        if (character is null)
            return;
        try
        {
            lock (characters)
            {
                TrySetProperPosition(character);
                characters.Add(character);
            }
        }
        catch (Exception error)
        {
            Log.Error($"Cannot add character to list characters: {_characters?.Count}, {false}: {error}");
        }
    }

    /// <summary>Adds a villager without moving it, such as one that has walked in.</summary>
    public void AddCharacterInPlace(Character character)
    {
        lock (characters)
            characters.Add(character);
    }

    public void RemoveCharacter(Character? character)
    {
        if (character is null || _characters is not { } list)
            return;
        lock (list)
            list.Remove(character);
    }

    /// <summary>Moves the character up until it is in air, an empty cell or water.</summary>
    public static void TrySetProperPosition(Character creature)
    {
        var position = creature.Position;
        var chunk = ChunkProvider.TryGetChunkNoWarn(Vector3Int.Truncate(position))
            ?? throw new InvalidOperationException($"There is no chunk at {position}");
        if (chunk.blocks is null)
            return;
        var probe = position.ToV3Int() + Vector3Int.One;
        while (BlockProvider.Get(probe) is not (BlockDataBase.AirID or BlockDataBase.EmptyID or BlockDataBase.WaterID))
        {
            creature.Position += Vector3.UnitY;
            probe = creature.Position.ToV3Int();
        }
    }

    public void ActivateCharacters()
    {
        isCharacterActivateQueued = !IsCharacterDataReady || _characters is not { Count: > 0 };
        if (isCharacterActivateQueued)
            return;
        foreach (var character in CopyLocked(_characters))
            CharacterSystem.AddActiveCharacter(character);
    }

    public void DeactivateCharacters()
    {
        isCharacterActivateQueued = !IsCharacterDataReady;
        if (isCharacterActivateQueued)
            return;
        foreach (var character in CopyLocked(_characters))
            CharacterSystem.RemoveActiveCharacter(character, isAlsoHide: true);
    }
}
