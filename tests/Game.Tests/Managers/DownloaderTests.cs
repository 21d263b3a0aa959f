/*
 * Checks downloads from a loopback HTTP server and from an asset folder, and the cache that keeps
 * downloaded texts. xUnit creates the class anew for each test, so each has its own server and
 * request count. Wait starts a download and runs frames until it has ended.
 */
namespace Tamberlyn.Game.Tests.Managers;

public sealed class DownloaderTests : GameTest, IDisposable
{
    /// <summary>
    /// The body is five bytes long, so a limit of 5 lets it pass and a limit of 4 does not.
    /// </summary>
    readonly LoopbackHttpServer server = new() { Body = "hello"u8.ToArray() };

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData(404, false, 5, "404")]
    [InlineData(200, false, 4, "larger than 4 bytes")]
    [InlineData(200, true, 5, "did not answer in time")]
    public void A_failed_download_throws_with_its_reason(int status, bool stalls, int maxBytes, string reason)
    {
        (server.Status, server.Stalls) = (status, stalls);
        // Only the stalling case should time out, and soon; the others get a minute, so that a
        // slow machine cannot replace the expected reason with a timeout.
        var downloader = new Downloader(server.Address) { IdleTimeout = TimeSpan.FromSeconds(stalls ? 0.2 : 60) };
        Assert.Contains(reason, Assert.Throws<IOException>(() => Wait(() => downloader.GetBytesAsync("file", maxBytes))).Message);
    }

    [Fact]
    public void A_folder_inside_the_assets_serves_its_own_files_and_no_others()
    {
        var downloader = new Downloader("Settings");
        Assert.Equal(File.ReadAllBytes(Path.Combine(Assets.Root, "Settings/Config.yaml")), Wait(() => downloader.GetBytesAsync("Config.yaml", 1 << 20)));
        Assert.Throws<IOException>(() => Wait(() => downloader.GetBytesAsync("../Data/Lobby.yaml", 1 << 20)));
    }

    [Fact]
    public void A_text_is_requested_until_it_has_arrived_once()
    {
        server.Status = 500;
        Assert.Null(Wait(() => DownloadManager.GetTextAsync(server.Address)));
        server.Status = 200;
        Assert.Equal("hello", Wait(() => DownloadManager.GetTextAsync(server.Address)));
        Assert.Equal("hello", Wait(() => DownloadManager.GetTextAsync(server.Address)));
        Assert.Null(Wait(() => DownloadManager.GetTextureAsync(server.Address)));
        // The failed request and the first successful one make two. The repeated text and the
        // texture, which is null, cause no request.
        Assert.Equal(2, server.Requests);
    }

    [Fact]
    public void A_cached_text_expires()
    {
        Assert.Null(CacheManager.GetCacheText("time", "text", 10));
        CacheManager.SetCacheText("time", "text", "hello");
        Assert.Equal("hello", CacheManager.GetCacheText("time", "text", 10));
        // With a maximum age of 0 even a text stored just now has expired.
        Assert.Null(CacheManager.GetCacheText("time", "text", 0));
    }

    /// <summary>
    /// Takes a function, not a task, so that the main context is in place before the download
    /// starts. GetResult rethrows the task's own exception without an AggregateException around it,
    /// which Assert.Throws needs.
    /// </summary>
    static T Wait<T>(Func<Task<T>> start)
    {
        UseMainContext();
        var task = start();
        RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
