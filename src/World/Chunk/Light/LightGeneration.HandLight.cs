namespace Tamberlyn.World;

public static partial class LightGeneration
{
    /// <summary>A light that a player holds. Its cell emits block light.</summary>
    sealed record HandLight(Chunk Chunk, int Cell, byte Level)
    {
        public Vector3Int Position => Chunk.position + ChunkCells.LocalPositionOf(Cell);
    }

    /// <summary>Immutable and replaced atomically, because lighting workers read it.</summary>
    static volatile HandLight[] handLights = [];

    [ModuleInitializer]
    internal static void ResetHandLightsOnWorldEnd() => WorldLifetime.Ended += static () => handLights = [];

    public static int HandLightCount => handLights.Length;

    /// <summary>The level that hand lights emit in the cell, or 0.</summary>
    static int GetHandLightLevel(Chunk chunk, int cell)
    {
        var level = 0;
        foreach (var light in handLights)
            if (light.Cell == cell && ReferenceEquals(light.Chunk, chunk))
                level = Math.Max(level, light.Level);
        return level;
    }

    internal static bool HasHandLight(Chunk chunk)
    {
        foreach (var light in handLights)
            if (ReferenceEquals(light.Chunk, chunk))
                return true;
        return false;
    }
}
