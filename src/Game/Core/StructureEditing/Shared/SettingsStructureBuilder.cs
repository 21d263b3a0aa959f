namespace Tamberlyn.Game;

/// <summary>The size of the grid that a structure is drawn on.</summary>
public sealed class SettingsStructureBuilder
{
    public static readonly Vector3Int DefaultGridSize = new(16, 16, 16);

    /// <summary>In cells, at least one on each axis. The grid begins at cell (0, 0, 0).</summary>
    public Vector3Int GridSize
    {
        get;
        set => field = new(Math.Max(value.X, 1), Math.Max(value.Y, 1), Math.Max(value.Z, 1));
    } = DefaultGridSize;
}
