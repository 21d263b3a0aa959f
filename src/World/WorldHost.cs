namespace Tamberlyn.World;

/// <summary>
/// What the block world asks of the game around it. The game installs its own; the defaults are those of a world alone, without players,
/// sessions or saves.
/// </summary>
public static class WorldHost
{
    public static Func<string, BlockData?> FindBlock { get; set; } = static _ => null;

    /// <summary>Whether rain falls on the cell, and so nothing above it keeps it dry. Main thread only.</summary>
    public static Func<Vector3Int, bool> IsRainedOn { get; set; } = static _ => false;
    public static WorldPeer Peer { get; set; } = new();
    public static WorldView View { get; set; } = new();
    public static WorldEdits Edits { get; set; } = new();
    public static WorldInhabitants Inhabitants { get; set; } = new();
    public static WorldEffects Effects { get; set; } = new();
}

/// <summary>Which part this process plays in the session, and its messages to the other peers.</summary>
public class WorldPeer
{
    public virtual bool IsMaster => true;
    public virtual bool HasSession => true;
    public virtual bool IsHeadless => App.IsHeadless;
    public virtual bool IsServer => false;

    /// <summary>Others may join, or could when the world was open before. They may have built something that only waits for the host to be alone.</summary>
    public virtual bool IsShared => false;
    public virtual bool IsReady => true;
    public virtual bool IsFirstDay => true;
    public virtual bool CanSpawnDrops => false;

    /// <summary>Uses up one of the sources that may form by themselves. Returns false if none is left.</summary>
    public virtual bool TryFormSource() => true;

    /// <summary>Uses up one of the cells that liquids may newly fill. Returns false if none is left.</summary>
    public virtual bool TryFlood(Vector3Int cell) => true;

    /// <summary>On the master: the network address of the guest whose change is made at the moment.</summary>
    public virtual long GuestAddress => 0;

    public virtual void SendTickResults(List<BlockChange> changes) { }
    public virtual void RequestVirtualChunks(int[] ids) { }
}

/// <summary>The eye that the world is shown to, and the graphics settings.</summary>
public class WorldView
{
    /// <summary>Null without a player. Main thread only.</summary>
    public virtual Vector3? ViewPosition => null;

    /// <summary>In chunks; null without a player. Any thread.</summary>
    public virtual Vector3Int? ViewChunk => null;

    public virtual Transform? Root => null;
    public virtual bool HasShadows => false;
    public virtual int Quality => 1;
    public virtual Chunk.ModuleType ForcedMesher => Chunk.ModuleType.DefaultNoOverride;
    public virtual void Redraw() { }
}

/// <summary>The record of what players have changed.</summary>
public class WorldEdits
{
    public virtual bool TryDefer(BlockChange change) => false;
    public virtual ushort GetExpectedBlock(Vector3Int cell) => BlockDataBase.EmptyID;
    public virtual void SaveBlock(int index, ushort block, byte state, bool isDuringPlaytime) { }
    public virtual void SaveBlockOnly(int index, ushort block, bool isDuringPlaytime) { }
    public virtual void OnChanged(Vector3Int cell, ushort block, ushort oldBlock, bool updateMinimap, bool cacheDuringPlay) { }
    public virtual void CopyEditsToChunk(Chunk chunk) { }
    public virtual void ForEachEdit(Action<int, ushort> action) { }
}

/// <summary>Creatures and villagers.</summary>
public class WorldInhabitants
{
    public virtual void RestoreSpawnFlags(Chunk chunk) { }
    public virtual void MarkInhabitantState(int chunkId) { }
    public virtual void CreateCreatures(Chunk chunk) { }
    public virtual void CreateAggressiveCreatures(Chunk chunk) { }
    public virtual void CreateCharacters(Chunk chunk) { }
    public virtual void LoadCreatures(Chunk chunk) { }
    public virtual void LoadCharacters(Chunk chunk) { }
    public virtual void SetCreaturesActive(Chunk chunk, bool isActive) { }
    public virtual void SetCharactersActive(Chunk chunk, bool isActive) { }
    public virtual void AddCaveCreature(Chunk chunk, Vector3Int cell) { }
    public virtual void AddInhabitants(Chunk chunk, StructureData structure, Vector3Int cell) { }
}

/// <summary>What a change looks and sounds like, and leaves behind.</summary>
public class WorldEffects
{
    public virtual bool HasParticles(int block) => false;
    public virtual void AddParticles(Chunk chunk, Vector3Int local, int block) { }
    public virtual void AddInstantParticle(ushort block, byte state, Chunk chunk, Vector3Int local) { }
    public virtual void RemoveInstantParticle(Chunk chunk, Vector3Int local) { }
    public virtual void RemoveParticles(Chunk chunk, Vector3Int local) { }
    public virtual void ShowParticles(Chunk chunk) { }
    public virtual void HideParticles(Chunk chunk) { }
    public virtual void OnBroken(ushort block, Vector3Int cell) { }
    public virtual void SpawnBlockParticles(ushort block, Vector3Int cell) { }
    public virtual void PlaceAmbience(Vector3Int cell) { }
    public virtual void SpawnDrop(DropData drop, Vector3Int cell) { }
    public virtual void FillChest(Vector3Int cell, StructureData structure) { }
    public virtual void EmptyChest(Vector3Int cell) { }
    public virtual void ForgetNaturalChest(Vector3Int cell) { }
    public virtual void ForgetChest(Vector3Int cell) { }
}
