using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>
/// Content that other content mentions by name: landscapes, trees, creatures, villagers. The same name is always the same object, so a
/// definition can refer to it before the registry that it belongs to has been read and has filled it.
/// </summary>
public static class Named<T> where T : EngineObject, new()
{
    static readonly ConcurrentDictionary<string, T> known = [];

    public static T Get(string name) => known.GetOrAdd(name, static name => new T { Name = name });
}
