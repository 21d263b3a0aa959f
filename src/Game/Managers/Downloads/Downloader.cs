namespace Tamberlyn.Game;

/// <summary>Fetches world packs, texture packs and other content, over HTTP or from a folder.</summary>
/// <param name="baseAddress">What relative addresses are resolved against: an HTTP address, or a folder relative to the assets.</param>
/// <param name="httpHandler">Replaces the network, for tests.</param>
public sealed class Downloader(string baseAddress, HttpMessageHandler? httpHandler = null)
{
    const int BufferSize = 81920;

    readonly Uri baseUri = ToFolderUri(baseAddress);

    /// <summary>Uses the address in Config.yaml.</summary>
    public static Downloader Default => new(Config.Instance.contentBaseUrl);

    /// <summary>A download fails when no data has arrived for this long.</summary>
    public TimeSpan IdleTimeout { get; init; } = TimeSpan.FromSeconds(30);

    public bool NeedsNetwork(string address) => Uri.TryCreate(baseUri, address, out var uri) && !uri.IsFile && !uri.IsLoopback;

    /// <summary>The file that an address refers to, or null if it is on a server.</summary>
    public string? GetLocalPath(string address) => Uri.TryCreate(baseUri, address, out var uri) && uri.IsFile ? uri.LocalPath : null;

    /// <summary>
    /// Downloads on a worker, and reports the progress from 0 to 1 on the calling thread. Throws <see cref="OperationCanceledException"/>
    /// when cancelled, and <see cref="IOException"/> on every failure.
    /// </summary>
    public async Task<byte[]> GetBytesAsync(string address, int maxBytes, Action<float>? onProgress = null, CancellationToken cancellation = default)
    {
        if (!Uri.TryCreate(baseUri, address, out var uri) || !(uri.Scheme is "http" or "https" || uri.IsFile && baseUri.IsBaseOf(uri)))
            throw new IOException($"'{address}' is neither an HTTP address nor inside the content folder");
        var progress = 0f;
        var download = Task.Run(() => Fetch(uri, maxBytes, value => Volatile.Write(ref progress, value), cancellation), cancellation);
        while (onProgress is not null && !download.IsCompleted)
        {
            onProgress(Volatile.Read(ref progress));
            await Task.Delay(1, cancellation);
        }
        return await download;
    }

    static Uri ToFolderUri(string address)
    {
        var folder = address.TrimEnd('/') + '/';
        return new Uri(folder.Contains("://") ? folder : Path.GetFullPath(folder, Path.GetFullPath(Assets.Root)));
    }

    async Task<byte[]> Fetch(Uri uri, int maxBytes, Action<float> onProgress, CancellationToken cancellation)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        timeout.CancelAfter(IdleTimeout);
        try
        {
            if (uri.IsFile)
            {
                await using var file = File.OpenRead(uri.LocalPath);
                return await ReadAll(file, file.Length);
            }
            using var client = httpHandler is null ? new HttpClient() : new HttpClient(httpHandler, disposeHandler: false);
            using var response = await client.GetAsync(uri, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            response.EnsureSuccessStatusCode();
            return await ReadAll(await response.Content.ReadAsStreamAsync(timeout.Token), response.Content.Headers.ContentLength);
        }
        catch (OperationCanceledException) when (!cancellation.IsCancellationRequested)
        {
            throw new IOException("The server did not answer in time");
        }
        catch (Exception error) when (error is HttpRequestException or UnauthorizedAccessException)
        {
            throw new IOException(error.Message, error);
        }

        async Task<byte[]> ReadAll(Stream source, long? length)
        {
            using var result = new MemoryStream();
            var buffer = new byte[BufferSize];
            while (await source.ReadAsync(buffer, timeout.Token) is > 0 and var count)
            {
                if (length > maxBytes || result.Length + count > maxBytes)
                    throw new IOException($"The download is larger than {maxBytes} bytes");
                result.Write(buffer, 0, count);
                timeout.CancelAfter(IdleTimeout);
                if (length > 0)
                    onProgress((float)result.Length / length.Value);
            }
            return result.ToArray();
        }
    }
}
