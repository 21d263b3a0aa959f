using System.Runtime.InteropServices;

namespace Tamberlyn.World;

/// <summary>Meshes cubes, liquids and plants, with one texture array for all cubes.</summary>
public sealed class ChunkArray2DCoolGreedyMesher : ChunkMesherModule
{
    protected override string DebugName => "Cool mesher";

    protected override void Run(ChunkMesherData data)
    {
        if (!IsGreedyMesherEnabled)
            return;
        var mesher = data.Array2DCoolGreedyMesh;
        mesher.Run(data.chunk, data.rows);
        var (position, mesh) = (data.chunk.position, data.chunk.mesh!);
        var underwater = data.UnderwaterQuads;
        underwater.Clear();
        foreach (ref readonly var quad in mesher.Quads)
            if (position.Y < PerlinNoise.WaterLevel && IsUnderwater(position, quad))
                underwater.Add(quad);
            else
                Add(quad);
        if (underwater.Count == 0)
            return;
        mesh.BeginUnderwaterFaces(PerlinNoise.WaterLevel - 0.5f - position.Y);
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(underwater))
            Add(quad);

        void Add(in Chunk.CoolQuad quad)
        {
            data.chunk.isNotHaveMeshData = false;
            FaceUtil.BuildQuadsArray2DCoolGreedy(quad, BlockDataBase.blockDb[quad.blockId]!, mesh);
        }
    }

    /// <summary>Whether a face can only be seen through the surface of the sea or a lake.</summary>
    static bool IsUnderwater(Vector3Int chunk, in Chunk.CoolQuad quad)
    {
        // Water doesn't fill the topmost cell, so the upper edges of the shore are above it.
        var surface = PerlinNoise.WaterLevel - 1;
        if (chunk.Y + Math.Max(quad.v0.Y, quad.v2.Y) >= surface + 0.5f)
            return false;
        var center = (quad.v0 + quad.v2) * 0.5f;
        var front = chunk + center + (Vector3)FaceUtil.DirectionFaces[quad.faceId] * 0.5f;
        ReadOnlySpan<Vector3> corners = [quad.v0, quad.v1, quad.v2, quad.v3];
        foreach (var corner in corners)
        {
            // A little inside the corner.
            var cell = Vector3Int.CellOf(front + (corner - center) * 0.99f);
            if (!IsWater(cell) || !IsWater(new(cell.X, surface, cell.Z)))
                return false;
        }
        return true;
    }

    static bool IsWater(Vector3Int cell) => BlockDataBase.Get(BlockProvider.Get(cell)) is { id: BlockDataBase.WaterID } or { shape: BlockShape.SeaPlant };
}
