namespace Tamberlyn.Game;

public static partial class LightGeneration
{
    /// <summary>
    /// Sun light after a batch of changed cells, which hold their new blocks already: keeps the sun heights of their columns
    /// and lets the light follow. Tells which chunks look different, each once until its <see cref="Chunk.isTempLightPass1"/> is cleared.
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

        /// <summary>The list is the job's own and holds until its next run.</summary>
        public List<Chunk> Execute()
        {
            chunks.Clear();
            try
            {
                if (sunMap is not { } suns)
                    return chunks;
                for (var i = inputs.Count - 1; i >= 0; i--)
                    if (!ChunkUtil.IsOutsideWorld(inputs[i]))
                        KeepSunHeight(suns, inputs[i]);
                LightFlood.SettleSun(inputs, changed);
            }
            finally
            {
                inputs.Clear();
            }
            TakeNew(changed, chunks);
            return chunks;
        }

        /// <summary>A block that stops the sun raises the height; one that opens the column lets it fall to the next that does.</summary>
        void KeepSunHeight(byte[] suns, Vector3Int cell)
        {
            ref var height = ref suns[ColumnOf(cell.X, cell.Z)];
            if (!IsSunPass(BlockProvider.Get(cell.X, cell.Y, cell.Z)))
            {
                // A byte has no room for what lies above the topmost layer.
                if (cell.Y >= height && cell.Y < 255)
                    height = (byte)(cell.Y + 1);
                return;
            }
            if (cell.Y != height - 1)
                return;
            while (height > 1 && IsSunPass(BlockProvider.Get(cell.X, height - 1, cell.Z)))
                height--;
            // All of the column lies open only now.
            for (var y = cell.Y - 1; y >= height; y--)
                inputs.Add(cell with { Y = y });
        }
    }

    /// <summary>Moves the chunks that no job of the same update has reported yet.</summary>
    static void TakeNew(List<Chunk> changed, List<Chunk> chunks)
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
