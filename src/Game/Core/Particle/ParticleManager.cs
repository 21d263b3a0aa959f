namespace Tamberlyn.Game;

/// <summary>The flames, smoke and sparks of blocks. Each chunk records its effects; their objects are pooled and only placed while it is shown.</summary>
public static partial class ParticleManager
{
    /// <summary>Beyond it, those far away have no object; their blocks shine all the same. A guest can place 4,096 torches a minute.</summary>
    const int MaxShown = 3000;

    static readonly Vector3 defaultOffset = new(0, -0.4f, 0);

    /// <summary>The tip of a wall torch, by its rotation.</summary>
    static readonly Vector3[] wallTorchOffsets = [new(0, 0.435f, -0.15f), new(-0.15f, 0.435f, 0), new(0, 0.435f, 0.15f), new(0.15f, 0.435f, 0)];

    /// <summary>Inactive objects that can be reused.</summary>
    static readonly Dictionary<ParticleType, Stack<Transform>> pools = [];

    static int shownCount;

    [ModuleInitializer]
    internal static void ResetPoolsOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        pools.Clear();
        shownCount = 0;
    };

    /// <summary>Starts the block's looping effect, if it has one.</summary>
    public static void AddInstantParticle(ushort blockId, byte rotation, Chunk chunk, Vector3Int localPos)
    {
        if (IsHasParticle(blockId))
            CreatePersistentParticleGO(chunk, new ParticleData(GetParticleType(blockId), localPos), rotation);
    }

    /// <summary>Records the effect and shows it if the chunk is shown. A cell keeps the effect that it already has.</summary>
    public static void CreatePersistentParticleGO(Chunk chunk, ParticleData particleData, byte rotation)
    {
        if ((chunk.activeParticles ??= []).TryAdd(particleData.position, particleData))
            ShowPersistentParticleGO(chunk, particleData, rotation);
    }

    /// <summary>Gives an object to each recorded effect that has none.</summary>
    public static void ShowChunkActiveParticles(Chunk chunk)
    {
        if (chunk.activeParticles is not { } records)
            return;
        foreach (var (cell, record) in records)
            if (chunk.activeParticleGOs?.ContainsKey(cell) != true)
                ShowPersistentParticleGO(chunk, record, GetState(chunk, cell));
    }

    /// <summary>Returns a hidden chunk's objects to their pools and keeps its records.</summary>
    public static void HideChunkActiveParticles(Chunk chunk)
    {
        if (chunk.activeParticleGOs is not { } effects)
            return;
        foreach (var (cell, effect) in effects)
            Pool(effect, chunk.activeParticles![cell].particleType);
        effects.Clear();
    }

    /// <summary>Removes the cell's effect, whether it is shown, hidden or pending.</summary>
    public static void TryRemoveParticle(Chunk chunk, Vector3Int localPos)
    {
        if (chunk.activeParticles is { } records && records.Remove(localPos, out var record) && chunk.activeParticleGOs is { } effects && effects.Remove(localPos, out var effect))
            Pool(effect, record.particleType);
        RemovePending(chunk, localPos);
    }

    /// <summary>Gives all torch flames, shown or pooled, the variant for the current bloom setting.</summary>
    public static void ForceMaterialRedraw()
    {
        if (VisualSystem.Existing is { } visuals)
            ParticleDataBase.Instance?.torch?.SetGlowProperties(visuals.isBloomActive ? visuals.ppTorchMaterial : visuals.normalTorchMaterial);
    }

    /// <summary>Plays the burst that marks a hit on a player, villager or bot.</summary>
    public static void SpawnHitParticle(Vector3 position) => EffectTemplates.Spawn(PlayerParticles.HitPath, position);

    static void ShowPersistentParticleGO(Chunk chunk, ParticleData record, byte rotation)
    {
        if (shownCount >= MaxShown && !chunk.wasNear || chunk.entity.OrNull() is not { } entity || TakeEffect(record.particleType) is not { } effect)
            return;
        shownCount++;
        effect.SetParent(entity.Transform);
        effect.Position = (Vector3)(chunk.position + record.position) + GetOffset(record.particleType, rotation);
        effect.SceneObject.SetActive(true);
        (chunk.activeParticleGOs ??= [])[record.position] = effect;
    }

    static Vector3 GetOffset(ParticleType type, byte rotation) => type switch
    {
        ParticleType.AddonFurnace => Vector3.Zero,
        ParticleType.Torch => rotation < wallTorchOffsets.Length ? wallTorchOffsets[rotation] : Vector3.Zero,
        _ => defaultOffset,
    };

    static Transform? TakeEffect(ParticleType type) =>
        pools.TryGetValue(type, out var pool) && pool.TryPop(out var effect) ? effect : ParticleDataBase.Instance?.Get(type)?.Create().Transform;

    static void Pool(Transform effect, ParticleType type)
    {
        shownCount--;
        effect.SceneObject.SetActive(false);
        if (!pools.TryGetValue(type, out var pool))
            pools[type] = pool = new();
        pool.Push(effect);
    }
}
