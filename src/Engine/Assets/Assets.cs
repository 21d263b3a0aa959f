using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>
/// Loads content by path and type, such as <c>Load&lt;Texture2D&gt;("Textures/Blocks/dirt")</c>. Assets are cached: a path always returns
/// the same object. A missing asset is null; logging that is up to the caller.
/// </summary>
public static class Assets
{
    static readonly ConcurrentDictionary<(Type Type, string Path), Lazy<object?>> cache = new();
    static readonly ConcurrentDictionary<(Type Type, string Path), Func<object?>> factories = new();
    static readonly ConcurrentDictionary<Type, Func<string, object?>> loaders = new();

    /// <summary>The assets folder.</summary>
    public static string Root { get; set; } = FindRoot();

    /// <summary>Returns null if the path has no asset of that type.</summary>
    public static T? Load<T>(string path) where T : class
    {
        var key = (typeof(T), path);
        if (!cache.TryGetValue(key, out var entry))
        {
            // The names of templates come from other players, who could make up any number.
            if (!factories.ContainsKey(key) && !loaders.ContainsKey(typeof(T)))
                return null;
            entry = cache.GetOrAdd(key, static key => new Lazy<object?>(() => Read(key)));
        }
        try
        {
            return (T?)entry.Value;
        }
        catch
        {
            // Don't cache the failure, so that a fixed file can be loaded without a restart.
            cache.TryRemove(new(key, entry));
            throw;
        }
    }

    /// <summary>Registers an asset that is created in code. The factory runs on the first load.</summary>
    public static void Register<T>(string path, Func<T?> factory) where T : class
    {
        factories[(typeof(T), path)] = factory;
        cache.TryRemove((typeof(T), path), out _);
    }

    /// <summary>Sets the file loader for a type. It receives the path without extension and returns null if there is no file.</summary>
    public static void RegisterLoader<T>(Func<string, T?> load) where T : class => loaders[typeof(T)] = load;

    /// <summary>The first existing file for the asset path with one of the extensions, or null.</summary>
    public static string? FindFile(string path, params ReadOnlySpan<string> extensions)
    {
        foreach (var extension in extensions)
        {
            var file = Path.Combine(Root, path + extension);
            if (File.Exists(file))
                return file;
        }
        return null;
    }

    /// <summary>The cached assets of a type that have been read so far.</summary>
    internal static IEnumerable<T> GetLoaded<T>() => cache.Values.Where(static entry => entry.IsValueCreated).Select(static entry => entry.Value).OfType<T>();

    /// <summary>Clears the cache. Factories and loaders stay registered.</summary>
    public static void Clear() => cache.Clear();

    static object? Read((Type Type, string Path) key)
    {
        var asset = factories.TryGetValue(key, out var factory) ? factory()
            : loaders.TryGetValue(key.Type, out var load) ? load(key.Path)
            : null;
        if (asset is not EngineObject content)
            return asset;
        content.IsAsset = true;
        if (content.Name.Length == 0)
            content.Name = key.Path[(key.Path.LastIndexOf('/') + 1)..];
        return content;
    }

    /// <summary>The assets folder is next to a published executable, and in an ancestor of the output folder in a development build.</summary>
    static string FindRoot()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var candidate = Path.Combine(folder.FullName, "assets");
            if (Directory.Exists(candidate))
                return candidate;
        }
        return Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
