/*
 * Turns the exposed faces of one chunk into quads whose corners carry their own sun and block
 * light. Run first notes the exposed sides per cell in data.CellSides, then CellWalk asks
 * SelectCells for each row and calls AddCell for the cells found. AddCell culls faces and passes
 * the rest to AddFace, which samples the nine cells in front and appends a quad to the chunk's
 * mesh. The side bits must be complete before the walk starts.
 */
namespace Tamberlyn.World;

public static partial class FaceGeneration
{
    /// <summary>
    /// Meshes a chunk's own cubes, liquids and plants face by face, with <see cref="CornerShading"/>. Half blocks are drawn whole.
    /// Unlike in other chunk meshes, blue and alpha hold darkness: 1 is unlit.
    /// </summary>
    internal readonly struct CoolMesher(ChunkMesherData data) : ICellVisitor
    {
        /// <summary>
        /// AllSides sets one bit per BlockSide. Outside must stay negative, because GetLevel
        /// recognizes it by its sign bit.
        /// </summary>
        const int AllSides = 63, Outside = -1;

        /// <summary>The 3 × 3 cells in front of a face are numbered (u + 1) × 3 + v + 1.</summary>
        const int CellCount = 9, Center = 4;

        /// <summary>The cells of the corners towards (-u, -v), (-u, +v), (+u, +v) and (+u, -v).</summary>
        static readonly (int EdgeU, int EdgeV, int Diagonal)[] corners = [(1, 3, 0), (1, 5, 2), (7, 5, 8), (7, 3, 6)];

        public static void Run(ChunkMesherData data)
        {
            var faces = data.Candidates.IncludeOutward(data.chunk, data.rows, AllSides);
            foreach (ref readonly var face in faces)
                if (face.IsInChunk)
                    data.CellSides.Add(ChunkCells.IndexOf(face.Position), face.Side);
            // Plants are drawn without side bits, so a chunk with plants but no candidate faces
            // still has to be walked.
            if (!faces.IsEmpty || data.rows.HasPlants)
                CellWalk.Run(data.chunk, new CoolMesher(data));
        }

        public uint SelectCells(int row) => data.CellSides.TakeRow(row) | data.rows[row].Plant;

        public bool AddCell(int cell)
        {
            var (sides, block) = (data.CellSides.TakeCell(cell), data.Candidates.GetCell(cell).Block);
            var faces = block.shape switch { BlockShape.Cube => FaceUtil.BlockFaces, BlockShape.Water => FaceUtil.WaterFaces, BlockShape.Plant => FaceUtil.PlantFaces, _ => [] };
            var local = ChunkCells.LocalPositionOf(cell);
            var worldSize = new Vector3Int(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ);
            var hasFaces = false;
            for (var i = 0; i < faces.Length; i++)
            {
                // For cubes and water, i is a BlockSide: sides = 9 (binary 1001) passes only Left
                // (0) and Top (3). For plants it just numbers the two crossed planes, so the bits
                // are ignored.
                if (block.shape != BlockShape.Plant && (sides >> i & 1) == 0 || FaceUtil.Structure_IsHideFace(block, data.chunk.position + local, FaceUtil.DirectionFaces[i], worldSize, 0))
                    continue;
                AddFace(faces[i], block, local);
                hasFaces = true;
            }
            return hasFaces;
        }

        void AddFace(Face face, BlockData block, Vector3Int local)
        {
            Span<int> sunLevels = stackalloc int[CellCount], blockLevels = stackalloc int[CellCount];
            Span<bool> solidCells = stackalloc bool[CellCount];
            var position = data.chunk.position + local;
            for (var i = 0; i < CellCount; i++)
            {
                var front = position + GetOffset(face.side, i);
                solidCells[i] = BlockProvider.GetData(front.X, front.Y, front.Z) is { passability: BlockPassability.NotPassable };
                // A plant takes the light of its own cell for all nine entries, which gives its
                // corners equal levels. Solidity still comes from the cells in front.
                var lit = block.shape == BlockShape.Plant ? position : front;
                (sunLevels[i], blockLevels[i]) = ChunkUtil.IsOutsideWorld(lit)
                    ? (Outside, Outside)
                    : (LightProvider.GetSunLight(lit.X, lit.Y, lit.Z), LightProvider.GetBlockLight(lit.X, lit.Y, lit.Z));
            }
            Span<float> sunShading = stackalloc float[4], blockShading = stackalloc float[4];
            var isLit = false;
            for (var corner = 0; corner < 4; corner++)
            {
                var (edgeU, edgeV, diagonal) = corners[corner];
                var occlusion = CornerShading.GetOcclusion(LightGeneration.lightData!, face.side, solidCells[edgeU], solidCells[edgeV], solidCells[diagonal]);
                // Occlusion scales only the light that arrives: level 12 gives 0.8, and with
                // occlusion 0.25 the darkness is 1 - 0.8 + 0.2 = 0.4. At level 0 it is 1 whatever
                // the occlusion.
                var (sun, blockLight) = (GetLevel(corner, sunLevels) / 15f, GetLevel(corner, blockLevels) / 15f);
                (sunShading[corner], blockShading[corner]) = (1 - sun + sun * occlusion, 1 - blockLight + blockLight * occlusion);
                isLit |= sun > 0 || blockLight > 0;
            }
            if (!isLit)
                return;
            Structure_BuildFaceStandardMesh(block, data.chunk.mesh!, face, local, sunShading, blockShading);
            FaceUtil.FillNormals((int)face.side, data.chunk.mesh!.normals);
        }

        /// <summary>The offset from a block to one of the cells in front of its face.</summary>
        static Vector3Int GetOffset(Face.BlockSide side, int cell)
        {
            // Relies on BlockSide listing opposite sides in pairs, the negative direction first.
            // Right (1) with cell 7 gives u = 1, v = 0, outward = 1, so the offset is (1, 0, 1).
            // For Left and Right, u runs along +Z but the face's right edge along -Z, which is why
            // AddStructureLight reverses their colors.
            var (u, v, outward) = (cell / 3 - 1, cell % 3 - 1, (int)side % 2 * 2 - 1);
            return ((int)side / 2) switch { 0 => new(outward, v, u), 1 => new(u, outward, v), _ => new(u, v, outward) };
        }

        /// <summary>A corner that touches the world's edge is dark.</summary>
        static int GetLevel(int corner, ReadOnlySpan<int> levels)
        {
            var (center, edgeU, edgeV, diagonal) = (levels[Center], levels[corners[corner].EdgeU], levels[corners[corner].EdgeV], levels[corners[corner].Diagonal]);
            // The OR is negative as soon as one level is Outside, so the -1 never enters the
            // average.
            return (center | edgeU | edgeV | diagonal) < 0 ? 0 : CornerShading.GetLevel(center, edgeU, edgeV, diagonal);
        }
    }
}
