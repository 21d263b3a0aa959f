namespace Tamberlyn.Game;

/// <summary>A world change that happens after a delay in game time. Saved with the world, so field names and order are part of the file format.</summary>
[Serializable]
public abstract class TimedEvent
{
    /// <summary>The event's cost against the per-frame budget of <see cref="GameTimeEventHandler"/>.</summary>
    public int weight;

    public TimedEvent Clone() => (TimedEvent)MemberwiseClone();

    /// <summary>Runs on the master client.</summary>
    public abstract void Execute();

    /// <summary>A copy of an event from a save file or another peer, with its references resolved; null if its values are invalid.</summary>
    internal abstract TimedEvent? Rebuild();

    private protected static ushort GetBlock(Vector3Int cell) => WorldEntity.Instance!.Edits.GetExpectedBlock(cell);

    private protected static bool CanGrowOn(Vector3Int soil) => GetBlock(soil) == BlockDataBase.Instance.dirtCult.id && GetBlock(soil + Vector3Int.Up) is var above && (BlockUtil.IsAir(above) || IsSprout(above));

    /// <summary>The state for soil that is tilled or restored: a free block stays without drops.</summary>
    internal static byte GetSoilState(Vector3Int cell) => (byte)(WorldEntity.Instance!.Edits.GetExpectedCell(cell).State & CellState.WithoutDrops);

    /// <summary>Whether the block only shows that something grows in the soil below.</summary>
    internal static bool IsSprout(int block) => block == BlockDataBase.Instance.sprout.id;

    /// <summary>Also removes the sprout. Leaves the cell alone if a player has dug up the planted soil or built in its place. The soil stays, so it drops nothing.</summary>
    private protected static void RestoreSoil(Vector3Int cell, ushort soilBlock)
    {
        if (IsSprout(GetBlock(cell + Vector3Int.Up)))
            NetworkManager.SendUpdateBlockOthers(cell + Vector3Int.Up, 0, BlockDataBase.AirID, dropReplaced: false);
        if (GetBlock(cell) == BlockDataBase.Instance.dirtCult.id)
            NetworkManager.SendUpdateBlockOthers(cell, GetSoilState(cell), soilBlock, dropReplaced: false);
    }
}
