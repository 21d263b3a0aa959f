using System.Text;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>Pins the keys of dedicated servers on first use, in a text file with one "address id" line per server.</summary>
public sealed class KnownServers(string path)
{
    /// <summary>Returns a message for the player if the address is pinned to another key. Otherwise pins the key and returns null.</summary>
    internal string? Verify(string server, string serverId)
    {
        var (host, port) = ServerAddress.Parse(server);
        var address = $"{host.ToLowerInvariant()}:{port}";
        var lines = File.Exists(path) ? File.ReadAllLines(path) : [];
        foreach (var line in lines)
        {
            if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var knownAddress, var knownId] || knownAddress != address)
                continue;
            return knownId == serverId
                ? null
                : $"The key of the server {address} has changed. Someone may be impersonating it. If its owner confirms the change, delete its line from {Path.GetFileName(path)} in the game's data folder.";
        }
        try
        {
            SafeFile.Write(path, Encoding.UTF8.GetBytes(string.Join('\n', [.. lines, $"{address} {serverId}", ""])));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The key of the server {address} can't be pinned: {error.Message}");
        }
        return null;
    }
}
