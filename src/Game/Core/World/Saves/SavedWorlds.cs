using System.Runtime.Serialization;

namespace Tamberlyn.Game;

public enum WorldLoadResult { Started, Missing, Unreadable }

/// <summary>The world was created by a later version of the game, and this one would generate other land under its houses.</summary>
public sealed class NewerWorldException() : IOException("It was created by a newer version of the game");

/// <summary>Opens saved worlds, and finds free names for new ones.</summary>
public static class SavedWorlds
{
    /// <summary>Hosts the saved world. If it is unreadable, nothing is changed and a dialog says so; it offers the backup if there is one.</summary>
    /// <param name="name">The world's name.</param>
    /// <param name="isOnline">Whether others can join; null hosts it as it was last time.</param>
    /// <param name="hasBots">Whether bots join online; null keeps what the world had last time.</param>
    public static WorldLoadResult Open(string name, bool? isOnline = null, bool? hasBots = null) => Open(name, isOnline, hasBots, () => Read(name));

    /// <summary>Like <see cref="Open(string, bool?, bool?)"/>, but reads the files on a worker.</summary>
    public static async Task<WorldLoadResult> OpenAsync(string name, bool isOnline, bool hasBots)
    {
        var reading = TaskProxy.Run(() => Read(name));
        await Task.WhenAny(reading);
        return Open(name, isOnline, hasBots, reading.GetAwaiter().GetResult);
    }

    /// <summary>Null if there is no such world.</summary>
    static (WorldInfoSave Info, WorldSave Save, string? DamagedCopy)? Read(string name) => WorldSaveUtil.Exists(name) ? ReadFiles(name) : null;

    /// <summary>Throws if the world can't be opened; see <see cref="WorldSaveUtil.IsFileError"/>.</summary>
    internal static (WorldInfoSave Info, WorldSave Save, string? DamagedCopy) ReadFiles(string name)
    {
        var info = WorldSaveUtil.LoadInfFile(name) ?? throw new SerializationException("The world's settings are unreadable");
        if (!info.IsLandKnown)
            throw new NewerWorldException();
        var save = WorldSaveUtil.LoadDatFile(name, out var copy);
        WorldSaveUtil.KeepOpening(name, isPlayerOnly: false);
        return (info, save, copy);
    }

    static WorldLoadResult Open(string name, bool? isOnline, bool? hasBots, Func<(WorldInfoSave Info, WorldSave Save, string? DamagedCopy)?> read)
    {
        try
        {
            if (read() is not var (info, save, damagedCopy))
                return WorldLoadResult.Missing;
            // Or each of its saves would replace some other world.
            if (info.name.Length == 0)
                info.name = GetFreeName("WorldSliceRand_0");
            // Nobody could join a single-player world that kept its limit of 1.
            if (isOnline is true && !info.online && info.playerCount <= 1)
                info.playerCount = NetworkManager.GLOBAL_MAX_PLAYERS;
            // Older saves lack this, but their first opening online has raised the player limit above 1. Copies of templates always have a higher one.
            info.hasBeenOnline |= info.online || info.playerCount > 1 && string.IsNullOrEmpty(save.snapshotName);
            (info.online, info.spawnBots) = (isOnline ?? info.online, hasBots ?? info.spawnBots);
            SessionManager.SetValues(info, save);
            QuestSystem.RestoreUnsavedProgress(info.name);
            ServerScene.SetSpecificPosition(SessionManager.FileSpecificPosition, info.isAlwaysSpawnAtSpecificPosition);
            Log.D(WorldEntity.isDebug, "Creating world from save");
            Host(info.texturePack);
            if (damagedCopy is not null)
                DialogView.ShowDialog(LocalizationManager.GetLocalizeData().attention, string.Format(LocalizationManager.GetLocalizeData().saveEntriesMissing, damagedCopy)).Forget();
            return WorldLoadResult.Started;
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            Log.Warning($"The world '{name}' can't be loaded: {error.Message}");
            ReportUnreadable(name, isOnline, hasBots, error).Forget();
            return WorldLoadResult.Unreadable;
        }
    }

    /// <summary>The name itself if no saved world has it; otherwise the name with the next free number, as in "World 002" or "Home 2".</summary>
    public static string GetFreeName(string name)
    {
        var prefix = name.TrimEnd("0123456789".ToCharArray());
        var digits = name.Length - prefix.Length;
        var result = name;
        for (var number = 2; WorldSaveUtil.Exists(result); number++)
            result = digits == 0 ? $"{name} {number}" : prefix + $"{number}".PadLeft(digits, '0');
        return result;
    }

    /// <summary>Starts the world that <see cref="SessionManager"/> describes. A null texture pack keeps the player's own.</summary>
    internal static void Host(string? texturePack)
    {
        LoadingMenu.Existing.OrNull()?.Show();
        SessionManager.WorldTexturePack = texturePack ?? "";
        BlockTextureManager.SetTexturePack(texturePack);
        PlayMetricsManager.Instance.session.SetPlayData(SessionManager.BasedOnSnapshot.Length == 0 ? "Default" : SessionManager.WorldName);
        SessionLobby.HostGame(SessionManager.IsGlobalOnlineWorld);
    }

    static async Task ReportUnreadable(string name, bool? isOnline, bool? hasBots, Exception reason)
    {
        var isDamaged = reason is SerializationException or FileNotFoundException;
        var texts = LocalizationManager.GetLocalizeData();
        var title = texts.warning.WithLineBreaks();
        if (!isDamaged || !WorldSaveUtil.HasUsableBackup(name))
        {
            await DialogView.ShowDialog(title, isDamaged ? texts.saveDamaged : reason is NewerWorldException ? texts.saveFromNewerGame : texts.saveFileIsBusy);
            return;
        }
        if (!await YesNoDialogView.ShowDialog(title, texts.saveDamagedUseBackup))
            return;
        try
        {
            WorldSaveUtil.RestoreBackup(name);
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            await DialogView.ShowDialog(texts.saveFailedTitle, error.Message);
            return;
        }
        Open(name, isOnline, hasBots);
    }
}
