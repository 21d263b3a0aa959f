/*
 * Appends to a chunk's mesh the geometry of the cells marked as decor in the rows, which have to
 * be read from the same chunk first. Run hands each marked cell to AddCell, which picks one of
 * three paths: a tile chosen by its neighbours, a stored model, or fire. The first two end in
 * AddModel, which copies a turned model into the shared decor triangle list, while fire builds
 * quads and files them by material. The vertex lists run in parallel, so positions, normals,
 * colors and texture coordinates have to grow by equal counts.
 */
namespace Tamberlyn.Game;

public static partial class FaceGeneration
{
    /// <summary>Meshes the blocks that the greedy mesher skips: custom models, connecting blocks and fire.</summary>
    internal static class DecorAndFireMesher
    {
        /// <summary>Tile and quarter turns, indexed by a mask of connected neighbours (1: -x, 2: +z, 4: +x, 8: -z).</summary>
        static readonly (RuledMeshTile Tile, int Turns)[] ruledTiles =
        [
            (RuledMeshTile.None, 0), (RuledMeshTile.One, 0), (RuledMeshTile.One, 1), (RuledMeshTile.TwoAdjacent, 3),
            (RuledMeshTile.One, 2), (RuledMeshTile.TwoOpposite, 0), (RuledMeshTile.TwoAdjacent, 0), (RuledMeshTile.Three, 1),
            (RuledMeshTile.One, 3), (RuledMeshTile.TwoAdjacent, 2), (RuledMeshTile.TwoOpposite, 1), (RuledMeshTile.Three, 0),
            (RuledMeshTile.TwoAdjacent, 1), (RuledMeshTile.Three, 3), (RuledMeshTile.Three, 2), (RuledMeshTile.Four, 0),
        ];

        /// <summary>Visits cells in x, y, z order. A cell that throws is logged and skipped.</summary>
        public static void Run(Chunk chunk, ChunkMesh mesh, CellRows rows)
        {
            // CellRows.Read clears this flag when the chunk has no block array, so the blocks! in
            // AddCell relies on this test too.
            if (!rows.HasDecor)
                return;
            // Clearing the lowest set bit each time visits only marked cells. Row 18 is x 1, y 2;
            // bit 3 in it is z 3, giving cell 18 × 16 + 3 = 291.
            for (var row = 0; row < 256; row++)
                for (var cells = (uint)rows[row].Decor; cells != 0; cells &= cells - 1)
                {
                    var cell = row * 16 + BitOperations.TrailingZeroCount(cells);
                    try
                    {
                        // The flag is only ever cleared here, so cells that add nothing leave it
                        // as it was.
                        if (AddCell(chunk, mesh, cell))
                            chunk.isNotHaveMeshData = false;
                    }
                    catch (Exception error)
                    {
                        Log.Error($"The block {chunk.blocks![cell]} at cell {cell} of {chunk} can't be drawn: {error}");
                    }
                }
        }

        static bool AddCell(Chunk chunk, ChunkMesh mesh, int cell)
        {
            var id = chunk.blocks![cell];
            if (BlockDataBase.Get(id) is not { } block)
                return false;
            var local = ChunkCells.LocalPositionOf(cell);
            var state = chunk.GetRotationWXYZFast(cell);
            // The ruled test comes before the shape, so a ruled block takes its tile path whatever
            // its shape is.
            if (!block.isRuled)
                return block.shape switch
                {
                    BlockShape.Fire => AddFire(chunk, mesh, cell, local, id, block),
                    BlockShape.Custom => AddDecor(chunk, mesh, local, id, block, state),
                    _ => false,
                };
            return AddRuled(chunk, mesh, local, id, block);
        }

        /// <summary>Selects the tile from the four horizontal neighbours, including those in other chunks.</summary>
        static bool AddRuled(Chunk chunk, ChunkMesh mesh, Vector3Int local, int id, BlockData block)
        {
            if (ChunkCustomMesh.Find(id)?.Tiles is not { } tiles)
            {
                Log.Error($"ruledMeshDict dont contain {id}");
                return false;
            }
            var position = chunk.position + local;
            // Neighbours at -x and +z, for example, set bits 0 and 1; mask 3 selects TwoAdjacent
            // with three quarter turns.
            var (tile, quarterTurns) = ruledTiles[GetConnectionBit(0, -1, 0) | GetConnectionBit(1, 0, 1) | GetConnectionBit(2, 1, 0) | GetConnectionBit(3, 0, -1)];
            var (model, fallback) = tiles[(int)tile];
            // A tile without its own model borrows the block's plain model or another tile's.
            // Fallback values are one higher than the tile index they name, hence the - 1. The
            // turns still come from the tile first selected.
            model ??= fallback == RuledMeshFallback.Base ? ChunkCustomMesh.Find(id)!.Decor : tiles[(int)fallback - 1].Model;
            if (model is null)
            {
                Log.Error($"Null fallback tile for {id}");
                return false;
            }
            AddModel(mesh, model, local, quarterTurns, LightAt(position));
            return true;

            int GetConnectionBit(int bit, int x, int z)
            {
                var next = position + new Vector3Int(x, 0, z);
                // Blocks join by equal category, not by id. The world bounds are tested first, so
                // no block is looked up outside them.
                return !ChunkUtil.IsOutsideWorld(next) && BlockProvider.GetData(next.X, next.Y, next.Z) is { } other && other.ruledCategory == block.ruledCategory ? 1 << bit : 0;
            }
        }

        static bool AddDecor(Chunk chunk, ChunkMesh mesh, Vector3Int local, int id, BlockData block, int state)
        {
            // The first cell of a multi-cell block draws the whole model.
            if (block.isPartBlock && CellState.IsSecondaryPart(state))
                return false;
            // Throwing leaves the report to Run, which logs the cell and goes on with the next.
            var models = ChunkCustomMesh.Find(id) ?? throw new InvalidOperationException("It has no model");
            var (isUpper, isOpen) = (CellState.IsUpper(state), CellState.IsOpen(state));
            // Wall attachment outranks the open state, but only for the lower part. An open block
            // without an interacted model keeps its closed one.
            var model = block.isUseSpecialWallAttachement && !isUpper ? models.WallAttached
                : isOpen && models.Interacted is not null ? isUpper ? models.InteractedY : models.Interacted
                : isUpper ? models.DecorY : models.Decor;
            AddModel(mesh, model ?? throw new InvalidOperationException("It has no model"), local, CellState.GetQuarterTurns(state), LightAt(chunk.position + local));
            return true;
        }

        static Color LightAt(Vector3Int position)
        {
            var (sun, block) = LightProvider.GetLight(position.X, position.Y, position.Z);
            // Models leave red and green at 0, the channels in which fire stores its codes. Blue
            // is sunlight and alpha is block light.
            return new Color(0, 0, LightGeneration.LightValues[sun], LightGeneration.LightValues[block]);
        }

        static void AddModel(ChunkMesh mesh, CustomMeshData model, Vector3Int local, int quarterTurns, Color light)
        {
            // Taken before the vertices are appended, because model indices count from 0: with 100
            // vertices already there, index 2 becomes 102.
            var first = mesh.vertices.Count;
            mesh.colors.Extend(model.verticies.Length).Fill(light);
            if (mesh.IsArray2D)
            {
                var uvs = mesh.uvs2D.Extend(model.uvs.Length);
                for (var i = 0; i < uvs.Length; i++)
                    uvs[i] = new Vector3(model.uvs[i], 0);
            }
            else
                model.uvs.CopyTo(mesh.uvs.Extend(model.uvs.Length));
            var triangles = mesh.trianglesDecor.Extend(model.triangles.Length);
            for (var i = 0; i < triangles.Length; i++)
                triangles[i] = first + model.triangles[i];
            var vertices = mesh.vertices.Extend(model.verticies.Length);
            var normals = mesh.normals.Extend(model.verticies.Length);
            for (var i = 0; i < vertices.Length; i++)
            {
                // Turning comes before the shift, so the model turns about its own origin and not
                // the chunk's.
                vertices[i] = ChunkCustomMesh.RotateQuarterTurns(model.verticies[i], quarterTurns) + local;
                normals[i] = ChunkCustomMesh.RotateQuarterTurns(model.normals[i], quarterTurns);
            }
        }

        /// <summary>Adds all six faces without culling. The red and green vertex color channels encode the corner and the side.</summary>
        static bool AddFire(Chunk chunk, ChunkMesh mesh, int cell, Vector3Int local, int id, BlockData block)
        {
            var stored = chunk.lights is { } lights ? lights[cell] : 0;
            // The low four bits hold sunlight, the high four block light: 60 gives 12 and 3. Fire
            // that emits light ignores the stored value and takes full levels.
            var (sun, blockLight) = block.light != 0 ? (15, 15) : (stored & 15, stored >> 4);
            foreach (var face in FaceUtil.Fire6Faces)
                AddFireFace(mesh, face, local, id, block, LightGeneration.LightValues[sun], LightGeneration.LightValues[blockLight]);
            return true;
        }

        static void AddFireFace(ChunkMesh mesh, Face face, Vector3Int local, int id, BlockData block, float sun, float blockLight)
        {
            var first = mesh.vertices.Count;
            var vertices = mesh.vertices.Extend(4);
            var isVertical = face.side is not (Face.BlockSide.Bottom or Face.BlockSide.Top);
            // Upright sides start one vertex earlier, in the order 3, 0, 1, 2. Top and Bottom,
            // which are the two diagonals here, keep their own order. The texture corners and
            // color codes below follow the order written here.
            for (var i = 0; i < vertices.Length; i++)
                vertices[i] = face.vertices[isVertical ? i + 3 & 3 : i] + local;

            mesh.normals.Extend(4).Fill(Vector3.UnitY);
            ReadOnlySpan<Vector2> corners = face.side switch
            {
                Face.BlockSide.Left or Face.BlockSide.Back => [new(1, 0), new(0, 0), new(0, 1), new(1, 1)],
                Face.BlockSide.Right or Face.BlockSide.Front => [new(0, 0), new(1, 0), new(1, 1), new(0, 1)],
                Face.BlockSide.Bottom => [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
                _ => [new(1, 0), new(1, 1), new(0, 1), new(0, 0)],
            };
            // Counting from 1 keeps Left distinguishable, since a side number of 0 would vanish
            // from both channels.
            var sideNumber = (int)face.side + 1;
            var isForward = face.side is Face.BlockSide.Left or Face.BlockSide.Back or Face.BlockSide.Top;
            // Only vertices 1 and 2 carry the side in red; 0 and 3 carry it negated in green. Left
            // (1) gets red 0, 32, 33, 1 and green -1, 1, 1, -1.
            ReadOnlySpan<int> codes = isForward ? [0, 32 * sideNumber, 32 * sideNumber + 1, 1] : [1, 32 * sideNumber + 1, 32 * sideNumber, 0];
            var colors = mesh.colors.Extend(4);
            for (var i = 0; i < colors.Length; i++)
                colors[i] = new Color(codes[i], i is 0 or 3 ? -sideNumber : 1, sun, blockLight);
            if (mesh.IsArray2D)
            {
                var uvs = mesh.uvs2D.Extend(4);
                for (var i = 0; i < uvs.Length; i++)
                    uvs[i] = new Vector3(corners[i], 0);
            }
            else
                corners.CopyTo(mesh.uvs.Extend(4));
            // Unlike models, fire goes to the list of its side's material, and each face passes on
            // its own flip.
            AddTriangles(mesh.GetTrianglesArray(block.GetMaterialId(face.side), id), first, face.flip);
        }
    }
}
