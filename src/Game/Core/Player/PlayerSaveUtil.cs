using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The player's persistent id and nickname.</summary>
public static partial class PlayerSaveUtil
{
    /// <summary>The limit of the fields in which the player types a nickname.</summary>
    public const int MaxNickLength = 20;

    /// <summary>In the data folder.</summary>
    public const string KeyFileName = "player.key";

    const string PLAYER_NAME_KEY = "PLAYER_NAME_KEY";

    static readonly Lock identityLock = new();
    static (string Folder, Identity Identity)? loaded;

    /// <summary>The public id of this installation's key pair. Worlds identify their players by it.</summary>
    public static string GetPlayerId() => LoadIdentity().Id;

    /// <summary>The key pair in the data folder, which is generated on first use and never changed. Callable from any thread.</summary>
    public static Identity LoadIdentity()
    {
        lock (identityLock)
        {
            if (loaded?.Folder != App.PersistentPath)
                loaded = (App.PersistentPath, LoadIdentity(Path.Combine(App.PersistentPath, KeyFileName)));
            return loaded.Value.Identity;
        }
    }

    /// <summary>If the folder is read-only or full, the identity lasts until the game ends.</summary>
    static Identity LoadIdentity(string path)
    {
        try
        {
            return Identity.LoadOrCreate(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The player's key can't be stored: {error.Message}");
            return Identity.Generate();
        }
    }

    /// <summary>"Player" and a number until the player chooses a name.</summary>
    public static string GetPlayerNick()
    {
        if (!PlayerPrefs.HasKey(PLAYER_NAME_KEY))
            SetPlayerNick($"Player{Random.Shared.Next(10000)}");
        return PlayerPrefs.GetString(PLAYER_NAME_KEY);
    }

    /// <summary>Removes spaces from the name. An empty name is logged and ignored.</summary>
    public static void SetPlayerNick(string? value)
    {
        if (value?.Replace(" ", "") is not { Length: > 0 } name)
        {
            Log.Error("Player Name is null or empty");
            return;
        }
        PlayerPrefs.SetString(PLAYER_NAME_KEY, name);
        PlayerPrefs.Save();
        SessionManager.Nickname = name;
    }
}
