/*
 * The constructor plays a flat world named Isle, marks it with one block, moves its files out of
 * the save folder and registers them as the product "isle". The tests then serve these files
 * either as a built-in save or as a pack from a local HTTP server. ExpectStart starts the template
 * and checks the marker, the position, the hour and the name of the new save. The product list is
 * shared, so Dispose takes the product out again.
 */
using System.IO.Compression;

namespace Tamberlyn.Game.Tests.UI.Lobby;

/// <summary>Starts ready-made worlds, whose files are those of a world that the test has saved.</summary>
public class WorldTemplateTests : RealGameTest
{
    /// <summary>
    /// The block right under the spawn point at height 121. Finding it red proves that the
    /// template's blocks were loaded, not freshly generated land.
    /// </summary>
    const string Marker = "100 120 100";
    const string OpenTemplate = "click object Play\nwait 0.2\nclick object Template_isle";

    readonly WorldProductData product = new() { id = "isle" };
    readonly string source = Path.Combine(App.PersistentPath, "Isle");

    public WorldTemplateTests()
    {
        EnterWorld($"{FlatWorld} name=Isle");
        Drive($"teleport 100 121 100\nset-block {Marker} brickRed");
        LeaveWorld();
        foreach (var extension in (string[])[".inf", ".dat"])
            File.Move(WorldSaveUtil.GetPath("Isle", extension), source + extension);
        // Clears what is left of the saved world, so that the first start from the template can
        // take the plain name "Isle".
        WorldSaveUtil.Delete("Isle");
        product.worldInfo = RecordFile.Read<WorldInfoSave>(source + ".inf");
        (product.worldInfo.spawnX, product.worldInfo.spawnY, product.worldInfo.spawnZ, product.worldInfo.dayTime) = (100, 121, 100, 128);
        GameDataBase.Instance.worldsItemDataList.Insert(0, product);
    }

    public override void Dispose()
    {
        GameDataBase.Instance.worldsItemDataList.Remove(product);
        base.Dispose();
    }

    [Fact]
    public void A_template_is_bought_once_and_every_start_saves_a_copy_of_its_own()
    {
        // The asset is read from text that holds nothing but the path of the moved files, without
        // an extension.
        product.worldSaveSO = DataReader.Read<WorldSaveSO>(DataNode.Parse(new StringReader(source), "test"));
        // The price is the player's entire gold, so the purchase leaves 0 and a second one could
        // not be paid.
        product.currency = new Currency(CurrencyType.Gold, CurrencyManager.GetCurrency(CurrencyType.Gold));
        Drive($"{OpenTemplate}\nclick object Yes\nexpect gold = 0");
        SceneObject.FindAll<Dropdown>().Single(static dropdown => dropdown.Name == "WorldDifficulty").Value = (int)WorldDifficulty.Hard;
        ExpectStart("Isle");
        Assert.Equal(WorldDifficulty.Hard, WorldEntity.Instance!.difficulty);
        // Changes the first copy only. The second copy must show air here, and the first must
        // still show stone when it is opened again.
        Drive("set-block 101 120 100 stone");
        LeaveWorld();

        Drive(OpenTemplate);
        ExpectStart("Isle 2");
        Drive("expect block 101 120 100 = air");
        LeaveWorld();

        SavedWorlds.Open("Isle");
        Drive($"wait-for world = ready\nwait-for block {Marker} = brickRed\nexpect block 101 120 100 = stone");
    }

    [Fact]
    public void A_pack_is_downloaded_until_a_whole_copy_is_on_the_device()
    {
        // The stalled transfer stops at half of the body, which holds the progress at 50.0% long
        // enough to be seen and cancelled.
        using var server = new LoopbackHttpServer { Body = new byte[1000], Stalls = true };
        (product.packName, product.downloadUrl) = ("Isle", server.Address + "Isle.zip");
        Drive($"{OpenTemplate}\nclick object Start\nwait-for \"Download 50.0%\"\nclick object CancelDownload\nwait-for no \"Download 50.0%\"");

        LogGuard.Expect("Error downloading data from");
        server.Stalls = false;
        // This time the download completes, but 1000 zero bytes are not an archive, so the player
        // gets a message and the pack must not count as loaded.
        Drive("click object Start\nwait-for object Ok\nwait 0.1\nclick object Ok");
        Assert.False(WorldMenu.PackLoaded("Isle"));

        server.Body = ZipSource();
        ExpectStart("Isle");
        LeaveWorld();
        Drive(OpenTemplate);
        ExpectStart("Isle 2");
        LeaveWorld();
        // One request was cancelled, one brought a useless body and one succeeded. The second
        // start used the copy on the device.
        Assert.Equal(3, server.Requests);

        // The world scene fetches the pack of a saved copy again, as it does for a guest who never had it.
        File.WriteAllBytes(Path.Combine(App.PersistentPath, "WorldTemplates", "Isle.dat"), [1, 2, 3]);
        Drive($"click object Continue\nwait-for world = ready\nwait-for block {Marker} = brickRed");
        Assert.Equal(4, server.Requests);
    }

    static void ExpectStart(string name)
    {
        // The position and hour come from the product's worldInfo: x is 100, and a dayTime of 128
        // reads as about 12 o'clock.
        Drive($"click object Start\nwait-for world = ready\nwait-for block {Marker} = brickRed\nexpect x = 100 within 1\nexpect hour = 12 within 1");
        Assert.Equal(name, WorldEntity.Instance!.name);
    }

    byte[] ZipSource()
    {
        using var memory = new MemoryStream();
        // The archive has to be closed before the bytes are taken, because the zip directory is
        // written on closing. ToArray still works on the closed stream.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create))
            foreach (var extension in (string[])[".inf", ".dat"])
                archive.CreateEntryFromFile(source + extension, "Isle" + extension);
        return memory.ToArray();
    }
}
