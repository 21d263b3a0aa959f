using System.Text;

namespace Tamberlyn.Game;

/// <summary>Downloads a text or a texture once per run and keeps it in memory. Main thread only.</summary>
public static class DownloadManager
{
    const int MaxBytes = 16 << 20;
    const int MaxTextureSize = 4096;

    public static bool isDebug;

    static readonly Dictionary<string, object> cacheDictionary = [];

    /// <summary>Null on failure, or if the address was loaded as a texture before.</summary>
    public static Task<string?> GetTextAsync(string url) => Get(url, Encoding.UTF8.GetString);

    /// <summary>Null on failure, or if the address was loaded as a text before.</summary>
    public static Task<Texture2D?> GetTextureAsync(string url) => Get(url, static bytes => Texture2D.FromPng(bytes, maxSize: MaxTextureSize));

    static async Task<T?> Get<T>(string url, Func<byte[], T> decode) where T : class
    {
        if (cacheDictionary.TryGetValue(url, out var cached))
            return cached as T;
        try
        {
            var result = decode(await Downloader.Default.GetBytesAsync(url, MaxBytes));
            cacheDictionary[url] = result;
            return result;
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.D(isDebug, error.Message);
            return null;
        }
    }
}
