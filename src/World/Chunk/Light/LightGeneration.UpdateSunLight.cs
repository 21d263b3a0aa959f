namespace Tamberlyn.World;

public static partial class LightGeneration
{
    /// <summary>
    /// Updates sun heights and sunlight for a batch of cells whose new blocks are already written.
    /// Reports each chunk that needs a remesh once, until its <see cref="Chunk.isTempLightPass1"/> is cleared.
    /// </summary>
    public sealed class UpdateSunLight
    {
        readonly List<Vector3Int> inputs = [];
        readonly List<Chunk> changed = [];
        readonly List<Chunk> chunks = [];

        public UpdateSunLight Add(int worldX, int worldY, int worldZ)
        {
            inputs.Add(new Vector3Int(worldX, worldY, worldZ));
            return this;
        }

        /// <summary>Returns the chunks that need a remesh. The list is reused by the next call.</summary>
        public List<Chunk> Execute()
        {
            chunks.Clear();
            try
            {
                if (sunMap is not { } sunHeights)
                    return chunks;
                for (var i = inputs.Count - 1; i >= 0; i--)
                    if (!ChunkUtil.IsOutsideWorld(inputs[i]))
                        UpdateSunHeight(sunHeights, inputs[i]);
                LightFlood.UpdateSunLightAt(inputs, changed);
            }
            finally
            {
                inputs.Clear();
            }
            CollectUnreportedChunks(changed, chunks);
            return chunks;
        }

        /// <summary>An opaque block raises the sun height; removing the topmost one lowers it to the next opaque block.</summary>
        void UpdateSunHeight(byte[] sunHeights, Vector3Int cell)
        {
            ref var height = ref sunHeights[GetColumnIndex(cell.X, cell.Z)];
            if (!IsSunPass(BlockProvider.Get(cell.X, cell.Y, cell.Z)))
            {
                // 256 does not fit in a byte.
                if (cell.Y >= height && cell.Y < 255)
                    height = (byte)(cell.Y + 1);
                return;
            }
            if (cell.Y != height - 1)
                return;
            while (height > 1 && IsSunPass(GetColumnBlock(cell.X, height - 1, cell.Z)))
                height--;
            // The cells below are newly exposed to the sky.
            for (var y = cell.Y - 1; y >= height; y--)
                inputs.Add(cell with { Y = y });
        }
    }

    /// <summary>Moves the chunks that the current block update has not reported yet to the result list.</summary>
    static void CollectUnreportedChunks(List<Chunk> changed, List<Chunk> chunks)
    {
        foreach (var chunk in changed)
        {
            if (chunk.isTempLightPass1)
                continue;
            chunk.isTempLightPass1 = true;
            chunks.Add(chunk);
        }
        changed.Clear();
    }
}
