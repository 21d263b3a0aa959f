namespace Tamberlyn.Game;

/// <summary>An append-only file of block changes. Each record is five bytes: the block's world index and its type.</summary>
public static class SaveSystem
{
    const int RecordSize = 5;
    static readonly TaskSequence _SaveSequence = new();

    static string FilePath => Path.Combine(App.PersistentPath, "save_data", "blocks.dat");

    /// <summary>Queues a change. A worker thread writes the changes in order.</summary>
    public static void AddSaveData(int x, int y, int z, byte type) => _SaveSequence.AddWork(() => SaveBlock(x, y, z, type), isAlsoStart: true);

    public static void SaveBlock(int x, int y, int z, byte type)
    {
        using var file = Open();
        var index = BlockUtil.GetIndexByWorldPosition(x, y, z);
        BinHelper.WriteFileByteArray(file, [.. BinHelper.IntToByteArray(index), type], BinHelper.WriteType.Append);
    }

    /// <summary>Reads all complete records, in the order they were written.</summary>
    public static void GetBlocks(out int count, out int[] indexes, out byte[] types)
    {
        using var file = Open();
        count = (int)(file.Length / RecordSize);
        var bytes = BinHelper.ReadFileByteArray(file, count * RecordSize, BinHelper.WriteType.FromBeginning);
        (indexes, types) = (new int[count], new byte[count]);
        for (var i = 0; i < count; i++)
        {
            indexes[i] = BitConverter.ToInt32(bytes, i * RecordSize);
            types[i] = bytes[i * RecordSize + 4];
        }
    }

    static FileStream Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        return new FileStream(FilePath, FileMode.OpenOrCreate);
    }
}
