/*
 * Walks the cells on the world's outer sides and floor and appends a quad for each open outer face
 * to the caller's list. AddBorder first rules out chunks that need no wall, SelectCells narrows
 * each row to open border cells, and AddCell drops those above the terrain and picks block and
 * light. Nothing is written to the chunk's mesh here.
 */
namespace Tamberlyn.World;

/// <summary>Closes the sides and the floor of the world wherever a cell at or below the terrain surface is not filled by an opaque cube.</summary>
readonly struct WorldWalls(Chunk chunk, CellRows rows, List<Chunk.LitQuad> walls, bool usesCellBlock) : ICellVisitor
{
    static int LastX => WorldConstants.WorldBlockSizeX - 1;
    static int LastZ => WorldConstants.WorldBlockSizeZ - 1;

    /// <summary>Appends one outward quad per open outer face. It shows the generated ground, or with <paramref name="usesCellBlock"/> the cell's own block.</summary>
    public static void AddBorder(ChunkMesherData data, List<Chunk.LitQuad> litQuads, bool usesCellBlock = false)
    {
        var origin = data.chunk.position;
        // The top of the world is not tested, as it gets no wall.
        if (!data.rows.IsOpaque && (origin.X == 0 || origin.Y == 0 || origin.Z == 0 || origin.X + 15 == LastX || origin.Z + 15 == LastZ))
            CellWalk.Run(data.chunk, new WorldWalls(data.chunk, data.rows, litQuads, usesCellBlock));
    }

    public uint SelectCells(int row)
    {
        var start = chunk.position + new Vector3Int(row >> 4, row & 15, 0);
        // With x or y on the border the whole row is outer. Otherwise only its ends can be: bit 0
        // at the first z, bit 15 at the last.
        var outer = start.X == 0 || start.X == LastX || start.Y == 0 ? 0xFFFF : (start.Z == 0 ? 1 : 0) | (start.Z + 15 == LastZ ? 0x8000 : 0);
        // Models and half blocks may block light without filling their cell, so they still get a
        // wall.
        return (uint)(outer & ~(rows[row].BlocksLight & ~(rows[row].Decor | rows[row].Half)));
    }

    public bool AddCell(int cell)
    {
        var local = ChunkCells.LocalPositionOf(cell);
        var position = chunk.position + local;
        var (x, y, z) = (position.X, position.Y, position.Z);
        int surface = PerlinNoise.noiseBuffer![(x << WorldConstants.WorldChunkShiftX) + z];
        if (y > surface)
            return false;
        var (id, sun, blockLight) = (BlockProvider.GenerateGround(y, surface, x, z), 1f, 0f);
        if (id == BlockDataBase.AirID)
        {
            // Where the generated ground is air, the layer comes from the depth scaled to 0 to
            // 255: surface 51 and y 31 give 5 · 20 = 100. A missing layer or block falls back to
            // bedrock, and the light is the cell's own instead of full sun.
            id = (ushort)(WorldData.DepthToLayer[(int)(255f / surface * (surface - y))]?.blockData ?? BlockDataBase.Instance.bedrock).id;
            (sun, blockLight) = (LightGeneration.LightValues[LightProvider.GetSunLight(x, y, z)], LightGeneration.LightValues[LightProvider.GetBlockLight(x, y, z)]);
        }
        // Replaces only the block; the light chosen above stays. A chunk without a block array
        // counts as id 0.
        if (usesCellBlock)
            id = (ushort)new CellSample(chunk.blocks?[cell] ?? 0, 0, 0).Block.id;
        // The three tests are independent, so a bottom corner cell of the world gets three walls.
        if (x == 0 || x == LastX)
            walls.Add(CreateWall(x == 0 ? Face.BlockSide.Left : Face.BlockSide.Right, local, id).WithLight(sun, blockLight));
        if (z == 0 || z == LastZ)
            walls.Add(CreateWall(z == 0 ? Face.BlockSide.Back : Face.BlockSide.Front, local, id).WithLight(sun, blockLight));
        if (y == 0)
            walls.Add(CreateWall(Face.BlockSide.Bottom, local, id).WithLight(sun, blockLight));
        // The caller writes the walls, or leaves some out.
        return false;
    }

    /// <summary>
    /// Corners are relative to the chunk, because the caller passes the local cell.
    /// </summary>
    static Chunk.Quad CreateWall(Face.BlockSide side, Vector3 cell, ushort id)
    {
        var face = FaceUtil.BlockFaces[(int)side];
        return new(face.right + cell, face.rightUp + cell, face.cornerUp + cell, face.corner + cell, (int)side, id, rotation: 0);
    }
}
