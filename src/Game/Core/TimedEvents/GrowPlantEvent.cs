namespace Tamberlyn.Game;

/// <summary>Turns planted soil back into what it was, and grows a plant on it if there is still room.</summary>
[Serializable]
public sealed class GrowPlantEvent : TimedEvent
{
    /// <summary>The soil cell.</summary>
    public Vector3Int position;
    public ushort blockID;

    /// <summary>The soil's block before planting.</summary>
    public ushort soilblock;

    public GrowPlantEvent(Vector3Int position, ushort blockID, ushort soilblock) => (this.position, this.blockID, this.soilblock, weight) = (position, blockID, soilblock, 1);

    public override void Execute()
    {
        var canGrow = CanGrowOn(position);
        RestoreSoil(position, soilblock);
        if (canGrow)
            NetworkManager.SendUpdateBlockOthers(position + Vector3Int.Up, 0, blockID, dropReplaced: true);
    }

    internal override TimedEvent? Rebuild() =>
        !BlockUtil.IsOutsideWorld(position) && GameTimeEventHandler.FindSeed(soilblock, seed => seed.GrowsInto(blockID)) is not null ? new GrowPlantEvent(position, blockID, soilblock) : null;
}
