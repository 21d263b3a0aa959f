/*
 * Writes one log line for the block that was hit and one for the cell where a new block would go,
 * each gathered from the chunk, light, height and saved-edit data.
 */
namespace Tamberlyn.Game;

/// <summary>Logs everything that is stored about the aimed cells, for developers.</summary>
static class BlockInspector
{
    public static void GetBlockInfo(HitInfo hitInfo)
    {
        // A hit on the floor layer at Y 0 ends the whole call, so the build cell isn't logged
        // either.
        if (hitInfo.isHitBlock && hitInfo.blockDestroyPos.Y == 0)
            return;
        if (hitInfo.isHitBlock)
            LogCell("BlockInside", hitInfo.blockDestroyPos);
        // In spite of the label, this cell lies in front of the hit face, so beside the block for
        // a side face.
        if (hitInfo.isHitBlockBuilding && hitInfo.blockBuildPos.Y != 0)
            LogCell("BlockAbove", hitInfo.blockBuildPos);
    }

    static void LogCell(string label, Vector3Int cell)
    {
        if (ChunkProvider.TryGetChunkNoWarn(cell) is not { } chunk)
            return;
        var (x, y, z) = cell;
        var (sun, blockLight) = LightProvider.GetLightNoWarn(x, y, z);
        var (column, worldIndex, localIndex) = (LightGeneration.GetColumnIndex(x, z), BlockUtil.GetIndexByWorldPosition(cell), ChunkCells.IndexOf(cell));
        // Maps that are null print as empty text, and null dictionaries as False. The mask also
        // wraps negative coordinates into 0 to 15: x = -1 gives 15.
        Log.Info($"{label}: {BlockProvider.GetIgnorePerlin(cell):000}, lights:{sun:00}/{blockLight:00}, rot:{BlockProvider.GetRotationWXYZ(x, y, z):000}, pos:{cell}, "
            + $"sunHeight:{LightGeneration.sunMap?[column]:000}, heightMap:{LightGeneration.heightMap?[column]}, saved:{WorldEntity.Instance?.Edits.GetRecordedChange(cell) is not null}, "
            + $"any:{chunk.anyBlocksLoaded?.ContainsKey(localIndex) == true}, air:{chunk.airBlocksLoaded?.ContainsKey(localIndex) == true}, "
            + $"liq:{BlockProvider.GetWaterHeight(x, y, z):00}, blockWorldIndex:{worldIndex}, blockLocalIndex:{localIndex}, is water source {BlockProvider.IsWaterSource(cell)}, "
            + $"local pos:({x & 15}, {y & 15}, {z & 15}), {PerlinNoise.noiseBuffer?[column]}");
    }
}
