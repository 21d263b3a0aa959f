/*
 * Writes a list of block changes, settles light and meshes once for the whole list, and only then
 * runs particles, sounds and drops for each cell. The written cells pass between these steps in
 * one static list, which must be empty again before the next call.
 */
namespace Tamberlyn.Game;

public static partial class WorldGeneration
{
    /// <summary>Applies the results of block ticks. The master client computes them and every peer applies them.</summary>
    public static class Tick
    {
        static readonly List<ChangedCell> cells = [];

        /// <summary>Main thread.</summary>
        public static void ApplyTickBlocks(List<BlockChange> tickData)
        {
            // A change whose write returns false gets no effects or drops here.
            foreach (var change in tickData)
                if (TryWriteBlock(WithLiquidSourceFlag(change), out var cell))
                    cells.Add(cell);
            RelightAndRemesh(cells);
            foreach (var cell in cells)
                ApplyEffects(cell);
            cells.Clear();
        }

        /// <summary>A liquid next to at least two sources of the same liquid becomes a source; otherwise the cell keeps its source flag.</summary>
        static BlockChange WithLiquidSourceFlag(BlockChange change)
        {
            var ((x, y, z), state, block) = change;
            if (BlockDataBase.Get(block) is not { type: BlockType.Liquid })
                return change;
            // Only the four horizontal neighbours count, and their block id must match, so lava
            // never helps water.
            var sources = 0;
            foreach (var (stepX, stepZ) in (ReadOnlySpan<(int, int)>)[(-1, 0), (1, 0), (0, -1), (0, 1)])
                if (BlockProvider.IsWaterSource(x + stepX, y, z + stepZ) && BlockProvider.Get(x + stepX, y, z + stepZ) == block)
                    sources++;
            // The cell's own flag is read before the change is written. With one source beside it,
            // a source stays a source and a flowing cell stays flowing.
            var isSource = sources >= 2 || BlockProvider.IsWaterSource(x, y, z);
            return change with { State = CellState.WithLiquidSource(state, isSource) };
        }

        static void ApplyEffects(ChangedCell cell)
        {
            UpdatePersistentParticle(cell);
            if (cell.OldId is not (BlockDataBase.WaterID or BlockDataBase.LavaID) && cell.Block.shape != BlockShape.SeaPlant && cell.OldBlock?.HasAdditionalParts() != true)
                PlayBreakEffects(cell);
            // Every peer gets here, so without the master check in CanSpawnDrops each would spawn
            // its own drop.
            if (CanSpawnDrops && cell.OldBlock is { } old)
            {
                if (IsHalf(cell))
                    SpawnDrop(cell, old.halfDrop);
                else if (!IsUpperPart(cell) && old.drops.Length > 0)
                    SpawnDrop(cell, old.drops[Random.Shared.Next(Math.Max(old.drops.Length - 1, 1))]);
            }
            if (cell.Block.isDynamicAudioSource)
                DynamicAudioSource.TryPlaceAudioAt(cell.Position);
        }
    }
}
