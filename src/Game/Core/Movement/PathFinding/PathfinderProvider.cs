/*
 * Looks up one shared instance per registered class by the exact type argument, so Get with an
 * unregistered type, such as IPathfinder itself, logs an error and returns default.
 */
namespace Tamberlyn.Game;

/// <summary>Provides the shared instance of each pathfinder type.</summary>
public static class PathfinderProvider
{
    static readonly Dictionary<Type, IPathfinder> _pathfinders = new()
    {
        [typeof(CharacterPathFinding)] = new CharacterPathFinding(),
        [typeof(CharacterPathFinderAStar)] = new CharacterPathFinderAStar(),
    };

    public static T? Get<T>() where T : IPathfinder
    {
        if (_pathfinders.TryGetValue(typeof(T), out var finder))
            return (T)finder;
        Log.Error($"Cant get {typeof(T).Name} pathfinder");
        return default;
    }
}
