namespace Tamberlyn.World;

/// <summary>Pool of the world scene's chunk objects. It grows on demand and never shrinks.</summary>
public sealed partial class ChunkEntityPool : ObjectPool
{
    internal const string PrefabPath = "Prefabs/Chunk/ChunkPrefab";

    readonly List<ChunkEntity> _chunkEntityPool = [];
    readonly Stack<ChunkEntity> free = new();
    readonly Transform _worldTransform;

    ChunkEntityPool(Transform world)
    {
        _worldTransform = world;
        SetPrefab(Assets.Load<Template>(PrefabPath) ?? throw new InvalidOperationException($"The template {PrefabPath} is missing"));
    }

    public static ChunkEntityPool? Instance { get; private set; }

    /// <summary>The vertices of all chunks that are drawn.</summary>
    public int VertexCount { get; internal set; }

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => Instance = null;

    /// <summary>Creates the pool for the current world scene if it has none. Does nothing without a world.</summary>
    public static void Init()
    {
        if (WorldHost.View.Root is not { } world)
            return;
        if (Instance is null || !ReferenceEquals(Instance._worldTransform, world))
            Instance = new ChunkEntityPool(world);
    }

    /// <summary>Applies the shadow setting to the shown chunks.</summary>
    public static void ReloadShaders()
    {
        foreach (var entity in Instance?._chunkEntityPool ?? [])
            if (entity.Exists() && entity.Enabled)
                UpdateShader(entity);
    }

    /// <summary>Stops drawing the shown chunks that the main camera can't see.</summary>
    /// <param name="isHidden">Receives the bounds of a chunk.</param>
    public static void HideOccluded(Func<Bounds, bool> isHidden)
    {
        foreach (var entity in Instance?._chunkEntityPool ?? [])
            if (entity.Exists() && entity.Enabled)
                entity.meshRenderer!.IsOccluded = isHidden(entity.meshRenderer.Bounds);
    }

    public static void UpdateShader(ChunkEntity entity) =>
        entity.meshRenderer!.ReceiveShadows = entity.meshRenderer.CastShadows = WorldHost.View.HasShadows;

    public ChunkEntity GetChunk(Vector3Int chunkPosition) => GetPooledChunk(chunkPosition, _worldTransform);

    public ChunkEntity GetPooledChunk(Vector3 pos, Transform? parent)
    {
        if (!free.TryPop(out var entity))
            return CreateEntity(pos, parent);
        entity.Transform.SetParent(parent);
        entity.Transform.SetPositionAndRotation(pos, Quaternion.Identity);
        entity.isDespawned = false;
        return entity;
    }

    public void Release(ChunkEntity entity)
    {
        entity.chunkData = null;
        entity.isDespawned = true;
        VertexCount -= entity.meshVerticiesCount;
        entity.meshVerticiesCount = 0;
        free.Push(entity);
    }

    ChunkEntity CreateEntity(Vector3 pos, Transform? parent)
    {
        var entity = Prefab!.Instantiate(pos, Quaternion.Identity, parent).Get<ChunkEntity>()!;
        entity.InitMesh();
        _chunkEntityPool.Add(entity);
        return entity;
    }
}
