using System.IO.Compression;

namespace Tamberlyn.Game;

/// <summary>Unpacks downloaded world template packs, which are untrusted.</summary>
public static class ZipFileUtil
{
    public const int MaxEntryBytes = 128 << 20;

    /// <summary>
    /// Writes the pack's own ".inf" and ".dat" next to <paramref name="filePath"/>, whose file name is the pack's name. All other entries
    /// are skipped. If either record is oversized or damaged, it throws before anything is written.
    /// </summary>
    public static void UnZip(string filePath, byte[] data, Action? onEnd)
    {
        var (infoPath, dataPath) = (Path.ChangeExtension(filePath, ".inf"), Path.ChangeExtension(filePath, ".dat"));
        using var archive = new ZipArchive(new MemoryStream(data, writable: false));
        (string Path, byte[]? Content)[] files = [(infoPath, ReadRecord<WorldInfoSave>(archive, infoPath)), (dataPath, ReadRecord<WorldSave>(archive, dataPath))];
        foreach (var (path, content) in files)
            if (content is not null)
                SafeFile.Write(path, content);
        onEnd?.Invoke();
    }

    internal static byte[]? ReadRecord<T>(ZipArchive archive, string path)
    {
        if (archive.GetEntry(Path.GetFileName(path)) is not { } entry)
            return null;
        if (entry.Length > MaxEntryBytes)
            throw new InvalidDataException($"{entry.Name} is larger than {MaxEntryBytes >> 20} MB");
        // Reads no more than the declared length, whatever the entry really expands to.
        var content = new byte[entry.Length];
        using (var stream = entry.Open())
            stream.ReadExactly(content);
        _ = RecordFile.Decode<T>(content);
        return content;
    }
}
