/*
 * Checks that the key-value store keeps its values on disk through restarts, failed writes and
 * damaged files. Setters change the store in memory and Save writes them out, so tests open a
 * second store on the same path to see what really reached the file. Each test works in its own
 * temporary folder.
 */
namespace Tamberlyn.Engine.Tests.Storage;

public sealed class KeyValueStoreTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("store").FullName;

    string FilePath => Path.Combine(folder, "settings.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Values_keep_their_type_and_a_wrong_type_gives_the_default()
    {
        var store = new KeyValueStore(FilePath);
        store.SetInt("views", 7);
        // A whole number must still come back as a float: GetInt on it returns the default 5.
        store.SetFloat("volume", 1);
        // JSON has no number literal for infinity, so it needs a form of its own.
        store.SetFloat("limit", float.PositiveInfinity);
        store.SetString("name", "Zoë \"Z\"\n");
        store.Save();

        var again = new KeyValueStore(FilePath);
        Assert.Equal(7, again.GetInt("views"));
        Assert.Equal(1, again.GetFloat("volume"));
        Assert.Equal(float.PositiveInfinity, again.GetFloat("limit"));
        Assert.Equal("Zoë \"Z\"\n", again.GetString("name"));
        Assert.Equal(5, again.GetInt("volume", 5));
        Assert.Equal("none", again.GetString("absent", "none"));
    }

    [Fact]
    public void DeleteAll_reaches_the_file_with_the_next_save()
    {
        var store = new KeyValueStore(FilePath);
        store.SetInt("a", 1);
        store.Save();
        store.DeleteAll();
        Assert.True(new KeyValueStore(FilePath).Has("a"));
        store.Save();
        Assert.False(new KeyValueStore(FilePath).Has("a"));
    }

    [Fact]
    public void A_failed_write_is_repeated_by_the_next_save()
    {
        LogGuard.Expect("can't be written");
        var obstacle = Path.Combine(folder, "obstacle");
        // A file stands where the store needs a folder, so the first save fails without throwing.
        File.WriteAllText(obstacle, "");
        var store = new KeyValueStore(Path.Combine(obstacle, "settings.json"));
        store.SetInt("a", 1);
        store.Save();
        File.Delete(obstacle);
        // Nothing was set since the failure, so the store must remember that its values are still
        // unsaved.
        store.Save();
        Assert.Equal(1, new KeyValueStore(Path.Combine(obstacle, "settings.json")).GetInt("a"));
    }

    [Fact]
    public void A_full_disk_loses_nothing_and_is_not_filled_further()
    {
        if (!OperatingSystem.IsLinux())
            return;
        LogGuard.Expect("No space left");
        var store = new KeyValueStore(FilePath);
        store.SetInt("a", 1);
        store.Save();
        // Every write to this device fails as on a full disk.
        var staged = File.CreateSymbolicLink(SafeFile.GetStagedPath(FilePath), "/dev/full").FullName;
        store.SetInt("a", 2);
        store.Save();
        Assert.NotNull(store.SaveError);
        Assert.False(File.Exists(staged));
        Assert.Equal(1, new KeyValueStore(FilePath).GetInt("a"));

        store.Save();
        Assert.Null(store.SaveError);
        Assert.Equal(2, new KeyValueStore(FilePath).GetInt("a"));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_damaged_or_missing_file_is_replaced_by_its_backup(bool isMissing)
    {
        var store = new KeyValueStore(FilePath);
        // The second save turns the first version into the backup, so the file holds 2 and the
        // backup 1.
        for (var value = 1; value <= 2; value++)
        {
            store.SetInt("a", value);
            store.Save();
        }
        if (isMissing)
            File.Delete(FilePath);
        else
            File.WriteAllText(FilePath, "");
        var restored = new KeyValueStore(FilePath);
        // DamagedFile stays null because the backup could stand in.
        Assert.Equal((1, null), (restored.GetInt("a"), restored.DamagedFile));
        Assert.Equal(1, new KeyValueStore(FilePath).GetInt("a"));
    }

    /// <summary>
    /// The cases are cut off JSON, an empty file, a list instead of an object, and text among the
    /// values of "whole". No save came before, so there is no backup to fall back on.
    /// </summary>
    [Theory]
    [InlineData("{\"whole\": {\"a\": 1")]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("{\"whole\": {\"a\": \"text\"}}")]
    public void A_damaged_file_is_set_aside_and_the_store_starts_empty(string content)
    {
        File.WriteAllText(FilePath, content);
        var store = new KeyValueStore(FilePath);
        store.SetInt("b", 2);
        store.Save();
        // The content is kept unchanged under the new name, even after the store has saved again.
        Assert.Equal(content, File.ReadAllText(FilePath + ".damaged"));
        Assert.Equal(2, new KeyValueStore(FilePath).GetInt("b"));
    }
}
