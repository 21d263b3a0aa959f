namespace Tamberlyn.Game;

/// <summary>Side effects of a block change: particles, sounds and drops.</summary>
public static partial class WorldGeneration
{
    /// <summary>Replaces the cell's looping particle effect, such as a torch flame, whatever the previous block was.</summary>
    static void TryUpdatePersistentParticle(ChangedCell cell)
    {
        ParticleManager.TryRemoveParticle(cell.Chunk, cell.Local);
        ParticleManager.AddInstantParticle(cell.Change.Block, cell.Change.State, cell.Chunk, cell.Local);
    }

    static void PlayBreakEffects(ChangedCell cell)
    {
        if (BlockUtil.IsAir(cell.OldId) || cell.OldBlock is not { } old)
            return;
        BlockUtil.SpawnBlockParticles(cell.OldId, cell.Position);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(old.destroy, cell.Position);
    }

    /// <summary>Only the master client spawns drops, and only if the game mode allows them.</summary>
    static bool CanSpawnDrops => NetworkManager.IsMasterClient && WorldEntity.Instance is not { modeData.noDrop: true };

    /// <summary>The upper part of a block that fills two cells leaves nothing; the lower one does.</summary>
    static bool IsUpperPart(ChangedCell cell) => cell is { OldBlock.isPartBlock: true } && CellState.IsSecondaryPart(cell.OldState);

    static bool IsHalf(ChangedCell cell) => cell is { OldBlock.isCanBeHalf: true } && CellState.IsHalf(cell.OldState);

    /// <summary>The drop if it passes its probability test, otherwise null.</summary>
    static DropData? Roll(DropData? drop) => drop?.dropProbability >= Random.Shared.NextSingle() ? drop : null;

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
        var slot = drop.GetSlotData();
        NetworkManager.AddNetworkStageCallback(() => DropEntity.Spawn(slot, cell.Position, -1, isRandom: false));
    }
}
