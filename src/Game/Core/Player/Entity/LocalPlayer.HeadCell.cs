namespace Tamberlyn.Game;

/// <summary>Tracks the cell that holds the local player's head.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>The local player's head cell, from which the range of positional sounds is measured.</summary>
    public Vector3 CachedPos;

    /// <summary>Raised with the local player's head cell whenever that cell changes.</summary>
    public static event Action<Vector3Int>? OnChangePosEvent;

    /// <summary>Raised when the local player's eyes enter (true) or leave (false) water.</summary>
    public static event Action<bool>? OnWaterEvent;

    [ModuleInitializer]
    internal static void ResetHeadCellOnWorldEnd() => WorldLifetime.Ended += static () => (OnChangePosEvent, OnWaterEvent) = (null, null);

    void MoveDetection()
    {
        var cell = Vector3Int.CellOf(Entity.Transform.Position + Vector3.UnitY);
        if (cell == CachedPos)
            return;
        CachedPos = cell;
        SafeEvent.Raise(OnChangePosEvent, cell);
    }
}
