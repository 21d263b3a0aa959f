namespace Tamberlyn.Game;

/// <summary>Turns planted soil back into what it was, and grows a tree on it if there is still room.</summary>
[Serializable]
public sealed class GrowTreeEvent : TimedEvent
{
    const float PushForce = 0.2f;

    /// <summary>The soil cell.</summary>
    public Vector3Int position;

    /// <summary>The soil's block before planting.</summary>
    public ushort soilBlock;

    /// <summary>Index into the seed's <see cref="ItemSeedData.treeData"/>.</summary>
    public int structureId;

    /// <summary>The seed's item id.</summary>
    public int seedId;

    [NonSerialized] readonly StructureData? structure;

    public GrowTreeEvent(Vector3Int position, int seedId, int structureId, ushort soilBlock)
    {
        (this.position, this.seedId, this.structureId, this.soilBlock, weight) = (position, seedId, structureId, soilBlock, 10);
        structure = (ItemDataBase.Get(seedId) as ItemSeedData)?.treeData.ElementAtOrDefault(structureId);
    }

    internal int BlockCount => structure?.dataV2.Count(static id => id != BlockDataBase.EmptyID) ?? 0;

    public override void Execute()
    {
        if (structure is null || !CanGrowOn(position))
        {
            RestoreSoil(position, soilBlock);
            return;
        }
        var bulk = WorldGeneration.bulkUpdateBlocksInstant;
        bulk.AddBlock(position, 0, soilBlock);
        var corner = position - structure.PivotXYZ;
        foreach (var part in structure.Cells)
            if (structure.dataV2[structure.IndexOf(part)] is not BlockDataBase.EmptyID and var id && corner + part + Vector3Int.Up is var cell && CanGrowInto(cell))
                bulk.AddBlock(cell, 0, id);
        MoveAwayCharacters(corner, corner + structure.SizeXYZ);
        NetworkManager.SendBulkUpdateBlock(bulk);
    }

    internal override TimedEvent? Rebuild() =>
        !BlockUtil.IsOutsideWorld(position) && GameTimeEventHandler.FindSeed(soilBlock, seed => seed.GetID() == seedId) is not null && new GrowTreeEvent(position, seedId, structureId, soilBlock) is { structure: not null } copy ? copy : null;

    /// <summary>Like a generated tree, it replaces only air and plants, so nobody can tear down a house or empty a chest by planting beside it.</summary>
    static bool CanGrowInto(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell) && !WorldEntity.IsInsideAdventureArea(cell)
        && GetBlock(cell) is var old && (BlockUtil.IsAir(old) || BlockDataBase.Get(old) is { shape: BlockShape.Plant });

    /// <summary>Pushes other players and villagers towards +z, out of the space that the tree fills. The local player walks out by itself.</summary>
    static void MoveAwayCharacters(Vector3 min, Vector3 max)
    {
        foreach (var player in PlayerEntity.All)
            if (!player.IsMine && IsInside(player.Transform.Position))
            {
                var (sin, cos) = MathF.SinCos(PickDirection() * Angles.ToRadians);
                player.RPC_Kick(new Vector3(PushForce * sin, 1, PushForce * cos));
            }
        foreach (var villager in CharacterSystem.AllActiveCharacters)
            if (IsInside(villager.Position))
                villager.Kick(PickDirection(), PushForce);

        bool IsInside(Vector3 position) => Vector3.GreaterThanAll(position, min) && Vector3.LessThanAll(position, max);

        // In degrees. The spread keeps two of them from being pushed exactly alike.
        static float PickDirection() => Random.Shared.NextSingle();
    }
}
