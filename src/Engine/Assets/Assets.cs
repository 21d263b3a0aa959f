using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>
/// Authored content by path and type, such as <c>Load&lt;Texture2D&gt;("Textures/Blocks/dirt")</c>. The same path is the same object;
/// loading again costs a look-up. Missing content is null, said once in the log by those who need it.
/// </summary>
public static class Assets
{
    static readonly ConcurrentDictionary<(Type Type, string Path), Lazy<object?>> loaded = new();
    static readonly ConcurrentDictionary<(Type Type, string Path), Func<object?>> registered = new();
    static readonly ConcurrentDictionary<Type, Func<string, object?>> loaders = new();

    /// <summary>The folder with the authored content.</summary>
    public static string Root { get; set; } = FindRoot();

    /// <summary>The asset, or null when there is none of that type under the path.</summary>
    public static T? Load<T>(string path) where T : class
    {
        var key = (typeof(T), path);
        if (!loaded.TryGetValue(key, out var entry))
            entry = loaded.GetOrAdd(key, static key => new Lazy<object?>(() => Read(key)));
        try
        {
            return (T?)entry.Value;
        }
        catch
        {
            // Whoever mends the file can load it without starting the program anew.
            loaded.TryRemove(new(key, entry));
            throw;
        }
    }

    /// <summary>The same, read on a worker.</summary>
    public static Task<T?> LoadAsync<T>(string path) where T : class => Task.Run(() => Load<T>(path));

    /// <summary>Content made in code: the maker runs at the first load.</summary>
    public static void Register<T>(string path, Func<T?> make) where T : class
    {
        registered[(typeof(T), path)] = make;
        loaded.TryRemove((typeof(T), path), out _);
    }

    /// <summary>How files of a type are read. The loader gets the path without ending and answers null when there is no file.</summary>
    public static void RegisterLoader<T>(Func<string, T?> load) where T : class => loaders[typeof(T)] = load;

    /// <summary>The file for an asset path with one of the endings, or null.</summary>
    public static string? FindFile(string path, params ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
        {
            var file = Path.Combine(Root, path + ending);
            if (File.Exists(file))
                return file;
        }
        return null;
    }

    /// <summary>Forgets what was loaded; registrations stay.</summary>
    public static void Clear() => loaded.Clear();

    static object? Read((Type Type, string Path) key)
    {
        var asset = registered.TryGetValue(key, out var make) ? make()
            : loaders.TryGetValue(key.Type, out var load) ? load(key.Path)
            : null;
        if (asset is not EngineObject content)
            return asset;
        content.IsContent = true;
        if (content.Name.Length == 0)
            content.Name = key.Path[(key.Path.LastIndexOf('/') + 1)..];
        return content;
    }

    /// <summary>Beside the program when it was published, else up the tree from the build folder.</summary>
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
