using System.IO.Compression;
using System.Runtime.Serialization;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game;

/// <summary>
/// Downloads a texture pack (a zip archive and its manifest) and caches it in the player's data folder.
/// The files are untrusted: names, sizes and contents are validated, and the archive is only extracted in memory.
/// </summary>
public sealed partial class CloudTexturePackLoader
{
    /// <summary>Relative to the content address in Config.yaml.</summary>
    public const string texturesCloudPath = "Textures/";

    /// <summary>In bytes; limits both the downloaded files and their extracted contents.</summary>
    public static int maxCloudtexturesSize = 10_485_760;

    const int MaxTextureSize = 64;

    readonly string _loadedPacksPath = $"{App.PersistentPath}/TexturePacks/";
    readonly Downloader downloader;
    readonly Dictionary<string, Texture2D> _cachedTextures = [];
    BlockTextureManifest? _manifest;
    bool _isLoading;

    /// <summary>Called with the pack's name when a download is complete.</summary>
    public Action<string>? _packLoaded;

    public CloudTexturePackLoader() : this(Downloader.Default) { }

    internal CloudTexturePackLoader(Downloader downloader) => this.downloader = downloader;

    /// <summary>Raised when the textures and the manifest are loaded.</summary>
    public event Action? DatabaseReady;

    public bool Loading => _isLoading;

    public BlockTextureManifest? Manifest => _manifest;

    /// <summary>Loads the pack, downloading it first if it is not cached.</summary>
    public async Task SetBlockDataBase(string baseName)
    {
        if (_isLoading)
            return;
        if (!PackNameRegex().IsMatch(baseName))
        {
            Log.Error($"'{baseName}' is not a valid texture pack name");
            return;
        }
        _isLoading = true;
        try
        {
            if (PackLoaded(baseName) || await DownloadPack(baseName))
                await LoadTexturesFromZip(baseName);
        }
        finally
        {
            _isLoading = false;
        }
    }

    public bool PackLoaded(string packName) => File.Exists(GetCachePath(packName, ".zip")) && File.Exists(GetCachePath(packName, ".manifest"));

    /// <summary>Logs the error and returns false on failure.</summary>
    public async Task<bool> DownloadPack(string packName)
    {
        try
        {
            // Download both files before saving either.
            var files = await Task.WhenAll(Fetch(".zip"), Fetch(".manifest"));
            SafeFile.Write(GetCachePath(packName, ".zip"), files[0]);
            SafeFile.Write(GetCachePath(packName, ".manifest"), files[1]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
            Log.Error($"{packName} download failed, see previous errors");
            return false;
        }
        OnPackLoaded(packName);
        return true;

        Task<byte[]> Fetch(string extension) => downloader.GetBytesAsync(texturesCloudPath + Uri.EscapeDataString(packName) + extension, maxCloudtexturesSize);
    }

    public void OnPackLoaded(string name) => _packLoaded?.Invoke(name);

    /// <summary>Loads a cached pack. An unreadable pack is deleted, so that it is downloaded again next time.</summary>
    public async Task LoadTexturesFromZip(string packName)
    {
        Clear();
        try
        {
            var (textures, manifest) = await Task.Run(() => (ExtractTextures(packName), ReadManifest(packName)));
            foreach (var (path, texture) in textures)
                _cachedTextures[path] = texture;
            _manifest = manifest;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or SerializationException or InvalidCastException or UnauthorizedAccessException)
        {
            Log.Error($"The texture pack {packName} can't be used: {error.Message}");
            File.Delete(GetCachePath(packName, ".zip"));
            File.Delete(GetCachePath(packName, ".manifest"));
            return;
        }
        DatabaseReady?.Invoke();
    }

    /// <summary>The texture for a path from the manifest, or null.</summary>
    public Texture2D? GetTextureByName(string? name) => name is null ? null : _cachedTextures.GetValueOrDefault(name);

    public void Clear()
    {
        _manifest = null;
        _cachedTextures.Clear();
    }

    /// <summary>Reads the whole stream; throws if it exceeds <see cref="maxCloudtexturesSize"/>.</summary>
    public static byte[] ReadAllBytes(Stream stream, long bufferSize) => ReadAllBytes(stream, bufferSize, maxCloudtexturesSize);

    static byte[] ReadAllBytes(Stream stream, long bufferSize, long maxBytes)
    {
        using var memory = new MemoryStream();
        var buffer = new byte[bufferSize];
        while (stream.Read(buffer) is > 0 and var count)
        {
            if (memory.Length + count > maxBytes)
                throw new InvalidDataException($"it holds more than {maxCloudtexturesSize} bytes");
            memory.Write(buffer, 0, count);
        }
        return memory.ToArray();
    }

    /// <summary>Decodes the textures, keyed by manifest path. Folders inside the archive are ignored.</summary>
    Dictionary<string, Texture2D> ExtractTextures(string packName)
    {
        using var archive = ZipFile.OpenRead(GetCachePath(packName, ".zip"));
        var textures = new Dictionary<string, Texture2D>();
        long remainingBytes = maxCloudtexturesSize;
        foreach (var entry in archive.Entries.Where(entry => entry.Name.EndsWith(".png", StringComparison.Ordinal)))
        {
            using var stream = entry.Open();
            var bytes = ReadAllBytes(stream, 16384, remainingBytes);
            remainingBytes -= bytes.Length;
            textures[$"{packName}/{entry.Name}"] = Texture2D.FromPng(bytes, hasMipmaps: true, MaxTextureSize);
        }
        return textures;
    }

    BlockTextureManifest ReadManifest(string packName)
    {
        using var file = File.OpenRead(GetCachePath(packName, ".manifest"));
        var manifest = BinarySerializer.Deserialize<BlockTextureManifest>(ReadAllBytes(file, 16384));
        manifest.blocks ??= [];
        return manifest;
    }

    string GetCachePath(string packName, string extension) => $"{_loadedPacksPath}{packName}{extension}";

    /// <summary>Pack names are restricted because they become part of file paths and URLs.</summary>
    [GeneratedRegex(@"\A[A-Za-z0-9 _-]{1,64}\z")]
    private static partial Regex PackNameRegex();
}
