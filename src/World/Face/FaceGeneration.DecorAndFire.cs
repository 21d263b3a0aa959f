/*
 * Walks the cells in the Decor bits of each row and lets BlockModelWriter append their geometry to
 * the chunk's mesh. Both visitors return whether they added something, and CellWalk then clears
 * the chunk's isNotHaveMeshData. They differ in the shapes they accept and in how the UV layout is
 * chosen.
 */
namespace Tamberlyn.World;

public static partial class FaceGeneration
{
    /// <summary>Meshes the blocks that the greedy mesher skips: custom models, connecting blocks and fire.</summary>
    internal static class DecorAndFireMesher
    {
        public static void Run(Chunk chunk, CellRows rows)
        {
            if (!rows.HasDecor)
                return;
            // The layout is a struct type argument, so it is chosen once per walk and must match
            // the UV list this mesh uses.
            if (chunk.mesh!.IsArray2D)
                CellWalk.Run(chunk, new Visitor<LayeredUvs>(chunk, rows));
            else
                CellWalk.Run(chunk, new Visitor<PlainUvs>(chunk, rows));
        }

        readonly struct Visitor<TUvs>(Chunk chunk, CellRows rows) : ICellVisitor where TUvs : struct, IUvLayout
        {
            public uint SelectCells(int row) => rows[row].Decor;

            /// <summary>
            /// The order matters: a ruled block with a custom shape takes the first arm. An
            /// undefined block matches none and adds nothing.
            /// </summary>
            public bool AddCell(int cell) => BlockDataBase.Get(chunk.blocks![cell]) switch
            {
                { isRuled: true } block => BlockModelWriter.AddRuled<TUvs>(chunk, cell, block, static (own, other, _) => own.ruledCategory == other.ruledCategory),
                { shape: BlockShape.Fire } block => AddFire(cell, block),
                { shape: BlockShape.Custom } block => BlockModelWriter.AddDecor<TUvs>(chunk, cell, block),
                _ => false,
            };

            bool AddFire(int cell, BlockData block)
            {
                // Must come before the normals are filled, as Last reaches back over the 6 × 4 =
                // 24 newest entries.
                BlockModelWriter.AddPlanes<TUvs>(chunk, cell, FaceUtil.Fire6Faces, block, state: 0, isEmissive: block.light != 0);
                // One normal for all planes, so that the sun lights them alike.
                chunk.mesh!.normals.Last(FaceUtil.Fire6Faces.Length * 4).Fill(Vector3.UnitY);
                return true;
            }
        }
    }

    /// <summary>Meshes custom models only, with plain UVs. Connecting blocks show their base model.</summary>
    internal readonly struct DecorMesher(Chunk chunk, CellRows rows) : ICellVisitor
    {
        public static void Run(Chunk chunk, CellRows rows) => CellWalk.Run(chunk, new DecorMesher(chunk, rows));

        public uint SelectCells(int row) => rows[row].Decor;

        public bool AddCell(int cell) => BlockDataBase.Get(chunk.blocks![cell]) is { shape: BlockShape.Custom } block && BlockModelWriter.AddDecor<PlainUvs>(chunk, cell, block);
    }
}
