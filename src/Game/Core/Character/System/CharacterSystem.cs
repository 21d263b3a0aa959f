namespace Tamberlyn.Game;

/// <summary>
/// Runs the active villagers: behaviour every frame and movement every physics step, each within a time budget. Those in the ring of nearby
/// villagers are run by both passes, so they move twice as fast.
/// </summary>
public sealed partial class CharacterSystem : AgentSystem
{
    const int HighPrioCount = 20;

    // Time slices in milliseconds.
    const double NormalSlice = 0.2, HighPrioSlice = 0.4;

    static readonly AgentSet<Character> characters = new(HighPrioCount);

    readonly TimeSlicedPass<Character> logic = new(characters.Active, NormalSlice, UpdateLogic);
    readonly TimeSlicedPass<Character> highPrioLogic = new(characters.Ring, HighPrioSlice, static character => character.isHighPrioUpdate && UpdateLogic(character));
    readonly TimeSlicedPass<Character> physics = new(characters.Active, NormalSlice, UpdatePhysics);
    readonly TimeSlicedPass<Character> highPrioPhysics = new(characters.Ring, HighPrioSlice, UpdateHighPrioPhysics);

    /// <summary>In the order of admission. A villager leaves the list when it dies.</summary>
    public static IReadOnlyList<Character> AllActiveCharacters => characters.Active;

    public static int CharactersCount => characters.Active.Count;

    public static bool HideCharacterNicks => !LocalPlayer.AreLabelsShown;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => characters.Clear();

    /// <summary>Creates a villager of that kind in a cell and activates it. Returns null for an unknown id or a cell outside the world. Master only.</summary>
    /// <param name="isTemporary">It does not respawn after its death.</param>
    public static Character? SpawnCharacterAt(Vector3Int position, int characterId, bool isTemporary = false)
    {
        if (CharacterData.CreateCharacter(characterId, position, Random.Shared.NextSingle() * 360) is not { } character)
            return null;
        character.stats.destroyOnDeath = isTemporary;
        character.chunk!.AddCharacterInPlace(character);
        AddActiveCharacter(character);
        return character;
    }

    /// <summary>Starts to simulate a villager, and shows or spawns its networked object. Master only.</summary>
    public static void AddActiveCharacter(Character character)
    {
        if (!NetworkManager.IsMasterClient || !characters.Add(character))
            return;
        if (character.chunk is null)
            Log.Error("Added character without chunk!");
        // Otherwise a whole village would start to eat in the same frame.
        character.eatingPeriodTime = Time.Now + Random.Shared.NextSingle() * restPeriod.Max;
        InitServerBehaviour(character);
        if (!character.HasEntity && !CharacterSpawner.SpawnEntity(character))
        {
            characters.Remove(character);
            return;
        }
        character.ShowEntity();
        character.entity!.FixY();
        characters.Classify(character);
    }

    /// <summary>Starts to run a mirror. Guests only.</summary>
    public static void Client_AddActiveCharacter(Character character)
    {
        if (characters.Add(character))
            characters.Classify(character);
    }

    /// <summary>The networked object stays, for the next activation.</summary>
    public static void RemoveActiveCharacter(Character character, bool isAlsoHide)
    {
        if (!characters.Remove(character) || !isAlsoHide)
            return;
        character.HideEntity();
        if (NetworkManager.IsRunning)
            character.ServerChecker?.HardSyncPosition();
    }

    /// <summary>Moves the villager to the list of the chunk that it stands in. Where there is no chunk, it stays in its old one.</summary>
    public static void UpdateCharacterChunk(Character character)
    {
        var cell = character.Cell;
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { } chunk || chunk == character.chunk)
            return;
        if (NetworkManager.IsMasterClient)
        {
            character.chunk?.RemoveCharacter(character);
            chunk.AddCharacterInPlace(character);
        }
        character.chunk = chunk;
    }

    /// <summary>Follows the shadow setting.</summary>
    public static void ReloadShaders()
    {
        foreach (var character in characters.Active)
            character.entity!.characterSMR.ReloadShader();
    }

    protected override void UpdateFrame()
    {
        characters.UpdateDistances();
        logic.Run();
        highPrioLogic.Run();
        // Outside the time slices, so that every villager moves smoothly however many there are.
        foreach (var character in characters.Active)
            character.entity!.View.Follow();
    }

    protected override void UpdatePhysicsStep()
    {
        physics.Run();
        highPrioPhysics.Run();
    }

    static bool UpdateLogic(Character character)
    {
        if (character.behaviourState is not { } state)
            return false;
        var entity = character.entity!;
        state.OnStay(character);
        entity.UpdateCharacterAnimations();
        entity.UpdateAction();
        return true;
    }

    static bool UpdatePhysics(Character character)
    {
        var isMoving = character.visualState is CharacterState.Wander or CharacterState.Scared or CharacterState.Mad or CharacterState.Drown;
        character.Move(isStanding: !isMoving || !IsAttackAvailable(character));
        character.DoPhysics();
        UpdateCharacterChunk(character);
        character.ServerChecker?.TrySendNetworkData();
        return true;
    }

    static bool UpdateHighPrioPhysics(Character character)
    {
        if (!character.isHighPrioUpdate)
            return false;
        UpdatePhysics(character);
        character.entity!.TryTakeFireDamage();
        character.entity.TryBeAffectedByLava();
        return true;
    }

    protected override void TakeOverMirrors()
    {
        List<CharacterStats> mirrors = [];
        foreach (var entity in CharacterEntity.All.ToArray())
        {
            if (!entity.IsLinked)
            {
                entity.Runner?.Despawn(entity.Object);
                continue;
            }
            var character = entity.character;
            mirrors.Add(character.stats);
            if (character.isDead)
            {
                character.Die();
                continue;
            }
            character.chunk?.AddCharacterInPlace(character);
            character.Reinit();
        }
        WorldEntity.Instance!.SavedInhabitants.RemoveCopiesOf(mirrors);
    }
}
