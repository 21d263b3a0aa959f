namespace Tamberlyn.World;

/// <summary>Authoring operations that repair a <see cref="StructureData"/> in place.</summary>
public static class StructureFixer
{
    static BlockDataBase Blocks => BlockDataBase.Instance;

    /// <summary>The id if it is the door or a partition wall, otherwise -1.</summary>
    public static int GetDoorOrWall(int id) => id == Blocks.door.id || id == Blocks.wallStone.id || id == Blocks.wallWood.id ? id : -1;

    /// <summary>The id if it is a bed, otherwise -1.</summary>
    public static int GetBedId(int id)
    {
        var blocks = Blocks;
        BlockData[] beds =
        [
            blocks.bedBlack, blocks.bedBlue, blocks.bedCyan, blocks.bedGray, blocks.bedGreen, blocks.bedOrange,
            blocks.bedPink, blocks.bedPurple, blocks.bedRed, blocks.bedWhite, blocks.bedYellow,
        ];
        return Array.Exists(beds, bed => bed.id == id) ? id : -1;
    }

    /// <summary>Adds the upper half above each lower half of a door. Partition walls are single cells and stay as they are.</summary>
    public static void FixDoors(StructureData structure) => AddSecondHalves(structure, GetDoorOrWall, "door");

    /// <summary>Adds the second half behind each first half of a bed.</summary>
    public static void FixBeds(StructureData structure) => AddSecondHalves(structure, GetBedId, "bed");

    /// <summary>Converts beds from the older convention: both halves turn around and swap roles.</summary>
    public static void FixBedsNew(StructureData structure)
    {
        foreach (var (_, index) in FindCells(structure, GetBedId, "bed"))
            if (structure.rotation.Length > 0 && structure.rotation[index] is var state)
                structure.rotation[index] = (byte)(CellState.GetQuarterTurns(state + 2) | (state >= CellState.SecondaryPart ? 0 : CellState.SecondaryPart));
    }

    /// <summary>Turns air into empty cells, so that placing the structure carves nothing.</summary>
    public static void FixAir(StructureData structure)
    {
        for (var i = 0; i < structure.dataV2.Length; i++)
        {
            if (structure.dataV2[i] != BlockDataBase.AirID)
                continue;
            structure.dataV2[i] = BlockDataBase.EmptyID;
            if (structure.rotation.Length > 0)
                structure.rotation[i] = 0;
        }
    }

    static void AddSecondHalves(StructureData structure, Func<int, int> filter, string kind)
    {
        foreach (var (cell, index) in FindCells(structure, filter, kind))
        {
            if (structure.rotation.Length == 0)
                continue;
            var (block, state) = (BlockDataBase.Get(structure.dataV2[index])!, structure.rotation[index]);
            var isFirstHalf = !CellState.IsSecondaryPart(state);
            Log.D($"Rotation for {kind} exist, it's value: {state}, condition: {isFirstHalf}");
            if (!isFirstHalf || !block.isPartBlock)
                continue;
            var (second, secondState, id) = BlockParts.GetSecondaryParts(cell, state, block)[0];
            if ((uint)second.X >= structure.sizeX || second.Y >= structure.sizeY || (uint)second.Z >= structure.sizeZ)
                continue;
            var target = structure.IndexOf(second.X, second.Y, second.Z);
            (structure.dataV2[target], structure.rotation[target]) = (id, secondState);
            Log.D($"Current rotation &4 == 0, append at {target}: {id} and {secondState}");
        }
    }

    static IEnumerable<(Vector3Int Cell, int Index)> FindCells(StructureData structure, Func<int, int> filter, string kind)
    {
        BlockDataBase.Initialize();
        for (var index = 0; index < structure.dataV2.Length; index++)
        {
            if (filter(structure.dataV2[index]) < 0)
                continue;
            var cell = new Vector3Int(index / structure.sizeZ / structure.sizeY, index / structure.sizeZ % structure.sizeY, index % structure.sizeZ);
            Log.D($"Found {kind} at ({cell.X}/{cell.Y}/{cell.Z}):{index}");
            yield return (cell, index);
        }
    }
}
