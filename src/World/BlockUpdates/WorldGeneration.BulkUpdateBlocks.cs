namespace Tamberlyn.World;

public static partial class WorldGeneration
{
    /// <summary>The shared batch. A caller fills, sends and executes it without yielding in between.</summary>
    public static BulkUpdateBlocks bulkUpdateBlocksInstant { get; } = new();

    [ModuleInitializer]
    internal static void ResetBulkUpdatesOnWorldEnd() => WorldLifetime.Ended += static () => bulkUpdateBlocksInstant.Clear();

    /// <summary>A batch of block changes, such as an explosion or a grown tree, with a single light update and remesh. Main thread only.</summary>
    public sealed partial class BulkUpdateBlocks
    {
        List<BlockChange> data = [];

        /// <summary>Cells outside the world are ignored.</summary>
        public void AddBlock(Vector3Int pos, byte side, ushort blockId)
        {
            if (!ChunkUtil.IsOutsideWorld(pos))
                data.Add(new BlockChange(pos, side, blockId));
        }

        /// <summary>Applies the batch and empties it. Only chests drop their contents. Blocks beside the batch are ticked, but not those in it, so that buildings stay as designed.</summary>
        /// <param name="send">Receives the changes as they were written, before their side effects can change further cells. It must not keep the list.</param>
        public void Execute(Action<List<BlockChange>>? send = null)
        {
            if (!WorldHost.Peer.HasSession)
                return;
            // Event handlers may fill and execute another batch while this one is applied.
            var changes = data;
            data = ListPool<BlockChange>.Get();
            var cells = ListPool<ChangedCell>.Get();
            for (var i = 0; i < changes.Count; i++)
            {
                changes[i] = WithPlacedLiquidSource(changes[i]);
                if (TryWriteBlock(changes[i], out var cell))
                    cells.Add(cell);
            }
            send?.Invoke(changes);
            Finish(cells);
            ListPool<ChangedCell>.Release(cells);
            ListPool<BlockChange>.Release(changes);
        }

        /// <summary>Applies another peer's batch, whose states are final.</summary>
        internal static void ApplyResolved(List<BlockChange> changes)
        {
            if (changes.Count == 0)
                return;
            var cells = new List<ChangedCell>(changes.Count);
            foreach (var change in changes)
                if (TryWriteBlock(change, out var cell))
                    cells.Add(cell);
            Finish(cells);
        }

        static void Finish(List<ChangedCell> cells)
        {
            RelightAndRemesh(cells);
            foreach (var cell in cells)
            {
                TryUpdatePersistentParticle(cell);
                WorldHost.Edits.OnChanged(cell.Position, cell.Change.Block, cell.OldId, updateMinimap: true, cacheDuringPlay: true);
                if (!WorldHost.Peer.IsMaster)
                    continue;
                TickSystemProvider.TickSystem?.InstantTick(cell.Position);
                TryEmptyChest(cell);
            }
            if (WorldHost.Peer.IsMaster)
                TickSurroundings(cells);
        }

        /// <summary>Lets water flow into a crater, and blocks fall that have lost their support or one of their cells.</summary>
        static void TickSurroundings(List<ChangedCell> cells)
        {
            if (TickSystemProvider.TickSystem is not { } ticks)
                return;
            var batch = new HashSet<Vector3Int>(cells.Count);
            foreach (var cell in cells)
                batch.Add(cell.Position);
            foreach (var cell in cells)
                foreach (var offset in FaceUtil.DirectionFaces)
                    if (cell.Position + offset is var next && BlockProvider.GetIgnorePerlin(next) is var id && BlockDataBase.Get(id) is { } block && block.DependsOnNeighbors
                        && (!block.HasAdditionalParts() || id == cell.OldId) && !batch.Contains(next))
                    {
                        ticks.AddBlockTick(next, id);
                        ticks.ForceTick(next);
                    }
        }

        /// <summary>Discards pending changes when the world is unloaded.</summary>
        internal void Clear() => data.Clear();
    }
}
