namespace Tamberlyn.Game;

/// <summary>The cells that changed within the last one to two minutes, which covers the loss of a host and the time its guests have to rejoin.</summary>
sealed class RecentCells
{
    const double GenerationSeconds = 60;

    HashSet<Vector3Int> current = [];
    HashSet<Vector3Int> previous = [];
    double generationEnd;

    public void Add(Vector3Int cell)
    {
        if (Time.RealTimeSeconds >= generationEnd)
            (previous, current, generationEnd) = (current, [], Time.RealTimeSeconds + GenerationSeconds);
        current.Add(cell);
    }

    public HashSet<Vector3Int> ToSet() => [.. previous, .. current];
}
