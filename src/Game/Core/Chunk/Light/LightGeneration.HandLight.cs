namespace Tamberlyn.Game;

public static partial class LightGeneration
{
    /// <summary>A light that moves with the local player. Its cell glows as if a block did.</summary>
    sealed record CarriedLight(Chunk Chunk, int Cell, byte Level)
    {
        public Vector3Int Place => Chunk.position + ChunkCells.PlaceOf(Cell);
    }

    /// <summary>Replaced as a whole, since workers that settle light look at it.</summary>
    static volatile CarriedLight? carried;

    /// <summary>The level that a carried light gives the cell.</summary>
    static int GetCarried(Chunk chunk, int cell) => carried is { } light && light.Cell == cell && ReferenceEquals(light.Chunk, chunk) ? light.Level : 0;

    /// <summary>The cell of the chunk that holds the carried light; -1 without one.</summary>
    internal static int FindCarried(Chunk chunk) => carried is { } light && ReferenceEquals(light.Chunk, chunk) ? light.Cell : -1;

    /// <summary>The world was left.</summary>
    internal static void ForgetCarried() => carried = null;
}
