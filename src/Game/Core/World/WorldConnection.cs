/*
 * Joins the block world to the rest of the game through the static slots of WorldHost. Install
 * fills them with four adapters and two functions when the assembly's module is initialized, so
 * world code can call WorldHost without referring to managers, entities or settings itself. The
 * adapters hold no state: each property reads its source again at every access, and most methods
 * pass their arguments straight on. Much of this works without a world, player or session too,
 * since null checks then yield null, a default or no action.
 */
namespace Tamberlyn.Game;

/// <summary>Connects the block world with the game's session, players, saves, creatures and effects.</summary>
static class WorldConnection
{
    /// <summary>
    /// The runtime calls this once, before other code of the module runs, so nothing here may need
    /// a scene, a world or a session to exist already.
    /// </summary>
    [ModuleInitializer]
    internal static void Install()
    {
        WorldHost.Peer = new GamePeer();
        WorldHost.View = new GameView();
        WorldHost.Inhabitants = new GameInhabitants();
        WorldHost.Effects = new GameEffects();
        // The lambda looks up DefinitionLibrary.Instance at each call. Passing the method itself
        // would read Instance here, during module initialization, and bind to whatever it held
        // then.
        WorldHost.FindBlock = static name => DefinitionLibrary.Instance.FindBlock(name);
        WorldHost.IsRainedOn = WeatherSystem.IsRainedOn;
    }
}

sealed class GamePeer : WorldPeer
{
    public override bool IsMaster => NetworkManager.IsMasterClient;
    public override bool HasSession => NetworkManager.Instance.Exists();
    public override bool IsHeadless => ServerScene.IsHeadLessServer;
    public override bool IsServer => ServerScene.IsServerUsed;
    /// <summary>
    /// Either condition is enough. The pattern also covers a missing NetworkManager, which counts
    /// as not online.
    /// </summary>
    public override bool IsShared => SessionManager.HasBeenOnline || NetworkManager.Instance is { Runner.IsOnline: true };
    public override bool IsReady => WorldEntity.IsGameReady;
    /// <summary>
    /// True unless a day count other than 0 is known: with daysPassed 3 the inner pattern matches
    /// and the result is false, while 0 or a missing LightDayNight gives true.
    /// </summary>
    public override bool IsFirstDay => LightDayNight.Instance is not { daysPassed: not 0 };
    /// <summary>
    /// Only a mode that sets noDrop forbids drops; without a world or mode data the pattern fails
    /// to match and the master may still spawn them.
    /// </summary>
    public override bool CanSpawnDrops => NetworkManager.IsMasterClient && WorldEntity.Instance is not { modeData.noDrop: true };
    public override bool TryFormSource() => NetworkManager.TryFormSource();
    public override bool TryFlood(Vector3Int cell) => NetworkManager.TryFlood(cell);
    /// <summary>
    /// A CurrentSource of 0 means that none is set, so NaturalSource takes its place.
    /// </summary>
    public override long GuestAddress => DropEntity.CurrentSource is not 0 and var address ? address : DropEntity.NaturalSource;
    public override void SendTickResults(List<BlockChange> changes) => NetworkManager.SendTickBlockDataOthers(changes);
    public override void RequestVirtualChunks(int[] ids) => NetworkManager.SendVirtualChunkRequest(ids);
}

sealed class GameView : WorldView
{
    public override Vector3? ViewPosition => PlayerEntity.Instance.OrNull()?.Transform.Position;
    public override Vector3Int? ViewChunk => LocalPlayer.Instance?.lastPlayerChunkPosition;
    public override Transform? Root => WorldEntity.Instance.OrNull()?.Transform;
    public override bool HasShadows => SettingsManager.IsShadowsEnabled;
    public override int Quality => SettingsManager.Quality;
    public override Chunk.ModuleType ForcedMesher => Config.Instance.forceMaterialModuleType;
    /// <summary>
    /// Does nothing while there is no world entity.
    /// </summary>
    public override void Redraw() => WorldEntity.Instance.OrNull()?.RedrawWorld();
}

sealed class GameInhabitants : WorldInhabitants
{
    /// <summary>
    /// Without a world entity the call is skipped silently, so no flags are restored;
    /// MarkInhabitantState behaves alike.
    /// </summary>
    public override void RestoreSpawnFlags(Chunk chunk) => WorldEntity.Instance?.SavedInhabitants.RestoreSpawnFlags(chunk);
    public override void MarkInhabitantState(int chunkId) => WorldEntity.Instance?.SavedInhabitants.MarkInhabitantState(chunkId);
    public override void CreateCreatures(Chunk chunk) => ChunkGeneration.CreateCreatureData(chunk);
    public override void CreateAggressiveCreatures(Chunk chunk) => ChunkGeneration.CreateCreatureDataAgressive(chunk);
    public override void CreateCharacters(Chunk chunk) => ChunkGeneration.CreateCharacterData(chunk);
    public override void LoadCreatures(Chunk chunk) => ChunkGeneration.LoadCreatureData(chunk);
    public override void LoadCharacters(Chunk chunk) => ChunkGeneration.LoadCharacterData(chunk);
    public override void AddCaveCreature(Chunk chunk, Vector3Int cell) => Chunk.TryAddCreatureToNode(chunk.ChooseCreature(), cell);
    public override void AddInhabitants(Chunk chunk, StructureData structure, Vector3Int cell) => StructureBuilder.AddInhabitants(chunk, structure, cell);

    public override void SetCreaturesActive(Chunk chunk, bool isActive)
    {
        if (isActive)
            chunk.ActivateCreatures();
        else
            chunk.DeactivateCreatures();
    }

    public override void SetCharactersActive(Chunk chunk, bool isActive)
    {
        if (isActive)
            chunk.ActivateCharacters();
        else
            chunk.DeactivateCharacters();
    }
}

sealed class GameEffects : WorldEffects
{
    /// <summary>
    /// Callers pass an int, but particles are looked up by ushort, so the id must fit in 16 bits.
    /// </summary>
    public override bool HasParticles(int block) => ParticleManager.IsHasParticle((ushort)block);
    /// <summary>
    /// This only queues the particle for the chunk; ShowParticles turns queued ones into active
    /// ones.
    /// </summary>
    public override void AddParticles(Chunk chunk, Vector3Int local, int block) => ParticleManager.AddPendingParticle(chunk, local, ParticleManager.GetParticleType((ushort)block));
    public override void AddInstantParticle(ushort block, byte state, Chunk chunk, Vector3Int local) => ParticleManager.AddInstantParticle(block, state, chunk, local);
    public override void RemoveInstantParticle(Chunk chunk, Vector3Int local) => ParticleManager.TryRemoveParticle(chunk, local);
    public override void RemoveParticles(Chunk chunk, Vector3Int local) => ParticleManager.DefferedRemoveParticle(local.X, local.Y, local.Z, chunk);

    public override void ShowParticles(Chunk chunk)
    {
        // Pending particles have to be converted first, so that the call after it shows them
        // together with those already active.
        ParticleManager.ConvertPendingToActiveParticles(chunk);
        ParticleManager.ShowChunkActiveParticles(chunk);
    }

    public override void HideParticles(Chunk chunk) => ParticleManager.HideChunkActiveParticles(chunk);
    public override void SpawnBlockParticles(ushort block, Vector3Int cell) => BlockUtil.SpawnBlockParticles(block, cell);

    public override void OnBroken(ushort block, Vector3Int cell)
    {
        BlockUtil.SpawnBlockParticles(block, cell);
        // Without an audio manager the whole expression is skipped, block lookup included. With
        // one, the block needs an entry in BlockDataBase, because its destroy sounds are read from
        // there.
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(BlockDataBase.Get(block)!.destroy, cell);
    }

    public override void PlaceAmbience(Vector3Int cell) => DynamicAudioSource.TryPlaceAudioAt(cell);

    /// <summary>
    /// Drops a tree seed only if its growth modifier for the world's biome isn't 0. Other items
    /// skip this test, and so do seeds while there is no world.
    /// </summary>
    public override void SpawnDrop(DropData drop, Vector3Int cell)
    {
        // Different trees share their leaves, so these list the seeds of all landscapes.
        if (drop.baseData is ItemSeedData { seedType: SeedType.TreeSeed } seed && WorldEntity.Instance is { } world && seed.GetBiomeGrowthModifier(world.biome) == 0)
            return;
        // CurrentSource is passed on as it is, 0 included, unlike in GuestAddress.
        DropEntity.SpawnSoon(drop.GetSlotData(), cell, takeDelay: -1, isRandom: false, DropEntity.CurrentSource);
    }

    public override void FillChest(Vector3Int cell, StructureData structure) => ChestInteractEntity.TryFillChest(cell, structure, isNature: true);
    public override void EmptyChest(Vector3Int cell) => ChestInteractEntity.TryDrop(cell);
    public override void ForgetNaturalChest(Vector3Int cell) => ChestInteractEntity.TryRemoveNatureChest(cell);
    public override void ForgetChest(Vector3Int cell) => ChestInteractEntity.TryRemoveChestSave(cell);
}
