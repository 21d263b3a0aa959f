namespace Tamberlyn.Game;

/// <summary>Finds out whether the player is in a closed room, such as a house with its door shut. Enemies outside leave the player in peace.</summary>
sealed class ClosedRoom(PlayerEntity player)
{
    /// <summary>Whatever is larger or higher counts as open, such as a cave.</summary>
    const int MaxCells = 2000, MaxHeight = 16;

    const float RefreshSeconds = 1;

    static readonly Vector3Int[] directions = [Vector3Int.Down, .. FaceUtil.SideOffsets, Vector3Int.Up];
    static readonly Stack<Vector3Int> unexplored = new();

    readonly HashSet<Vector3Int> cells = [];
    bool isClosed;
    float refreshTime;

    public bool IsClosed
    {
        get
        {
            if (Time.Now >= refreshTime)
                (isClosed, refreshTime) = (Explore(), Time.Now + RefreshSeconds);
            return isClosed;
        }
    }

    /// <summary>Whether walls separate the player from whoever stands in that cell.</summary>
    public bool IsClosedTo(Vector3Int cell) => IsClosed && !cells.Contains(cell) && !cells.Contains(cell + Vector3Int.Up);

    /// <summary>Follows the free cells, upwards first, because that ends the search soon in the open.</summary>
    bool Explore()
    {
        cells.Clear();
        unexplored.Clear();
        var eyes = Vector3Int.CellOf(player.EyePosition);
        cells.Add(eyes);
        unexplored.Push(eyes);
        while (unexplored.TryPop(out var cell))
        {
            if (cell.Y > eyes.Y + MaxHeight || cells.Count > MaxCells)
                return false;
            foreach (var direction in directions)
                if (!MovePhysics.IsBlocked(cell + direction) && cells.Add(cell + direction))
                    unexplored.Push(cell + direction);
        }
        return true;
    }
}
