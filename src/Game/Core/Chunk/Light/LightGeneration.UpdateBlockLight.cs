namespace Tamberlyn.Game;

public static partial class LightGeneration
{
    /// <summary>Updates block light for a batch of changed cells. Runs after <see cref="UpdateSunLight"/> and reports chunks in the same way.</summary>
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

        /// <summary>Moves the hand light to the position, one level weaker than the held block's own light. A non-emissive block turns it off.</summary>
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

        /// <summary>Returns the chunks that need a remesh. The list is reused by the next call.</summary>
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
