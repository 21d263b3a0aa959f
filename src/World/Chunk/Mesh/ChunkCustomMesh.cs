namespace Tamberlyn.World;

/// <summary>Models of custom-shaped blocks, converted at start-up to plain arrays with their offsets applied, which all mesher workers share.</summary>
public static partial class ChunkCustomMesh
{
    static readonly Lock conversion = new();

    static CustomBlockModels?[] models = [];

    /// <summary>Completes when the most recent <see cref="Initialize"/> has finished.</summary>
    public static Task Ready { get; private set; } = Task.CompletedTask;

    /// <summary>The models of a block, or null if it has none. Thread-safe.</summary>
    public static CustomBlockModels? Find(int id) => (uint)id < (uint)models.Length ? models[id] : null;

    /// <summary>Converts all models on a worker; the result replaces the old one when it is complete.</summary>
    public static Task Initialize() => Ready = TaskProxy.Run(InitializeNow);

    /// <summary>Converts all models synchronously. Calls take turns, because they complete the same source meshes.</summary>
    internal static void InitializeNow()
    {
        lock (conversion)
            ConvertAll();
    }

    /// <summary>Rotates a point about the vertical axis in 90° steps; one step maps -x to +z.</summary>
    public static Vector3 RotateQuarterTurns(Vector3 point, int quarterTurns) => (quarterTurns & 3) switch
    {
        1 => new(point.Z, point.Y, -point.X),
        2 => new(-point.X, point.Y, -point.Z),
        3 => new(-point.Z, point.Y, point.X),
        _ => point,
    };

    /// <summary>Maps a model's UVs to the block region of the decor atlas. Add-on blocks have their own textures and are left unchanged.</summary>
    public static Vector2[] ConvertCustomBlockUVs(Vector2[] uvs, int id)
    {
        if (BlockDataBase.Get(id) is { isAddonCustomBlock: true })
            return uvs;
        for (var i = 0; i < uvs.Length; i++)
            uvs[i] = new Vector2(uvs[i].X * 0.25f, uvs[i].Y * 0.25f + 0.75f);
        return uvs;
    }

    static void ConvertAll()
    {
        var blocks = BlockDataBase.blockDb;
        var converted = new CustomBlockModels?[blocks.Length];
        for (var id = 0; id < blocks.Length; id++)
            if (blocks[id] is { shape: BlockShape.Custom } block)
                converted[id] = Convert(block, id);
        Volatile.Write(ref models, converted);
    }

    static CustomBlockModels Convert(BlockData block, int id) => new()
    {
        Decor = TryConvert(id, block.customMesh, block.rotationOffset, block.positionOffset),
        DecorY = TryConvert(id, block.customMesh, block.rotationOffsetY, block.positionOffsetY),
        Interacted = block.interactedMesh is null ? null : TryConvert(id, block.interactedMesh, block.rotationInteractedOffset, block.positionInteractedOffset),
        InteractedY = block.interactedMesh is null ? null : TryConvert(id, block.interactedMesh, block.rotationInteractedOffsetY, block.positionInteractedOffsetY),
        WallAttached = block.isUseSpecialWallAttachement ? TryConvertAttached(id, block) : null,
        Tiles = block.isRuled ? ConvertTiles(block, id) : null,
        Rise = block.Rise is null ? null : TryConvert(id, block.Rise, default, block.positionOffset),
        Column = block.Column is null ? null : TryConvert(id, block.Column, default, block.positionOffset),
    };

    /// <summary>In the order of <see cref="RuledMeshTile"/>. All tiles share the block's offset.</summary>
    static (CustomMeshData?, RuledMeshFallback)[] ConvertTiles(BlockData block, int id)
    {
        return
        [
            Tile(block.None, block.NoneRotation, block.noneFallback),
            Tile(block.One, block.OneRotation, block.oneFallback),
            Tile(block.TwoAdjacent, block.TwoAdjacentRotation, block.twoAdjacentFallback),
            Tile(block.TwoOpposite, block.TwoOppositeRotation, block.twoOppositeFallback),
            Tile(block.Three, block.ThreeRotation, block.threeFallback),
            Tile(block.Four, block.FourRotation, block.fourFallback),
        ];

        (CustomMeshData?, RuledMeshFallback) Tile(Mesh? mesh, Vector3 rotation, RuledMeshFallback fallback) =>
            (mesh is null ? null : TryConvert(id, mesh, rotation, block.positionOffset), fallback);
    }

    /// <summary>Wall-mounted models are either tilted by 45° or use the standing rotation.</summary>
    static CustomMeshData? TryConvertAttached(int id, BlockData block) => block.isRotateObjectOnWallAttached
        ? TryConvert(id, block.customMesh, new Vector3(45, 0, 0), block.positionOffset + new Vector3(0, 0.5f, -0.5453f))
        : TryConvert(id, block.customMesh, block.rotationOffset, block.positionOffset);

    /// <summary>Logs an invalid model and returns null, so that other blocks still load.</summary>
    static CustomMeshData? TryConvert(int id, Mesh? mesh, Vector3 rotation, Vector3 offset)
    {
        try
        {
            return Convert(id, mesh ?? throw new InvalidDataException("The block has no mesh"), rotation, offset);
        }
        catch (Exception error)
        {
            Log.Error($"GetMeshData exception {mesh?.VertexCount ?? 0}, {error.Message} Block id {id}");
            return null;
        }
    }

    static CustomMeshData Convert(int id, Mesh mesh, Vector3 rotation, Vector3 offset)
    {
        if (mesh.Normals.Length == 0)
            mesh.RecalculateNormals();
        if (mesh.Normals.Length == 0)
            throw new InvalidDataException($"id:{id} has 0 normals!");
        if (mesh.Uvs.Length != mesh.VertexCount)
            throw new InvalidDataException($"The mesh has {mesh.VertexCount} vertices, but {mesh.Uvs.Length} texture coordinates");
        var quaternion = Angles.FromEuler(rotation);
        var uvs = new Vector2[mesh.VertexCount];
        for (var i = 0; i < uvs.Length; i++)
            uvs[i] = new Vector2(mesh.Uvs[i].X, mesh.Uvs[i].Y);
        return new CustomMeshData
        {
            verticies = Array.ConvertAll(mesh.Vertices.ToArray(), vertex => Vector3.Transform(vertex, quaternion) + offset),
            normals = Array.ConvertAll(mesh.Normals.ToArray(), normal => Vector3.Transform(normal, quaternion)),
            triangles = mesh.GetIndices().ToArray(),
            uvs = ConvertCustomBlockUVs(uvs, id),
        };
    }
}
