namespace Tamberlyn.World;

public static partial class WorldGeneration
{
    /// <summary>Changes one cell, with all side effects. Runs on every peer.</summary>
    /// <param name="pos">The cell.</param>
    /// <param name="side">Its new state byte.</param>
    /// <param name="blockId">Its new block; 255 when the old one was broken.</param>
    /// <param name="isHighPrio">The change is the local player's, so the affected chunks are remeshed first.</param>
    /// <param name="dropReplaced">The old block may produce particles, a sound and drops.</param>
    public sealed class UpdateBlock(Vector3Int pos, byte side, ushort blockId, bool isHighPrio, bool dropReplaced)
    {
        /// <summary>The state is final: whether a liquid is a source has been decided by the peer that made the change.</summary>
        public bool IsResolved { get; init; }

        /// <summary>Main thread.</summary>
        public void Execute()
        {
            var change = new BlockChange(pos, side, blockId);
            if (!TryWriteBlock(IsResolved ? change : WithPlacedLiquidSource(change), out var cell))
                return;
            if (isHighPrio)
                PrioritizeTouchedChunks(cell);
            var cells = ListPool<ChangedCell>.Get();
            cells.Add(cell);
            RelightAndRemesh(cells);
            ListPool<ChangedCell>.Release(cells);
            TryUpdatePersistentParticle(cell);
            if (dropReplaced && cell.IsReplaced)
            {
                if (blockId is BlockDataBase.EmptyID or BlockDataBase.WaterID)
                    PlayBreakEffects(cell);
                TryDropBlock(cell);
            }
            if (cell.Block == BlockDataBase.Instance.chest && cell.IsReplaced)
            {
                // The new chest starts empty, whatever stood here before.
                WorldHost.Effects.ForgetChest(pos);
                WorldHost.Effects.ForgetNaturalChest(pos);
            }
            if (cell.Block.isDynamicAudioSource)
                WorldHost.Effects.PlaceAmbience(pos);
            // The other cells of a larger block go with the one that it has lost.
            if (!cell.Block.HasAdditionalParts())
                TryTickBlock(pos, cell is { IsReplaced: true, OldBlock: { } old } && old.HasAdditionalParts() ? cell.OldId : blockId);
            TryEmptyChest(cell);
            WorldHost.Edits.OnChanged(pos, blockId, cell.OldId, updateMinimap: true, cacheDuringPlay: true);
        }

        static void TryDropBlock(ChangedCell cell)
        {
            // Sown soil stays in place. A guest's seed arrives here like any other change.
            if (!CanSpawnDrops || IsUpperPart(cell) || IsWithoutDrops(cell) || cell.Block == BlockDataBase.Instance.dirtCult || cell.OldBlock is not { } old)
                return;
            if (IsHalf(cell))
                SpawnDrop(cell, Roll(old.halfDrop));
            else if (old != BlockDataBase.Instance.dynamite && old != BlockDataBase.Instance.dynamiteTriggered)
                foreach (var drop in old.drops)
                    SpawnDrop(cell, Roll(drop));
        }
    }
}
