namespace Tamberlyn.World;

/// <summary>The per-block mesher of each flat-lit preset. All of them write normals, because materials cull back faces by the normal.</summary>
public static partial class FaceGeneration
{
    internal static class NormalMesher
    {
        public static void Run(ChunkMesherData data) => new PerBlockMesher<PlainUvs>(data, connectsRuledBlocks: false).Run();
    }

    internal static class NormalShadowMesher
    {
        public static void Run(ChunkMesherData data) => NormalMesher.Run(data);
    }

    internal static class ShadowArray2DMesher
    {
        public static void Run(ChunkMesherData data) => new PerBlockMesher<LayeredUvs>(data, connectsRuledBlocks: false).Run();
    }

    /// <summary>The only one that connects fences, pipes and mechanisms to their neighbors.</summary>
    internal static class Array2DMesher
    {
        public static void Run(ChunkMesherData data) => new PerBlockMesher<LayeredUvs>(data, connectsRuledBlocks: true).Run();

        public static bool Connects(BlockData block, BlockData neighbor, Vector3Int offset) => block.ruledCategory switch
        {
            RuledCategory.Mechanisms => neighbor.isMechanism,
            RuledCategory.Fence => IsFence(neighbor),
            RuledCategory.Everything => neighbor.isMechanism || IsFence(neighbor),
            RuledCategory.VeticalPipe => offset.Z != 0 && neighbor.id == block.id,
            _ => false,
        };

        static bool IsFence(BlockData block)
        {
            var blocks = BlockDataBase.Instance;
            return block == blocks.fenceStone || block == blocks.fenceWood || block == blocks.gateStone || block == blocks.gateWood;
        }
    }
}
