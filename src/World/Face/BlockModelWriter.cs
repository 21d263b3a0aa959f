namespace Tamberlyn.World;

/// <summary>Appends the blocks that are not made of cube faces to a chunk mesh: custom models, connecting blocks, plants and fire.</summary>
static class BlockModelWriter
{
    /// <summary>
    /// In all chunks, which is twelve times a dense forest, or more than a gigabyte. A chunk shows no further models once it has more than a share of what is left,
    /// such as after its 1,000th chest. A hostile world, or a guest with 4,096 chests a minute, could otherwise fill the computer's memory.
    /// </summary>
    const int MaxDrawnVertices = 12_000_000;

    /// <summary>A chunk may use one part in so many of what is left of <see cref="MaxDrawnVertices"/>.</summary>
    const int ChunkShareDivisor = 60;

    /// <summary>What a chunk near the player may always have: 100 chests, more than any home has.</summary>
    const int MinNearVertices = 20_000;

    /// <summary>Tile and quarter turns, indexed by a mask of connected neighbors (1: -x, 2: +z, 4: +x, 8: -z).</summary>
    static readonly (RuledMeshTile Tile, int Turns)[] ruledTiles =
    [
        (RuledMeshTile.None, 0), (RuledMeshTile.One, 0), (RuledMeshTile.One, 1), (RuledMeshTile.TwoAdjacent, 3),
        (RuledMeshTile.One, 2), (RuledMeshTile.TwoOpposite, 0), (RuledMeshTile.TwoAdjacent, 0), (RuledMeshTile.Three, 1),
        (RuledMeshTile.One, 3), (RuledMeshTile.TwoAdjacent, 2), (RuledMeshTile.TwoOpposite, 1), (RuledMeshTile.Three, 0),
        (RuledMeshTile.TwoAdjacent, 1), (RuledMeshTile.Three, 3), (RuledMeshTile.Three, 2), (RuledMeshTile.Four, 0),
    ];

    /// <summary>By quarter turns of a model that reaches left.</summary>
    static readonly Vector3Int[] riseDirections = [Vector3Int.Left, Vector3Int.Forward, Vector3Int.Right, Vector3Int.Back];

    /// <summary>Selects the tile from the four horizontal neighbors, including those in other chunks.</summary>
    /// <param name="chunk">The chunk whose mesh receives the model.</param>
    /// <param name="cell">The index of the block's cell.</param>
    /// <param name="block">The connecting block. The main thread may have replaced it in the chunk since the mesher read it.</param>
    /// <param name="connects">Given the block, a neighbour and the offset to it, returns whether they connect.</param>
    public static bool AddRuled<TUvs>(Chunk chunk, int cell, BlockData block, Func<BlockData, BlockData, Vector3Int, bool> connects) where TUvs : struct, IUvLayout
    {
        LogModel("BuildRuled", chunk, cell);
        if (ChunkCustomMesh.Find(block.id) is not { Tiles: not null } models)
        {
            Log.Error($"ruledMeshDict dont contain {block.id}");
            return false;
        }
        var position = chunk.position + ChunkCells.LocalPositionOf(cell);
        var (model, quarterTurns) = SelectRuledModel(models, GetConnections(position, block, connects));
        if (model is null)
        {
            Log.Error($"Null fallback tile for {block.id}");
            return false;
        }
        AddModel<TUvs>(chunk, cell, model, quarterTurns);
        if (models.Rise is not null)
            AddRises<TUvs>(chunk, cell, block.id, models, position);
        return true;
    }

    /// <summary>The parts of a wire that lead to wires on other levels.</summary>
    static void AddRises<TUvs>(Chunk chunk, int cell, int id, CustomBlockModels models, Vector3Int position) where TUvs : struct, IUvLayout
    {
        if (BlockProvider.GetIgnorePerlin(position + Vector3Int.Up) == id)
            AddModel<TUvs>(chunk, cell, models.Column!, 0);
        for (var turns = 0; turns < 4; turns++)
        {
            var next = position + riseDirections[turns];
            if (IsWireAround(next + Vector3Int.Up, step: next, corner: position + Vector3Int.Up))
                AddModel<TUvs>(chunk, cell, models.Rise!, turns);
            if (IsWireAround(next + Vector3Int.Down, step: position + Vector3Int.Down, corner: next))
                AddModel<TUvs>(chunk, cell, models.Tiles![(int)RuledMeshTile.One].Model!, turns);
        }

        bool IsWireAround(Vector3Int wire, Vector3Int step, Vector3Int corner) =>
            BlockProvider.GetIgnorePerlin(wire) == id && BlockProvider.GetIgnorePerlin(step) != id && BlockDataBase.Get(BlockProvider.GetIgnorePerlin(corner)) is not { passability: BlockPassability.NotPassable };
    }

    public static bool AddDecor<TUvs>(Chunk chunk, int cell, BlockData block) where TUvs : struct, IUvLayout
    {
        var state = chunk.GetRotationWXYZFast(cell);
        // The first cell of a multi-cell block draws the whole model.
        if (block.isPartBlock && CellState.IsSecondaryPart(state))
            return false;
        var models = ChunkCustomMesh.Find(block.id) ?? throw new InvalidOperationException("It has no model");
        LogModel(!block.isUseSpecialWallAttachement ? "BuildDecor" : CellState.IsUpper(state) ? "BuildDecorSpecial" : "BuildDecorWall", chunk, cell);
        var model = SelectModel(models, block, state);
        AddModel<TUvs>(chunk, cell, model ?? throw new InvalidOperationException("It has no model"), CellState.GetQuarterTurns(state));
        return true;
    }

    /// <summary>The variant of a block's model for a cell's state.</summary>
    public static CustomMeshData? SelectModel(CustomBlockModels models, BlockData block, int state)
    {
        var (isUpper, isOpen) = (CellState.IsUpper(state), CellState.IsOpen(state));
        return block.isUseSpecialWallAttachement && !isUpper ? models.WallAttached
            : isOpen && models.Interacted is not null ? isUpper ? models.InteractedY : models.Interacted
            : isUpper ? models.DecorY : models.Decor;
    }

    /// <summary>The tile of a connecting block for a mask of connected neighbors.</summary>
    public static (CustomMeshData? Model, int QuarterTurns) SelectRuledModel(CustomBlockModels models, int connections)
    {
        var (tile, quarterTurns) = ruledTiles[connections];
        var (model, fallback) = models.Tiles![(int)tile];
        return (model ?? (fallback == RuledMeshFallback.Base ? models.Decor : models.Tiles[(int)fallback - 1].Model), quarterTurns);
    }

    /// <summary>Adds faces without culling or side shading, in the light of their own cell, or in full light if the block emits any.</summary>
    public static void AddPlanes<TUvs>(Chunk chunk, int cell, ReadOnlySpan<Face> faces, BlockData block, int state, bool isEmissive) where TUvs : struct, IUvLayout
    {
        var light = isEmissive ? 0xFF : chunk.lights is { } lights ? lights[cell] : 0;
        foreach (var face in faces)
            QuadWriter.AddFace<TUvs>(chunk.mesh!, face, ChunkCells.LocalPositionOf(cell), block, state, LightGeneration.LightValues[light & 15], LightGeneration.LightValues[light >> 4]);
    }

    /// <summary>The model that is drawn for a cell of the world, and its rotation. Null for blocks that have no model of their own.</summary>
    public static (CustomMeshData? Model, int QuarterTurns) FindModel(Vector3Int position)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(position.X, position.Y, position.Z);
        if (ChunkCustomMesh.Find(id) is not { } models || BlockDataBase.Get(id) is not { } block)
            return default;
        return models.Tiles is null
            ? (SelectModel(models, block, state), CellState.GetQuarterTurns(state))
            : SelectRuledModel(models, GetConnections(position, block, static (own, other, _) => own.ruledCategory == other.ruledCategory));
    }

    static int GetConnections(Vector3Int position, BlockData block, Func<BlockData, BlockData, Vector3Int, bool> connects)
    {
        return GetConnectionBit(0, -1, 0) | GetConnectionBit(1, 0, 1) | GetConnectionBit(2, 1, 0) | GetConnectionBit(3, 0, -1);

        int GetConnectionBit(int bit, int x, int z)
        {
            var offset = new Vector3Int(x, 0, z);
            var next = position + offset;
            return !ChunkUtil.IsOutsideWorld(next) && BlockProvider.GetData(next.X, next.Y, next.Z) is { } other && connects(block, other, offset) ? 1 << bit : 0;
        }
    }

    static void LogModel(string kind, Chunk chunk, int cell)
    {
        if (FaceGeneration.isDebug)
            Log.D($"{kind}, id:{chunk.blocks![cell]}, pos:{ChunkCells.LocalPositionOf(cell)}, rot:{chunk.GetRotationWXYZFast(cell)}", FaceGeneration.debugColor, FaceGeneration.debugPrio, prio: 1);
    }

    static void AddModel<TUvs>(Chunk chunk, int cell, CustomMeshData model, int quarterTurns) where TUvs : struct, IUvLayout
    {
        var (mesh, local) = (chunk.mesh!, ChunkCells.LocalPositionOf(cell));
        var maxVertices = (MaxDrawnVertices - (ChunkEntityPool.Instance?.VertexCount ?? 0) - WorldGeneration.WaitingVertexCount) / ChunkShareDivisor;
        if (mesh.vertices.Count > Math.Max(maxVertices, chunk.wasNear ? MinNearVertices : 0))
        {
            chunk.lacksModels = !chunk.wasNear;
            return;
        }
        var position = chunk.position + local;
        var (sun, blockLight) = LightProvider.GetLight(position.X, position.Y, position.Z);
        var first = mesh.vertices.Count;
        mesh.colors.Extend(model.verticies.Length).Fill(new Color(0, 0, LightGeneration.LightValues[sun], LightGeneration.LightValues[blockLight]));
        QuadWriter.AddUvs<TUvs>(mesh, model.uvs, layer: 0);
        var triangles = mesh.trianglesDecor.Extend(model.triangles.Length);
        for (var i = 0; i < triangles.Length; i++)
            triangles[i] = first + model.triangles[i];
        var vertices = mesh.vertices.Extend(model.verticies.Length);
        var normals = mesh.normals.Extend(model.verticies.Length);
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i] = ChunkCustomMesh.RotateQuarterTurns(model.verticies[i], quarterTurns) + local;
            normals[i] = ChunkCustomMesh.RotateQuarterTurns(model.normals[i], quarterTurns);
        }
    }
}
