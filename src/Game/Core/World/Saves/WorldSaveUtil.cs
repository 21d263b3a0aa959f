using System.Runtime.Serialization;

namespace Tamberlyn.Game;

/// <summary>Reads and writes the files in the save folder. Safe on any thread.</summary>
/// <remarks>
/// A world's ".inf" and ".dat" change together. Both are staged first, the ".dat" last, so a complete staged ".dat" means that the save
/// is whole. Only then are they moved into place, and the old pair becomes the backup. If the process dies in between, the next
/// access finishes the move.
/// </remarks>
public static partial class WorldSaveUtil
{
    const string InfoExtension = ".inf";
    const string DataExtension = ".dat";
    const string PlayerExtension = ".ops";

    static readonly List<string> infoFileEndings = [InfoExtension, SafeFile.GetStagedPath(InfoExtension), SafeFile.GetBackupPath(InfoExtension)];
    static readonly Lock fileLock = new();

    public static string PersistentPath => App.PersistentPath;

    static string Folder => Path.Combine(PersistentPath, "Save");

    /// <summary>Always inside the save folder, whatever the name is.</summary>
    public static string GetPath(string worldName, string extension) => Path.Combine(Folder, WorldFileName.FromWorldName(worldName) + extension);

    /// <summary>Whether the name is taken by a saved world, readable or not.</summary>
    public static bool Exists(string name) =>
        File.Exists(GetPath(name, InfoExtension)) || File.Exists(GetPath(name, DataExtension)) || RecordFile.IsComplete(SafeFile.GetStagedPath(GetPath(name, DataExtension)));

    /// <summary>Stages the record, which takes effect with the following <see cref="SaveDatFile"/>. Returns the name to pass to it. Throws on failure.</summary>
    public static string SaveInfFile(WorldInfoSave save)
    {
        if (ServerScene.IsServerUsed)
            save.name = ServerScene.SavePrefix + Random.Shared.Next(ServerScene.SaveCount);
        else if (save.name.Length == 0)
            save.name = $"WorldSliceRand_{Random.Shared.Next(10)}";
        lock (fileLock)
        {
            FinishInterruptedSave(GetPath(save.name, ""));
            SafeFile.Stage(GetPath(save.name, InfoExtension), RecordFile.Encode(save));
        }
        return save.name;
    }

    /// <summary>Completes the save that <see cref="SaveInfFile"/> began. Throws on failure, which leaves a loadable world.</summary>
    public static void SaveDatFile(WorldSave save, string saveName)
    {
        var content = RecordFile.Encode(save);
        lock (fileLock)
        {
            SafeFile.Stage(GetPath(saveName, DataExtension), content);
            CommitStagedFiles(GetPath(saveName, ""));
        }
    }

    /// <summary>Null if the file is damaged or holds invalid settings. A missing file is read from its backup, since the settings rarely change.</summary>
    public static WorldInfoSave? LoadInfFile(string name)
    {
        var stem = GetPath(name, "");
        return ReadInfo(stem, fromBackup: false) ?? (File.Exists(stem + InfoExtension) ? null : ReadInfo(stem, fromBackup: true));
    }

    /// <summary>Throws if the file is missing or any part of it is unreadable; see <see cref="IsFileError"/>.</summary>
    public static WorldSave LoadDatFile(string name) => ReadData(GetPath(name, ""), fromBackup: false);

    /// <summary>All saved worlds, most recently saved first. A world whose ".inf" is damaged or missing is listed from its backup, if it has one.</summary>
    public static List<WorldInfoSave> GetInfFileNamesList(int maxCount = int.MaxValue)
    {
        try
        {
            Directory.CreateDirectory(Folder);
            return [.. new DirectoryInfo(Folder).EnumerateFiles()
                .OrderByDescending(static file => file.LastWriteTimeUtc)
                .Where(static file => infoFileEndings.Exists(ending => file.Name.EndsWith(ending, StringComparison.Ordinal)))
                .Select(static file => file.FullName[..file.FullName.LastIndexOf(InfoExtension, StringComparison.Ordinal)])
                .Distinct()
                .Where(static stem => File.Exists(stem + InfoExtension) || File.Exists(stem + DataExtension) || File.Exists(SafeFile.GetStagedPath(stem + DataExtension)))
                .Select(static stem => ReadInfo(stem, fromBackup: false) ?? ReadInfo(stem, fromBackup: true))
                .OfType<WorldInfoSave>()
                .Take(maxCount)];
        }
        catch (Exception error) when (IsFileError(error))
        {
            Log.Warning($"The saved worlds can't be listed: {error.Message}");
            return [];
        }
    }

    /// <summary>Deletes a world's files with their backups, and its thumbnail. Throws on failure.</summary>
    public static void Delete(string name)
    {
        lock (fileLock)
        {
            foreach (var path in (string[])[GetPath(name, DataExtension), GetPath(name, InfoExtension), WorldScreenshot.GetPath(name)])
                foreach (var file in (string[])[SafeFile.GetStagedPath(path), SafeFile.GetBackupPath(path), path])
                    File.Delete(file);
        }
    }

    /// <summary>Whether the save before the newest one is complete and readable.</summary>
    public static bool HasUsableBackup(string name)
    {
        var stem = GetPath(name, "");
        return ReadInfo(stem, fromBackup: true) is not null && TryRead(() => ReadData(stem, fromBackup: true)) is not null;
    }

    /// <summary>Puts the backup in place of a damaged save, whose files are kept under another name. Throws on failure.</summary>
    public static void RestoreBackup(string name)
    {
        string[] paths = [GetPath(name, InfoExtension), GetPath(name, DataExtension)];
        lock (fileLock)
        {
            foreach (var path in paths)
                SafeFile.Stage(path, File.ReadAllBytes(SafeFile.GetBackupPath(path)));
            foreach (var path in paths.Where(File.Exists))
                SafeFile.Quarantine(path);
            CommitStagedFiles(GetPath(name, ""));
        }
    }

    /// <summary>Saves the local player's record for a global online world. Throws on failure.</summary>
    public static void SavePlayerDataFile(PlayerSave save, string saveName)
    {
        if (saveName.Length == 0)
            Log.Error("Provided empty save name! Global world save will be lost!");
        SafeFile.Write(GetPath(saveName, PlayerExtension), RecordFile.Encode(save), keepBackup: true);
    }

    /// <summary>Falls back to the backup; null if neither is readable.</summary>
    public static PlayerSave? LoadPlayerDataFile(string name)
    {
        var path = GetPath(name, PlayerExtension);
        return TryRead(() => RecordFile.Read<PlayerSave>(path)) ?? TryRead(() => RecordFile.Read<PlayerSave>(SafeFile.GetBackupPath(path)));
    }

    /// <summary>Whether the exception means a missing, locked, unwritable or damaged file.</summary>
    public static bool IsFileError(Exception error) => error is IOException or UnauthorizedAccessException or SerializationException;

    // A stem is the path of a world's files without the extension.
    static WorldInfoSave? ReadInfo(string stem, bool fromBackup)
    {
        if (TryRead(() => Read<WorldInfoSave>(stem, InfoExtension, fromBackup)) is not { IsValid: true } info)
            return null;
        // Files that were copied or renamed must not load and overwrite the world they came from.
        var fileName = Path.GetFileName(stem);
        if (WorldFileName.FromWorldName(info.name) != fileName)
            info.name = fileName;
        return WorldFileName.FromWorldName(info.name) == fileName ? info : null;
    }

    static WorldSave ReadData(string stem, bool fromBackup)
    {
        var save = Read<WorldSave>(stem, DataExtension, fromBackup);
        // Finds a damaged inner stream now, before a world is opened with it.
        _ = WorldState.ReadFrom(save);
        return save;
    }

    static T Read<T>(string stem, string extension, bool fromBackup)
    {
        lock (fileLock)
        {
            FinishInterruptedSave(stem);
            return RecordFile.Read<T>(fromBackup ? SafeFile.GetBackupPath(stem + extension) : stem + extension);
        }
    }

    static T? TryRead<T>(Func<T> read) where T : class
    {
        try
        {
            return read();
        }
        catch (Exception error) when (IsFileError(error))
        {
            if (error is not (FileNotFoundException or DirectoryNotFoundException))
                Log.Warning($"A saved {typeof(T).Name} can't be read: {error.Message}");
            return null;
        }
    }

    static void FinishInterruptedSave(string stem)
    {
        if (RecordFile.IsComplete(SafeFile.GetStagedPath(stem + DataExtension)))
            CommitStagedFiles(stem);
    }

    static void CommitStagedFiles(string stem)
    {
        if (File.Exists(SafeFile.GetStagedPath(stem + InfoExtension)))
            SafeFile.Commit(stem + InfoExtension, keepBackup: true);
        SafeFile.Commit(stem + DataExtension, keepBackup: true);
    }
}
