using System.Text;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>Pins the keys of dedicated servers on first use, in a text file with one "address id" line per server.</summary>
public sealed class KnownServers(string path)
{
    /// <summary>A server that presented another key than the pinned one.</summary>
    /// <param name="Address">As "name:port".</param>
    public sealed record KeyChange(string Address, string PinnedId, string NewId);

    /// <summary>Why the last connection was refused, if it was for the server's key.</summary>
    public KeyChange? RefusedKey { get; private set; }

    /// <summary>Pins the new key of a server whose owner has confirmed the change.</summary>
    /// <exception cref="IOException">The file can't be written.</exception>
    public void Accept(KeyChange change)
    {
        Write([.. ReadLines().Where(line => !IsEntryOf(line, change.Address)), $"{change.Address} {change.NewId}"]);
        RefusedKey = null;
    }

    /// <summary>Returns a message for the player if the address is pinned to another key. Otherwise pins the key and returns null.</summary>
    internal string? Verify(string server, string serverId)
    {
        var (host, port) = ServerAddress.Parse(server);
        var address = $"{host.ToLowerInvariant()}:{port}";
        var lines = ReadLines();
        if (Array.Find(lines, line => IsEntryOf(line, address)) is { } entry)
        {
            var pinnedId = Split(entry)[1];
            RefusedKey = pinnedId == serverId ? null : new KeyChange(address, pinnedId, serverId);
            return RefusedKey is null ? null : $"The key of the server {address} has changed. Someone may be impersonating it.";
        }
        try
        {
            Write([.. lines, $"{address} {serverId}"]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The key of the server {address} can't be pinned: {error.Message}");
        }
        return null;
    }

    static bool IsEntryOf(string line, string address) => Split(line) is [var known, _] && known == address;

    static string[] Split(string line) => line.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    string[] ReadLines() => File.Exists(path) ? File.ReadAllLines(path) : [];

    void Write(IEnumerable<string> lines) => SafeFile.Write(path, Encoding.UTF8.GetBytes(string.Join('\n', [.. lines, ""])));
}
