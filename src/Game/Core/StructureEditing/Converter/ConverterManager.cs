using System.Text.Json;

namespace Tamberlyn.Game;

/// <summary>Converts a JSON list of block ids, <c>{"blocks": [1, 2]}</c>, into a structure or into the blocks of a world template. Ids keep their low 8 bits.</summary>
public sealed class ConverterManager
{
    public Vector3Int structureSize = new(256, 256, 256);
    public Vector3Int worldSize = new(256, 256, 256);

    /// <summary>The world cell of the list's first entry.</summary>
    public Vector3Int worldPos = new(128, 128, 128);

    public int GetIndexByPosition(Vector3Int cell) => cell.Z + worldSize.Z * (cell.Y + worldSize.Y * cell.X);

    /// <summary>The list must be in the order of a structure's cells.</summary>
    public StructureData GenerateStructureSo(string json)
    {
        var (ids, count) = (ReadIds(json), structureSize.X * structureSize.Y * structureSize.Z);
        if (ids.Length < count)
            throw new InvalidDataException($"The list ends at index {ids.Length}, but the structure has {count} cells");
        var structure = new StructureData { data = Array.ConvertAll(ids[..count], static id => (ushort)(byte)id), rotation = new byte[count] };
        (structure.sizeX, structure.sizeY, structure.sizeZ) = structureSize;
        return structure;
    }

    /// <summary>The list runs along the world's block index. Air and empty cells are left out.</summary>
    public WorldSaveSO.WorldSaveSerialized GenerateWorldSo(string json) => new()
    {
        blocks =
        [
            .. ReadIds(json).Index().Where(static cell => cell.Item is not (BlockDataBase.AirID or BlockDataBase.EmptyID))
                .Select(cell => new WorldSaveSO.WorldSaveSerialized.Data { index = GetIndexByPosition(worldPos) + cell.Index, value = (byte)cell.Item }),
        ],
    };

    static int[] ReadIds(string json)
    {
        using var document = JsonDocument.Parse(json);
        return document.RootElement.GetProperty("blocks").Deserialize<int[]>() ?? [];
    }
}
