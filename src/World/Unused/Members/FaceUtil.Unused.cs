namespace Tamberlyn.World;

public static partial class FaceUtil
{
    /// <summary>Builds the table from the currently registered blocks.</summary>
    public static void InitSideDrawConditions()
    {
        var table = new byte[PairStride * PairStride];
        for (var blockId = 0; blockId < PairStride; blockId++)
            if (BlockDataBase.Get(blockId) is { shape: BlockShape.Custom })
                for (var neighborId = 0; neighborId < PairStride; neighborId++)
                    table[blockId * PairStride + neighborId] = BlockDataBase.Get(neighborId) is null ? (byte)0 : (byte)1;
        Volatile.Write(ref sideDrawConditions, table);
    }

    /// <summary>Returns 1 if the first block's sides are always drawn, otherwise 0.</summary>
    public static byte GetDrawCondition(byte myBlockId, byte theirBlockId)
    {
        if (sideDrawConditions.Length == 0)
            InitSideDrawConditions();
        return sideDrawConditions[myBlockId * PairStride + theirBlockId];
    }

    /// <summary>Light never decides whether a side is drawn.</summary>
    public static byte GetLightCondition(byte myLight, byte theirLight) => 0;

    /// <summary>Whether the face of a block in the world towards the neighbor at the offset is hidden.</summary>
    public static bool IsHideFace(BlockData mainBlock, Vector3Int blockWorldPos, Vector3Int offset, byte mainRotation)
    {
        if (BlockDataBase.Get(mainBlock.id) is { shape: BlockShape.Custom })
            return true;
        var position = blockWorldPos + offset;
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(position.X, position.Y, position.Z);
        if (mainBlock.shape == BlockShape.Cube && ChunkUtil.IsOutsideWorld(position))
            return true;
        return SelectByShape(mainBlock, mainRotation, GetBlockOrEmpty(id), state);
    }

    /// <summary>For the water inside the cell of a sea plant: only the edge of the world hides it.</summary>
    public static bool IsHideFaceSeaInternal(BlockData mainBlock, Vector3Int blockWorldPos, Vector3Int offset) =>
        mainBlock.shape == BlockShape.Cube && ChunkUtil.IsOutsideWorld(blockWorldPos + offset);

    /// <summary>Like <see cref="Structure_IsHideFace"/>, but reads the structure's own arrays instead of the world.</summary>
    public static bool Structure_IsHideFace_WorldUnitited(BlockData mainBlock, Vector3Int blockWorldPos, Vector3Int offset, Vector3Int size, byte mainRotation,
        byte[,,]? rotations, ushort[,,] blocks)
    {
        var position = blockWorldPos + offset;
        if (IsOutside(position, size))
            return true;
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(position.X, position.Y, position.Z, size, rotations, blocks);
        return SelectByShape(mainBlock, mainRotation, GetBlockOrEmpty(id), state);
    }

    /// <summary>Like <see cref="BuildQuadLight"/>, but the rotation affects only the colors.</summary>
    public static void BuildHalfQuadLight(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh)
    {
        var side = (Face.BlockSide)q.faceId;
        var first = QuadWriter.AddCorners(chunkMesh, side, q.v0, q.v1, q.v2, q.v3);
        AddTransposedUvs<PlainUvs>(q, chunkMesh);
        AddSunlitColors(side, chunkMesh.colors, blockData, q.rotation, q.SizeX, q.SizeY);
        AddMergedTriangles(chunkMesh, blockData, side, first);
    }

    // The four colors of a sunlit quad on each side.
    public static void SetColorAndRotationLeft(MeshList<Color> colors, BlockData data, byte rotation, int sizeX, int sizeY) =>
        AddSunlitColors(Face.BlockSide.Left, colors, data, rotation, sizeX, sizeY);

    public static void SetColorAndRotationRight(MeshList<Color> colors, BlockData data, byte rotation, int sizeX, int sizeY) =>
        AddSunlitColors(Face.BlockSide.Right, colors, data, rotation, sizeX, sizeY);

    public static void SetColorAndRotationBottom(MeshList<Color> colors, BlockData data, byte rotation, int sizeX, int sizeY) =>
        AddSunlitColors(Face.BlockSide.Bottom, colors, data, rotation, sizeX, sizeY);

    public static void SetColorAndRotationTop(MeshList<Color> colors, BlockData data, byte rotation, int sizeX, int sizeY) =>
        AddSunlitColors(Face.BlockSide.Top, colors, data, rotation, sizeX, sizeY);

    public static void SetColorAndRotationBack(MeshList<Color> colors, BlockData data, byte rotation, int sizeX, int sizeY) =>
        AddSunlitColors(Face.BlockSide.Back, colors, data, rotation, sizeX, sizeY);

    public static void SetColorAndRotationFront(MeshList<Color> colors, BlockData data, byte rotation, int sizeX, int sizeY) =>
        AddSunlitColors(Face.BlockSide.Front, colors, data, rotation, sizeX, sizeY);
}
