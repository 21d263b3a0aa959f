namespace Tamberlyn.World;

/// <summary>Side effects of a block change: particles, sounds and drops.</summary>
public static partial class WorldGeneration
{
    /// <summary>Replaces the cell's looping particle effect, such as a torch flame, whatever the previous block was.</summary>
    static void TryUpdatePersistentParticle(ChangedCell cell)
    {
        WorldHost.Effects.RemoveInstantParticle(cell.Chunk, cell.Local);
        WorldHost.Effects.AddInstantParticle(cell.Change.Block, cell.Change.State, cell.Chunk, cell.Local);
    }

    static void PlayBreakEffects(ChangedCell cell)
    {
        if (BlockUtil.IsAir(cell.OldId) || cell.OldBlock is null)
            return;
        WorldHost.Effects.OnBroken(cell.OldId, cell.Position);
    }

    /// <summary>Only the master client spawns drops, and only if the game mode allows them.</summary>
    static bool CanSpawnDrops => WorldHost.Peer.CanSpawnDrops;

    /// <summary>The upper part of a block that fills two cells leaves nothing; the lower one does.</summary>
    static bool IsUpperPart(ChangedCell cell) => cell is { OldBlock.isPartBlock: true } && CellState.IsSecondaryPart(cell.OldState);

    static bool IsHalf(ChangedCell cell) => cell is { OldBlock.isCanBeHalf: true } && CellState.IsHalf(cell.OldState);

    static bool IsWithoutDrops(ChangedCell cell) => cell is { OldBlock: { shape: BlockShape.Cube, isMechanism: false } } && (cell.OldState & CellState.LevelMask) == CellState.WithoutDrops;

    /// <summary>The drop if it passes its probability test, otherwise null.</summary>
    static DropData? Roll(DropData? drop) => drop?.dropProbability >= Random.Shared.NextSingle() ? drop : null;

    static void TryEmptyChest(ChangedCell cell)
    {
        if (WorldHost.Peer.IsMaster && cell.IsReplaced && cell.OldBlock == BlockDataBase.Instance.chest)
            WorldHost.Effects.EmptyChest(cell.Position);
    }

    static void SpawnDrop(ChangedCell cell, DropData? drop)
    {
        if (drop is null)
            return;
        if (drop.baseData is null)
        {
            var block = cell.OldBlock!;
            Log.Error(IsHalf(cell) ? $"Block {block.Name} have empty drop" : $"Empty base data in {block.GetTranslatedTitle()} with id {block.id}");
            return;
        }
        WorldHost.Effects.SpawnDrop(drop, cell.Position);
    }
}
