using System.Collections.Concurrent;

namespace Tamberlyn.Common;

/// <summary>
/// Interns content that other content refers to by name, such as biomes and structures. A name always returns the same object,
/// so a definition can reference it before its registry has been loaded and has filled it in.
/// </summary>
public static class NamedContent<T> where T : EngineObject, new()
{
    static readonly ConcurrentDictionary<string, T> instances = [];

    public static T Get(string name) => instances.GetOrAdd(name, static name => new T { Name = name });
}
