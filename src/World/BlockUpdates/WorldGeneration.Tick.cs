namespace Tamberlyn.World;

public static partial class WorldGeneration
{
    /// <summary>Applies the results of the master's block ticks, which queue no further ticks.</summary>
    public static class Tick
    {
        /// <summary>Main thread.</summary>
        /// <param name="tickData">This peer's results.</param>
        /// <param name="send">Receives the results that changed something, as they were written.</param>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public static void ApplyTickBlocks(List<BlockChange> tickData, Action<List<BlockChange>>? send = null)
        {
            var (cells, written) = (ListPool<ChangedCell>.Get(), ListPool<BlockChange>.Get());
            foreach (var change in tickData)
            {
                var result = WithLiquidSourceFlag(change);
                if (IsIdleLiquid(result))
                    continue;
                written.Add(result);
                Write(result, cells);
            }
            send?.Invoke(written);
            ListPool<BlockChange>.Release(written);
            Finish(cells);
        }

        /// <summary>Applies another peer's results, whose states are final.</summary>
        internal static void ApplyResolved(List<BlockChange> results)
        {
            var cells = ListPool<ChangedCell>.Get();
            foreach (var result in results)
                Write(result, cells);
            Finish(cells);
        }

        static void Write(BlockChange result, List<ChangedCell> cells)
        {
            if (TryWriteBlock(result, out var cell, isTickResult: true))
                cells.Add(cell);
        }

        static void Finish(List<ChangedCell> cells)
        {
            RelightAndRemesh(cells);
            foreach (var cell in cells)
                ApplyEffects(cell);
            ListPool<ChangedCell>.Release(cells);
        }

        /// <summary>A liquid next to at least two sources of the same liquid becomes a source; otherwise the change decides. Other blocks lose the flag.</summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        static BlockChange WithLiquidSourceFlag(BlockChange change)
        {
            var (cell, state, block) = change;
            var isSource = BlockDataBase.Get(block) is { type: BlockType.Liquid }
                && (CellState.IsLiquidSource(state) || IsBetweenSources(cell, block) && (IsSource(cell, block) || WorldHost.Peer.TryFormSource()));
            return change with { State = CellState.WithLiquidSource(state, isSource) };
        }

        /// <summary>Whether at least two neighbors on the same level are sources of the liquid.</summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        internal static bool IsBetweenSources(Vector3Int cell, ushort liquid)
        {
            var sources = 0;
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, 0), (1, 0), (0, -1), (0, 1)])
                if (IsSource(cell + new Vector3Int(x, 0, z), liquid))
                    sources++;
            return sources >= 2;
        }

        static bool IsSource(Vector3Int cell, ushort liquid) => BlockProvider.IsWaterSource(cell) && BlockProvider.Get(cell.X, cell.Y, cell.Z) == liquid;

        /// <summary>Standing liquids keep reporting their state, which needs no relight or remesh. And lava may have turned to stone in the same batch.</summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        static bool IsIdleLiquid(BlockChange change)
        {
            var ((x, y, z), state, block) = change;
            return block is BlockDataBase.WaterID or BlockDataBase.LavaID && BlockProvider.GetIgnorePerlin(x, y, z) is var current
                && (current == BlockDataBase.Instance.stone.id || current == block && BlockProvider.GetRotation(x, y, z, byte.MaxValue) == state);
        }

        /// <summary>A whole block drops one of its entries without a probability test. The last entry is chosen only if it is the only one.</summary>
        internal static DropData? ChooseDrop(ChangedCell cell) =>
            IsHalf(cell) ? Roll(cell.OldBlock!.halfDrop)
            : !IsUpperPart(cell) && !IsWithoutDrops(cell) && cell.OldBlock is { drops: [_, ..] drops } ? drops[Random.Shared.Next(drops.Length - 1)]
            : null;

        static void ApplyEffects(ChangedCell cell)
        {
            TryUpdatePersistentParticle(cell);
            if (cell.Block.isDynamicAudioSource)
                WorldHost.Effects.PlaceAmbience(cell.Position);
            if (!cell.IsReplaced)
                return;
            if (cell.OldId is not (BlockDataBase.WaterID or BlockDataBase.LavaID) && cell.Block.shape != BlockShape.SeaPlant && cell.OldBlock?.HasAdditionalParts() != true)
                PlayBreakEffects(cell);
            if (CanSpawnDrops)
                SpawnDrop(cell, ChooseDrop(cell));
            TryEmptyChest(cell);
            // The master's lava has cooled down, perhaps around a guest.
            if (cell.Block.type is BlockType.Solid)
                WorldHost.Edits.OnChanged(cell.Position, cell.Change.Block, cell.OldId, updateMinimap: true, cacheDuringPlay: true);
        }
    }
}
