namespace Tamberlyn.World;

/// <summary>The planned layout of a village.</summary>
public sealed class Village
{
    public Vector3Int cornerBlock;
    public BoxShapeStruct occupiedTerritory;
    public readonly List<VillageStructure> structures = [];
    public readonly List<VillageCharacter> characters = [];

    // Ground level of the village, and the allowed height range.
    public int generalLevel;
    public int minimalLevel;
    public int maximalLevel;

    public Village(Vector3Int corner, Vector3Int size)
    {
        occupiedTerritory.FromStructure(corner, size);
        cornerBlock = corner;
    }

    /// <summary>The market square, where people meet by day; null if the village has none.</summary>
    public VillageStructure? Square => structures.Find(static structure => structure._data.stalls.Length > 0);

    public void MoveTo(Vector3Int corner)
    {
        occupiedTerritory.Shift(corner - cornerBlock);
        cornerBlock = corner;
    }

    /// <summary>Adds a house and expands the village's bounds to include it.</summary>
    public void AddStructure(VillageStructure structure)
    {
        occupiedTerritory = occupiedTerritory.Union(structure.occupiedTerritory);
        cornerBlock = Vector3Int.Round(occupiedTerritory.posCorner + new Vector3(0.5f));
        occupiedTerritory.blockPos = cornerBlock;
        structures.Add(structure);
    }
}

/// <summary>A house and its position. The layers below its pivot replace the ground.</summary>
public sealed class VillageStructure(StructureData data)
{
    /// <summary>Cells above a house that are cleared of trees and slopes.</summary>
    internal const int ClearedHeight = 32;

    public readonly StructureData _data = data;

    /// <summary>Its corner block is the ground below the house's corner.</summary>
    public BoxShapeStruct occupiedTerritory;

    public Vector3Int Corner => occupiedTerritory.blockPos;

    public Vector3 Center => Corner + new Vector3((_data.sizeX - 1) / 2f, 1, (_data.sizeZ - 1) / 2f);

    /// <summary>The cell of the structure's first block. The layers below its pivot replace the ground.</summary>
    public Vector3Int Origin => Corner + Vector3Int.Up * (1 - _data.pivotY);

    /// <summary>Above the ground.</summary>
    public Vector3Int Size => _data.SizeXYZ - Vector3Int.Up * _data.pivotY;

    /// <summary>The block that the structure puts into the cell; null if it leaves the cell as it is.</summary>
    public ushort? FindBlock(Vector3Int cell)
    {
        var (x, y, z) = cell - Origin;
        return (uint)x < _data.sizeX && (uint)y < _data.sizeY && (uint)z < _data.sizeZ && _data.dataV2[_data.IndexOf(x, y, z)] is not BlockDataBase.EmptyID and var block ? block : null;
    }

    /// <summary>Writes the part of the house that lies in a box of cells, column by column. Generation and the distant land use it.</summary>
    /// <param name="first">The first cell of the box.</param>
    /// <param name="size">The number of cells along each axis.</param>
    /// <param name="village">The settings of the house's village, or null for a portal in a world without villages.</param>
    /// <param name="write">Receives a cell, its block and its state.</param>
    internal void WriteTo(Vector3Int first, Vector3Int size, VillageData? village, Action<Vector3Int, ushort, byte> write)
    {
        var start = first - Origin;
        var end = start + size;
        var height = _data.sizeY + (village is { isClearAllBlocksAboveStructure: true } ? ClearedHeight : 0);
        for (var x = Math.Max(start.X, 0); x < Math.Min(end.X, _data.sizeX); x++)
            for (var z = Math.Max(start.Z, 0); z < Math.Min(end.Z, _data.sizeZ); z++)
            {
                // No grass grows on paths and floors.
                var isCleared = village is { isOverrideNearBlocksWithAir: true } || _data.pivotY > 0 && _data.dataV2[_data.IndexOf(x, _data.pivotY - 1, z)] != BlockDataBase.EmptyID;
                for (var y = Math.Max(start.Y, 0); y < Math.Min(end.Y, height); y++)
                {
                    var index = _data.IndexOf(x, y, z);
                    var block = y < _data.sizeY ? _data.dataV2[index] : (ushort)BlockDataBase.AirID;
                    if (block == BlockDataBase.EmptyID && isCleared && y >= _data.pivotY)
                        block = BlockDataBase.AirID;
                    if (block != BlockDataBase.EmptyID)
                        write(Origin + new Vector3Int(x, y, z), block, block == BlockDataBase.AirID ? (byte)0 : _data.GetState(index));
                }
            }
    }
}

/// <summary>A planned villager, spawned when the chunk at its position is generated.</summary>
public sealed record VillageCharacter(InhabitantData data)
{
    public Vector3Int pos;
    public float rotationY;
}

/// <summary>The planned houses and villagers of one chunk.</summary>
public sealed class VillageChunk
{
    public readonly List<VillageStructure> houses = [];
    public readonly List<VillageCharacter> characters = [];
}
