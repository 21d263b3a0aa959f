namespace Tamberlyn.World;

/// <summary>The greedy meshers for flat light. Each appends the merged faces of the chunk being meshed to a list.</summary>
public static partial class FaceUtil
{
    /// <summary>How far a liquid's surface lies below the top of its cell.</summary>
    const float LiquidDrop = 0.1f;

    public static void GreedyMeshDark(ChunkMesherData data, List<Chunk.Quad> quads)
    {
        foreach (var (corner, width, height, side, _) in Sweep<DarkRule>(data))
            quads.Add(new(corner + height, corner, corner + width, corner + width + height, side, blockId: 0, rotation: 0));
    }

    public static void GreedyMeshDarkShadow(ChunkMesherData data, List<Chunk.Quad> quads) => GreedyMeshDark(data, quads);

    /// <summary>The sides of liquids are lowered together with the surface.</summary>
    public static void GreedyMeshSun(ChunkMesherData data, List<Chunk.Quad> quads) => AddSunQuads(data, quads, lowerEdgeOffset: -LiquidDrop);

    /// <summary>The sides of liquids are shortened at both ends.</summary>
    public static void GreedyMeshSunShadow(ChunkMesherData data, List<Chunk.Quad> quads) => AddSunQuads(data, quads, lowerEdgeOffset: LiquidDrop);

    public static void GreedyMeshCulledSun(ChunkMesherData data, List<Chunk.Quad> quads)
    {
        foreach (var rectangle in Sweep<CulledSunRule>(data))
            quads.Add(rectangle.ToQuad());
    }

    public static void GreedyMeshAll(ChunkMesherData data, List<Chunk.LitQuad> quads)
    {
        var faces = data.Candidates.IncludeOutward(data.chunk, data.rows, (int)(DirectionBitMask.Right | DirectionBitMask.Top | DirectionBitMask.Front));
        foreach (var rectangle in data.Sweep.Run<AllLightRule>(faces, data.chunk.pendingRenderSides))
            quads.Add(rectangle.ToQuad().WithLight((rectangle.Look.Light & 15) / 15f, (rectangle.Look.Light >> 4) / 15f));
    }

    static List<FaceRectangle> Sweep<TRule>(ChunkMesherData data) where TRule : struct, ISweepRule =>
        data.Sweep.Run<TRule>(data.Candidates.Inward, data.chunk.pendingRenderSides);

    static void AddSunQuads(ChunkMesherData data, List<Chunk.Quad> quads, float lowerEdgeOffset)
    {
        foreach (var rectangle in Sweep<SunRule>(data))
        {
            var quad = rectangle.ToQuad();
            if (BlockDataBase.blockDb[quad.blockId]!.shape == BlockShape.Water)
            {
                var upper = new Vector3(0, -LiquidDrop, 0);
                var lower = quad.faceId == (int)Face.BlockSide.Top ? upper : new Vector3(0, lowerEdgeOffset, 0);
                quad = quad with { v0 = quad.v0 + lower, v1 = quad.v1 + upper, v2 = quad.v2 + upper, v3 = quad.v3 + lower };
            }
            quads.Add(quad);
        }
    }
}
