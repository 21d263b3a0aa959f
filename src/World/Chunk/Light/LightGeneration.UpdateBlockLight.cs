namespace Tamberlyn.World;

public static partial class LightGeneration
{
    /// <summary>Updates block light for a batch of changed cells. Runs after <see cref="UpdateSunLight"/> and reports chunks in the same way.</summary>
    public sealed class UpdateBlockLight
    {
        readonly List<Vector3Int> inputs = [];
        readonly List<Chunk> changed = [];
        readonly List<Chunk> chunks = [];
        HandLight? handLight;

        public UpdateBlockLight Add(int worldX, int worldY, int worldZ)
        {
            inputs.Add(new Vector3Int(worldX, worldY, worldZ));
            return this;
        }

        /// <summary>
        /// Moves this instance's hand light to the position, one level weaker than the held block's own light. A non-emissive block turns it off.
        /// </summary>
        public List<Chunk> ExecuteAsHandLight(Vector3Int position, int heldBlockId)
        {
            if (handLight is { } old)
                inputs.Add(old.Position);
            inputs.Add(position);
            HandLight[] others = [.. handLights.Where(light => !ReferenceEquals(light, handLight))];
            handLight = GetBlockSelfLight(heldBlockId) is > 1 and var level && ChunkProvider.SafeGet(position.X, position.Y, position.Z) is { } chunk
                ? new HandLight(chunk, ChunkCells.IndexOf(position), (byte)(level - 1))
                : null;
            handLights = handLight is null ? others : [.. others, handLight];
            return Execute();
        }

        /// <summary>Returns the chunks that need a remesh. The list is reused by the next call.</summary>
        public List<Chunk> Execute()
        {
            chunks.Clear();
            try
            {
                LightFlood.UpdateBlockLightAt(inputs, changed);
            }
            finally
            {
                inputs.Clear();
            }
            CollectUnreportedChunks(changed, chunks);
            return chunks;
        }
    }
}
