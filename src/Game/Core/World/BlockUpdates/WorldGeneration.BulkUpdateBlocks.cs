namespace Tamberlyn.Game;

public static partial class WorldGeneration
{
    /// <summary>The batch that all features share: they fill it, send it and carry it out in one go.</summary>
    public static BulkUpdateBlocks bulkUpdateBlocksInstant { get; } = new();

    /// <summary>Many changes at once, as explosions and growing trees make them: light and meshes are brought up to date once for all. Main thread.</summary>
    public sealed class BulkUpdateBlocks
    {
        List<BlockChange> data = [];

        public int Count => data.Count;

        /// <summary>Cells outside the world are ignored.</summary>
        public void AddBlock(Vector3Int pos, byte side, ushort blockId)
        {
            if (!ChunkUtil.IsOutsideWorld(pos))
                data.Add(new BlockChange(pos, side, blockId));
        }

        /// <summary>The batch as it travels to the other players.</summary>
        public byte[] GetNetworkData() => BlockChange.Write(data);

        /// <summary>Applies the batch and empties it. Nothing drops, and no neighbour reacts.</summary>
        public void Execute()
        {
            if (!NetworkManager.Instance.Exists())
                return;
            // What hears of these changes may fill and carry out the next batch meanwhile.
            var changes = data;
            data = [];
            var cells = new List<ChangedCell>(changes.Count);
            foreach (var change in changes)
                if (TryWrite(AsPlaced(change), out var cell))
                    cells.Add(cell);
            LightAndMesh(cells);
            foreach (var cell in cells)
            {
                UpdatePersistentParticle(cell);
                WorldEntity.Instance.OrNull()?.CachBlockData(cell.Position, cell.Change.Block, cell.OldId, updateMinimap: true, cacheDuringPlay: true);
            }
        }

        /// <summary>What was left unsaid in one world must not happen in the next.</summary>
        internal void Clear() => data.Clear();
    }
}
