namespace Tamberlyn.Game.Tests.Core.Buildings;

static class TestStructures
{
    /// <summary>A structure of air and the given blocks, with its pivot in the first cell.</summary>
    public static StructureData Create(Vector3Int size, params (Vector3Int Cell, string Block, byte State)[] blocks)
    {
        var count = size.X * size.Y * size.Z;
        var structure = new StructureData { Name = "Test", sizeX = size.X, sizeY = size.Y, sizeZ = size.Z, dataV2 = new ushort[count], rotation = new byte[count] };
        foreach (var (cell, block, state) in blocks)
        {
            var index = structure.IndexOf(cell.X, cell.Y, cell.Z);
            (structure.dataV2[index], structure.rotation[index]) = ((ushort)DefinitionLibrary.Instance.FindBlock(block)!.id, state);
        }
        return structure;
    }
}
