namespace Tamberlyn.World;

public static partial class LightGeneration
{
    /// <summary>The light held by the local player. Its cell emits block light.</summary>
    sealed record HandLight(Chunk Chunk, int Cell, byte Level)
    {
        public Vector3Int Position => Chunk.position + ChunkCells.LocalPositionOf(Cell);
    }

    /// <summary>Immutable and replaced atomically, because lighting workers read it.</summary>
    static volatile HandLight? handLight;

    [ModuleInitializer]
    internal static void ResetHandLightOnWorldEnd() => WorldLifetime.Ended += static () => handLight = null;

    /// <summary>The level that the hand light emits in the cell, or 0.</summary>
    static int GetHandLightLevel(Chunk chunk, int cell) => handLight is { } light && light.Cell == cell && ReferenceEquals(light.Chunk, chunk) ? light.Level : 0;

    /// <summary>Index of the hand light's cell, or -1 if it is not in this chunk.</summary>
    internal static int FindHandLightCell(Chunk chunk) => handLight is { } light && ReferenceEquals(light.Chunk, chunk) ? light.Cell : -1;
}
