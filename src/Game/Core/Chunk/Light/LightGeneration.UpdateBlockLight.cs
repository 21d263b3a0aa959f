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

        /// <summary>Carries the light of a held block, which is one level weaker in the hand, from where it was into the cell. Air puts it out.</summary>
        public List<Chunk> ExecuteAsHandLight(Vector3Int place, int heldBlockId)
        {
            if (carried is { } old)
                inputs.Add(old.Place);
            inputs.Add(place);
            carried = GetBlockSelfLight(heldBlockId) is > 1 and var light && ChunkProvider.SafeGet(place.X, place.Y, place.Z) is { } chunk
                ? new CarriedLight(chunk, ChunkCells.IndexOf(place), (byte)(light - 1))
                : null;
            return Execute();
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
