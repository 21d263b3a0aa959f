namespace Tamberlyn.Game;

/// <summary>What a change of a block sets off besides light and faces.</summary>
public static partial class WorldGeneration
{
    /// <summary>A torch burns also where grass or water was before it.</summary>
    static void UpdatePersistentParticle(ChangedCell cell)
    {
        ParticleManager.TryRemoveParticle(cell.Chunk, cell.Local);
        ParticleManager.AddInstantParticle(cell.Change.Block, cell.Change.State, cell.Chunk, cell.Local);
    }

    static void ShowBreaking(ChangedCell cell)
    {
        if (BlockUtil.IsAir(cell.OldId) || cell.OldBlock is not { } old)
            return;
        BlockUtil.SpawnBlockParticles(cell.OldId, cell.Position);
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(old.destroy, cell.Position);
    }

    /// <summary>Only the master drops things, and only where the way to play allows it.</summary>
    static bool IsDropping => NetworkManager.IsMasterClient && WorldEntity.Instance is not { modeData.noDrop: true };

    /// <summary>The upper part of a block that fills two cells leaves nothing; the lower one does.</summary>
    static bool IsUpperPart(ChangedCell cell) => cell is { OldBlock.isPartBlock: true } && CellState.IsSecondaryPart(cell.OldState);

    static bool IsHalf(ChangedCell cell) => cell is { OldBlock.isCanBeHalf: true } && CellState.IsHalf(cell.OldState);

    static void Drop(ChangedCell cell, DropData? drop)
    {
        if (drop is null)
            return;
        if (drop.baseData is null)
        {
            Log.Error($"Block {cell.OldBlock!.Name} have empty drop");
            return;
        }
        if (drop.dropProbability < Random.Shared.NextSingle())
            return;
        var slot = drop.GetSlotData();
        NetworkManager.AddNetworkStageCallback(() => DropEntity.Spawn(slot, cell.Position, -1, isRandom: false));
    }
}
