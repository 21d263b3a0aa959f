using System.Runtime.Serialization;

namespace Tamberlyn.Game;

/// <summary>Reads and writes the files in the save folder. Safe on any thread.</summary>
/// <remarks>
/// A world's ".inf" and ".dat" change together. Both are staged first, the ".dat" last, so a staged ".dat" means that the save is whole.
/// Only then are they moved into place, and the old pair becomes the backup. If the process dies in between, the next access finishes the move.
/// </remarks>
public static partial class WorldSaveUtil
{
    const string InfoExtension = ".inf";
    const string DataExtension = ".dat";
    const string PlayerExtension = ".ops";

    /// <summary>Added to the name of a save that could not be read back.</summary>
    const string UnreadableEnding = ".unreadable";

    /// <summary>How many openings of a world can be undone.</summary>
    const int KeptOpenings = 3;

    /// <summary>The same for the small record of a player in a global online world, where strangers may rob the player at each visit.</summary>
    const int KeptRecords = 50;

    static readonly Lock fileLock = new();

    public static string PersistentPath => App.PersistentPath;

    static string Folder => Path.Combine(PersistentPath, "Save");

    /// <summary>Not in the save folder, into which players unpack the worlds of strangers: a staged file replaces a world, and a link would lead elsewhere.</summary>
    static string StagingFolder => Path.Combine(PersistentPath, "Saving");

    /// <summary>Always inside the save folder, whatever the name is.</summary>
    public static string GetPath(string worldName, string extension) => Path.Combine(Folder, WorldFileName.FromWorldName(worldName) + extension);

    /// <summary>Whether the name is taken by a saved world, readable or not.</summary>
    public static bool Exists(string name) =>
        File.Exists(GetPath(name, InfoExtension)) || File.Exists(GetPath(name, DataExtension)) || File.Exists(GetStagedPath(GetPath(name, DataExtension)));

    /// <summary>Stages the record, which takes effect with the following <see cref="SaveDatFile"/>. Returns the name to pass to it. Throws on failure.</summary>
    public static string SaveInfFile(WorldInfoSave save)
    {
        if (ServerScene.IsServerUsed)
            save.name = ServerScene.SavePrefix + Random.Shared.Next(ServerScene.SaveCount);
        else if (save.name.Length == 0)
            save.name = $"WorldSliceRand_{Random.Shared.Next(10)}";
        var path = GetPath(save.name, InfoExtension);
        var content = Encode(save, path, static info => info.IsValid);
        lock (fileLock)
        {
            FinishInterruptedSave(GetPath(save.name, ""));
            Stage(path, content);
        }
        return save.name;
    }

    /// <summary>Completes the save that <see cref="SaveInfFile"/> began. Throws on failure, which leaves a loadable world.</summary>
    public static void SaveDatFile(WorldSave save, string saveName)
    {
        var path = GetPath(saveName, DataExtension);
        var content = Encode(save, path, static data => WorldState.ReadFrom(data).SkippedCount == 0);
        lock (fileLock)
        {
            Stage(path, content);
            CommitStagedFiles(GetPath(saveName, ""));
        }
    }

    /// <summary>
    /// Keeps the world, or the player's record in a global online world, as the last session left it. Call it at every opening. One that changed nothing,
    /// such as a failed one, takes no place.
    /// </summary>
    public static void KeepOpening(string name, bool isPlayerOnly)
    {
        try
        {
            lock (fileLock)
            {
                var files = (isPlayerOnly ? (string[])[PlayerExtension] : [InfoExtension, DataExtension]).Select(extension => GetPath(name, extension))
                    .Where(IsReadable).Select(static path => (Path: path, Content: File.ReadAllBytes(path))).ToArray();
                if (Array.TrueForAll(files, static file => IsReadable(GetOpeningPath(file.Path, 1)) && file.Content.AsSpan().SequenceEqual(File.ReadAllBytes(GetOpeningPath(file.Path, 1)))))
                    return;
                foreach (var (path, content) in files)
                {
                    Stage(GetOpeningPath(path, 1), content);
                    for (var age = isPlayerOnly ? KeptRecords : KeptOpenings; age > 1; age--)
                        if (File.Exists(GetOpeningPath(path, age - 1)))
                            SafeFile.Move(GetOpeningPath(path, age - 1), GetOpeningPath(path, age));
                    Commit(GetOpeningPath(path, 1));
                }
            }
        }
        catch (Exception error) when (IsFileError(error))
        {
            Log.Warning($"The present state of '{name}' can't be kept: {error.Message}");
        }
    }

    /// <summary>Null if the file is damaged or holds invalid settings. A missing file is read from its backup, since the settings rarely change.</summary>
    public static WorldInfoSave? LoadInfFile(string name)
    {
        var stem = GetPath(name, "");
        return ReadInfo(stem, fromBackup: false) ?? (File.Exists(stem + InfoExtension) ? null : ReadInfo(stem, fromBackup: true));
    }

    /// <inheritdoc cref="LoadDatFile(string, out string?)"/>
    public static WorldSave LoadDatFile(string name) => LoadDatFile(name, out _);

    /// <summary>Throws if the file is missing or unreadable; see <see cref="IsFileError"/>. Single unreadable entries don't close a world.</summary>
    /// <param name="name">The world's name.</param>
    /// <param name="damagedCopy">A copy of the file, if the world opens without some of its entries; the next save lacks them.</param>
    public static WorldSave LoadDatFile(string name, out string? damagedCopy)
    {
        damagedCopy = null;
        var save = ReadData(GetPath(name, ""), fromBackup: false, out var skippedCount);
        if (skippedCount == 0)
            return save;
        lock (fileLock)
            damagedCopy = SafeFile.KeepDamagedCopy(GetPath(name, DataExtension));
        Log.Warning($"{skippedCount} entries of the world '{name}' can't be read and are left out. The file is kept as {damagedCopy}");
        return save;
    }

    /// <summary>All saved worlds, most recently saved first. A world whose ".inf" is damaged or missing is listed from its backup, if it has one.</summary>
    public static List<WorldInfoSave> GetInfFileNamesList(int maxCount = int.MaxValue)
    {
        try
        {
            return [.. new[] { Folder, StagingFolder }.SelectMany(static folder => Directory.CreateDirectory(folder).EnumerateFiles())
                .OrderByDescending(GetSaveTime)
                .Where(static file => file.Name.EndsWith(InfoExtension, StringComparison.Ordinal) || file.Name.EndsWith(SafeFile.GetBackupPath(InfoExtension), StringComparison.Ordinal))
                .Select(static file => Path.Combine(Folder, file.Name[..file.Name.LastIndexOf(InfoExtension, StringComparison.Ordinal)]))
                .Distinct()
                .Where(static stem => File.Exists(stem + InfoExtension) || File.Exists(stem + DataExtension) || File.Exists(GetStagedPath(stem + DataExtension)))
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
                foreach (var file in (string[])[GetStagedPath(path), SafeFile.GetBackupPath(path), .. Enumerable.Range(1, KeptOpenings).Select(age => GetOpeningPath(path, age)), path + UnreadableEnding, path])
                    if (!Directory.Exists(file))
                        File.Delete(file);
        }
    }

    /// <summary>Whether the save before the newest one is complete and readable.</summary>
    public static bool HasUsableBackup(string name)
    {
        var stem = GetPath(name, "");
        return ReadInfo(stem, fromBackup: true) is not null && TryRead(() => ReadData(stem, fromBackup: true, out _)) is not null;
    }

    /// <summary>Puts the backup in place of a damaged save, whose files are kept under another name. Throws on failure.</summary>
    public static void RestoreBackup(string name)
    {
        string[] paths = [GetPath(name, InfoExtension), GetPath(name, DataExtension)];
        lock (fileLock)
        {
            foreach (var path in paths)
                Stage(path, File.ReadAllBytes(SafeFile.GetBackupPath(path)));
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
        var path = GetPath(saveName, PlayerExtension);
        Write(path, Encode(save, path, static _ => true), keepBackup: true);
    }

    /// <summary>Replaces a file in the save folder. Throws on failure.</summary>
    internal static void Write(string path, byte[] content, bool keepBackup = false)
    {
        Stage(path, content);
        Commit(path, keepBackup);
    }

    /// <summary>Falls back to the backup; null if neither is readable.</summary>
    public static PlayerSave? LoadPlayerDataFile(string name)
    {
        var (path, maxBytes) = (GetPath(name, PlayerExtension), GetMaxBytes(PlayerExtension));
        return TryRead(() => RecordFile.Read<PlayerSave>(path, maxBytes)) ?? TryRead(() => RecordFile.Read<PlayerSave>(SafeFile.GetBackupPath(path), maxBytes));
    }

    /// <summary>Whether the exception means a missing, locked, unwritable or damaged file.</summary>
    public static bool IsFileError(Exception error) => error is IOException or UnauthorizedAccessException or SerializationException;

    /// <summary>Reads the record back, before it can replace a good one. One that is not whole is kept beside the file.</summary>
    /// <exception cref="UnreadableSaveException">The record can't be read back.</exception>
    static byte[] Encode<T>(T record, string path, Predicate<T> isWhole) where T : class
    {
        var content = RecordFile.Encode(record);
        if (content.Length <= GetMaxBytes(Path.GetExtension(path)) && TryRead(() => RecordFile.Decode<T>(content)) is { } copy && isWhole(copy))
            return content;
        Write(path + UnreadableEnding, content);
        throw new UnreadableSaveException(path + UnreadableEnding);
    }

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

    static WorldSave ReadData(string stem, bool fromBackup, out int skippedCount)
    {
        var save = Read<WorldSave>(stem, DataExtension, fromBackup);
        // Finds a damaged inner stream now, before a world is opened with it.
        skippedCount = WorldState.ReadFrom(save).SkippedCount;
        return save;
    }

    static T Read<T>(string stem, string extension, bool fromBackup)
    {
        lock (fileLock)
        {
            FinishInterruptedSave(stem);
            return RecordFile.Read<T>(fromBackup ? SafeFile.GetBackupPath(stem + extension) : stem + extension, GetMaxBytes(extension));
        }
    }

    /// <summary>Far above any real file. The world list reads every ".inf", so that a single large one would hide all worlds behind it.</summary>
    static int GetMaxBytes(string extension) => extension switch
    {
        InfoExtension => 64 << 10,
        PlayerExtension => 1 << 20,
        _ => RecordFile.MaxBytes,
    };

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

    /// <summary>An archive can hold dates that no <see cref="DateTime"/> can.</summary>
    static DateTime GetSaveTime(FileInfo file)
    {
        try
        {
            return file.LastWriteTimeUtc;
        }
        catch (ArgumentOutOfRangeException)
        {
            return default;
        }
    }

    static void FinishInterruptedSave(string stem)
    {
        if (File.Exists(GetStagedPath(stem + DataExtension)))
            CommitStagedFiles(stem);
    }

    static void CommitStagedFiles(string stem)
    {
        if (File.Exists(GetStagedPath(stem + InfoExtension)))
            Commit(stem + InfoExtension, keepBackup: true);
        Commit(stem + DataExtension, keepBackup: true);
    }

    /// <summary>The staged file is complete as soon as it exists.</summary>
    static void Stage(string path, byte[] content) => SafeFile.Write(GetStagedPath(path), content);

    /// <summary>In single moves, because the player may have put the save folder on another disk.</summary>
    static void Commit(string path, bool keepBackup = false)
    {
        if (keepBackup && File.Exists(path))
            SafeFile.Move(path, SafeFile.GetBackupPath(path));
        SafeFile.Move(GetStagedPath(path), path);
    }

    internal static string GetStagedPath(string path) => Path.Combine(StagingFolder, Path.GetFileName(path));

    /// <param name="path">A file of the world.</param>
    /// <param name="age">1 for the last opening.</param>
    static string GetOpeningPath(string path, int age) => $"{path}.{age}";

    static bool IsReadable(string path) => File.Exists(path) && RecordFile.IsRegular(path, RecordFile.MaxBytes);
}

/// <summary>A new save could not be read back, so it has not replaced the last good one.</summary>
sealed class UnreadableSaveException(string path) : IOException($"The new save can't be read back. It is kept as {path}")
{
    public string Path => path;
}
