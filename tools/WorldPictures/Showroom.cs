/*
 * Lays out a sheet of structures on level ground, six to a row. The first callback of the Shot
 * flattens the world and gives the view, so it must run before chunks are generated; the second
 * puts the structures into those chunks and renews their light before they are meshed.
 */
namespace Tamberlyn.Tools.WorldPictures;

/// <summary>Structures in rows on a flat meadow, the first one at the lower left.</summary>
static class Showroom
{
    const int Row = 6;

    public static Shot Of(string name, StructureData[] structures)
    {
        // The largest footprint plus a gap of 3 is the spacing for all, so no two structures
        // overlap.
        var width = structures.Max(static structure => Math.Max(structure.sizeX, structure.sizeZ)) + 3;
        // Rounds up: 7 structures need 2 rows.
        var rows = (structures.Length + Row - 1) / Row;
        var middle = new Vector3(256, 0, 256);
        return new Shot(name, WorldBiome.MixedForest, () =>
        {
            // Every column gets height 70, so structures placed at 71 stand on the ground.
            Array.Fill(PerlinNoise.noiseBuffer!, (byte)70);
            WorldEntity.Instance!.isGenerateTrees = WorldEntity.Instance.isGenerateStructures = WorldEntity.Instance.isGeneratePlants = false;
            VillageSystemStandard.Init();
            var target = middle with { Y = 72 };
            var away = Math.Max(width * Row * 0.56f, 20);
            return (target + new Vector3(0, away * 0.72f, -away), target, Math.Max(width * Row / 2, width * rows / 2) / 16 + 2, false);
        }, _ =>
        {
            // Centres the grid on the middle: columns run from -2.5 to 2.5 spacings, and later
            // rows lie farther from the eye.
            for (var i = 0; i < structures.Length; i++)
                Put(structures[i], new Vector3Int((int)(middle.X + (i % Row - (Row - 1) / 2f) * width), 71, (int)(middle.Z + (i / Row - (rows - 1) / 2f) * width)));
            foreach (var chunk in ChunkProvider.Chunks!)
                if (chunk is { isModifiedBlockAnySource: true, isFilledLightData: true })
                    ChunkGeneration.CreateIsolatedLight(chunk);
        });
    }

    static void Put(StructureData structure, Vector3Int place)
    {
        var corner = place - new Vector3Int(structure.sizeX / 2, structure.pivotY, structure.sizeZ / 2);
        for (var x = 0; x < structure.sizeX; x++)
            for (var y = 0; y < structure.sizeY; y++)
                for (var z = 0; z < structure.sizeZ; z++)
                {
                    var (index, cell) = (structure.IndexOf(x, y, z), corner + new Vector3Int(x, y, z));
                    // Empty cells leave the meadow as it is, and cells without a chunk are
                    // skipped.
                    if (structure.dataV2[index] == BlockDataBase.EmptyID || ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { } chunk)
                        continue;
                    BlockProvider.SetAsBuilding(chunk, cell.X, cell.Y, cell.Z, structure.dataV2[index], true);
                    StructureBuilder.SetState(chunk, cell, structure.dataV2[index], structure.rotation.Length > 0 ? structure.rotation[index] : (byte)0);
                }
    }
}
