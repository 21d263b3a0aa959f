/*
 * Checks small storage and formatting helpers directly, without starting the game: binary files,
 * saved block records, the enter time and durations.
 */
namespace Tamberlyn.Game.Tests.Systems;

public class FileTests : GameTest
{
    [Fact]
    public void Numbers_and_strings_are_read_back_from_a_file()
    {
        using var file = new FileStream(Path.Combine(App.PersistentPath, "numbers"), FileMode.Create);
        BinHelper.WriteFileString(file, "abc", BinHelper.WriteType.FromBeginning);
        BinHelper.WriteFileIntArray(file, [-1, 258], BinHelper.WriteType.Append);
        BinHelper.WirteFileFloat(file, 1.5f, BinHelper.WriteType.Continue);
        // Strings are stored as two bytes per character, low byte first, with no length in front.
        // The reader must therefore be told the 3 characters.
        Assert.Equal([0x61, 0, 0x62, 0, 0x63, 0], BinHelper.ReadFileByteArray(file, 6, BinHelper.WriteType.FromBeginning));
        // Continue goes on at byte 6, where the last read stopped, so values must be read in the
        // order they were written.
        Assert.Equal([-1, 258], BinHelper.ReadFileIntArray(file, 2, BinHelper.WriteType.Continue));
        Assert.Equal(1.5f, BinHelper.ReadFileFloat(file, BinHelper.WriteType.Continue));
        Assert.Equal("abc", BinHelper.ReadFileString(file, 3, BinHelper.WriteType.FromBeginning));
    }

    [Fact]
    public void Block_records_keep_their_order_and_an_incomplete_one_is_skipped()
    {
        UseMainContext();
        (WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ) = (256, 16);
        // Both records name the same position with different types, and both must be kept in
        // order.
        SaveSystem.AddSaveData(1, 2, 3, 7);
        SaveSystem.AddSaveData(1, 2, 3, 8);
        var (count, indexes, types) = (0, Array.Empty<int>(), Array.Empty<byte>());
        // The records are written by a worker, so the file is polled until both are there.
        RunUntil(() =>
        {
            try
            {
                SaveSystem.GetBlocks(out count, out indexes, out types);
            }
            catch (IOException)
            {
                // A worker is writing at this moment.
            }
            return count == 2;
        });
        // Two bytes are less than a whole record, as a write that was cut short would leave.
        File.AppendAllBytes(Path.Combine(App.PersistentPath, "save_data", "blocks.dat"), [1, 2]);
        SaveSystem.GetBlocks(out count, out indexes, out types);
        // The index is z + 16 * (y + 256 * x), so (1, 2, 3) gives 3 + 16 * 258 = 4131.
        Assert.Equal((2, 3 + 16 * (2 + 256)), (count, indexes[1]));
        Assert.Equal([7, 8], types);
    }

    [Fact]
    public void An_invalid_enter_time_is_replaced_by_the_current_time()
    {
        PlayerPrefs.SetString("ENTER_TIME_KEY", "soon");
        Assert.Equal(DateTime.UtcNow, LaunchManager.GetEnterTime(), TimeSpan.FromMinutes(1));
        // Where clocks go from 2:00 to 3:00 on this date, 2:30 does not exist as a local time, so
        // a round trip through local time would change the value there.
        var time = new DateTime(2026, 3, 29, 2, 30, 15, DateTimeKind.Utc);
        LaunchManager.SetEnterTime(time);
        Assert.Equal(time, LaunchManager.GetEnterTime());
    }

    /// <summary>
    /// The rest is cut off, not rounded: 9000 seconds are two and a half hours and give "2 h".
    /// </summary>
    [Theory]
    [InlineData(9000, "2 h")]
    [InlineData(3599, "59 min")]
    [InlineData(0, "0 s")]
    public void A_duration_is_formatted_in_its_largest_unit(int seconds, string text) =>
        Assert.Equal(text, TimeSpanUtil.GetFormatTime(TimeSpan.FromSeconds(seconds)));
}
