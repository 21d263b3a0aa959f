namespace Tamberlyn.Game;

/// <summary>The player's persistent id and nickname.</summary>
public static class PlayerSaveUtil
{
    const string PLAYER_ID_KEY = "PLAYER_ID_KEY";
    const string PLAYER_NAME_KEY = "PLAYER_NAME_KEY";

    /// <summary>Generated on first use and never changed: worlds identify their players by it.</summary>
    public static string GetPlayerId()
    {
        if (PlayerPrefs.GetString(PLAYER_ID_KEY) is { Length: > 0 } savedId)
            return savedId;
        var newId = Guid.NewGuid().ToString();
        SetPlayerId(newId);
        return newId;
    }

    public static void SetPlayerId(string value)
    {
        PlayerPrefs.SetString(PLAYER_ID_KEY, value);
        PlayerPrefs.Save();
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
