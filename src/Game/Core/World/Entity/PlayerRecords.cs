namespace Tamberlyn.Game;

/// <summary>
/// The latest record of each player who has been in the world, by user id. Identities cost nothing, so strangers could leave any number of records:
/// each address has a limit, and so has the world. The player with the least playing time is dropped first, so visitors never push out a regular player.
/// </summary>
public sealed class PlayerRecords(int maxPerAddress, int maxCount = PlayerRecords.MaxCount)
{
    /// <summary>Some ten megabytes.</summary>
    const int MaxCount = 2000;

    /// <summary>What a record from before playing time was measured counts as. Its player may have been here for years.</summary>
    const int UnmeasuredSeconds = 10 * 60 * 60;

    readonly Dictionary<string, PlayerSave> records = [];

    /// <summary>The ids of the players with each nickname, or one that looks like it.</summary>
    readonly Dictionary<string, List<string>> idsByNickname = [];

    /// <summary>However many records a save holds, there is room for new players. A hostile file could take all places.</summary>
    int restoredCount;

    public IReadOnlyDictionary<string, PlayerSave> All => records;

    public int GetPlayedSeconds(string userId) => records.TryGetValue(userId, out var record) ? GetPlayedSeconds(record) : 0;

    /// <summary>The longest playing time of those with the nickname.</summary>
    public int GetPlayedSecondsByNickname(string nickname) => idsByNickname.TryGetValue(NicknameRules.GetSkeleton(nickname), out var ids) ? ids.Max(GetPlayedSeconds) : 0;

    /// <summary>Whether another player than this one has the nickname, or one that looks like it.</summary>
    /// <param name="skeleton">The nickname's <see cref="NicknameRules.GetSkeleton"/>.</param>
    public bool IsReserved(string skeleton, string userId) => idsByNickname.TryGetValue(skeleton, out var ids) && ids.Exists(id => id != userId);

    /// <summary>Stores a player's new record, unless the players with a longer playing time take all the room.</summary>
    public void Store(PlayerSave record)
    {
        if (records.ContainsKey(record.id) || MakeRoom(record, other => other.addressId != 0 && other.addressId == record.addressId, maxPerAddress) && MakeRoom(record, static _ => true, Math.Max(maxCount, restoredCount + maxCount / 2)))
            Put(record.id, record);
    }

    /// <summary>Adds or replaces a record regardless of the limits.</summary>
    public void Restore(string userId, PlayerSave record)
    {
        Put(userId, record);
        restoredCount++;
    }

    void Put(string userId, PlayerSave record)
    {
        Remove(userId);
        records.Add(userId, record);
        if (GetSkeleton(record) is not { } skeleton)
            return;
        if (!idsByNickname.TryGetValue(skeleton, out var ids))
            idsByNickname.Add(skeleton, ids = []);
        ids.Add(userId);
    }

    static int GetPlayedSeconds(PlayerSave record) =>
        record.id == SessionManager.UserId ? int.MaxValue : record.playedSeconds > 0 ? record.playedSeconds : UnmeasuredSeconds;

    static string? GetSkeleton(PlayerSave record) => string.IsNullOrEmpty(record.nickname) ? null : NicknameRules.GetSkeleton(record.nickname);

    /// <summary>Returns false if the new record itself would be the first to be dropped.</summary>
    bool MakeRoom(PlayerSave newcomer, Func<PlayerSave, bool> counts, int max)
    {
        if (records.Values.Count(counts) < max)
            return true;
        var (userId, least) = records.Where(entry => counts(entry.Value)).MinBy(static entry => GetPlayedSeconds(entry.Value));
        if (GetPlayedSeconds(least) >= GetPlayedSeconds(newcomer))
            return false;
        Remove(userId);
        return true;
    }

    void Remove(string userId)
    {
        if (!records.Remove(userId, out var record) || GetSkeleton(record) is not { } skeleton || !idsByNickname.TryGetValue(skeleton, out var ids))
            return;
        ids.Remove(userId);
        if (ids.Count == 0)
            idsByNickname.Remove(skeleton);
    }
}
