namespace Tamberlyn.Game;

public static partial class LightGeneration
{
    /// <summary>The light of glowing blocks after a batch of changed cells. Runs after <see cref="UpdateSunLight"/> and reports like it.</summary>
    public sealed class UpdateBlockLight
    {
        readonly List<Vector3Int> inputs = [];
        readonly List<Chunk> changed = [];
        readonly List<Chunk> chunks = [];

        public UpdateBlockLight Add(int worldX, int worldY, int worldZ)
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
                LightFlood.SettleGlow(inputs, changed);
            }
            finally
            {
                inputs.Clear();
            }
            TakeNew(changed, chunks);
            return chunks;
        }
    }
}
