/*
 * Checks texture packs from selection to display: applying and reverting them, checking their
 * sizes, and downloading them. Packs change the shared static block data, so tests recognize the
 * one in use by the texture that Stone has at the moment. Downloads run against FileServer, an
 * in-memory handler that counts requests; Load waits for them while frames run, and
 * ProceedDatabase then applies the result.
 */
using System.IO.Compression;
using System.Net;

namespace Tamberlyn.Game.Tests.Core.Block;

public class TexturePackTests : GameTest, IDisposable
{
    public TexturePackTests()
    {
        BlockAssets.Register();
        InventoryAssets.Register();
        DatabaseAssets.Register();
        GameDataBase.Initialize();
    }

    static BlockData Stone => BlockDataBase.Instance.stone;

    static string PackFolder => Path.Combine(App.PersistentPath, "TexturePacks");

    /// <summary>
    /// Block data outlives the test, so a pack left on would change the results of others.
    /// </summary>
    public void Dispose()
    {
        BlockTextureManager.SetTexturePack("Default");
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void A_texture_pack_changes_faces_particles_and_distant_land_and_can_be_reverted()
    {
        var usual = Stone.singleSide!;
        BlockTextureManager.SetTexturePack("Pastel");
        // The texture is another object with the same name. After the return to the default it
        // must be the very object from before, not a copy.
        Assert.NotSame(usual, Stone.singleSide);
        Assert.Equal(usual.Name, Stone.singleSide!.Name);
        Assert.Same(Stone.singleSide, Stone.particle);
        Assert.NotEqual(Stone.mapColor, Stone.distantColor);
        BlockTextureManager.SetTexturePack("Default");
        Assert.Same(usual, Stone.singleSide);
        Assert.Same(usual, Stone.particle);
        Assert.Equal(Stone.mapColor, Stone.distantColor);
    }

    [Fact]
    public void A_texture_pack_also_changes_blocks_in_hands_and_on_the_ground()
    {
        BlockEntity.RegisterTemplate();
        // The block in the hand exists before the pack changes, so its material must be updated in
        // place.
        var held = BlockEntity.Instance(new SceneObject("Hand").Transform, Stone, forceFirst: false).SceneObject.Get<MeshRenderer>()!;
        BlockTextureManager.SetTexturePack("Pastel");
        Assert.Same(Stone.singleSide, held.SharedMaterials[0]!.MainTexture);
    }

    [Fact]
    public void A_texture_pack_includes_animated_textures()
    {
        MaterialAnimatorDatabase.Initialize();
        var water = MaterialAnimatorDatabase.materialAnimatorDb.Single(data => data.blockData == BlockDataBase.Instance.water);
        BlockTextureManager.SetTexturePack("Default");
        // This keeps the old list. Applying a pack must put another list in its place rather than
        // change this one, or the comparisons below would compare the list with itself.
        var usual = water.textures;
        BlockTextureManager.SetTexturePack("Pastel");
        Assert.Equal(usual.Select(frame => frame.Name), water.textures.Select(frame => frame.Name));
        Assert.Empty(usual.Intersect(water.textures));
        BlockTextureManager.SetTexturePack("Default");
        Assert.Equal(usual, water.textures);
    }

    [Fact]
    public void Shipped_texture_packs_have_a_square_texture_of_one_size_for_every_face()
    {
        // CheckForWidthHeight reports by logging, so an empty log means that the pack passed.
        foreach (var product in GameDataBase.Instance.textureProductDataList)
            Assert.Empty(Logged(() => BlockTextureDataBase.Load(product.dataBaseName)!.CheckForWidthHeight()));
        var (usual, pastel) = (BlockTextureDataBase.Load("Default")!, BlockTextureDataBase.Load("Pastel")!);
        // The packs are matched block by block through their index. A block counts as shared if at
        // least one of its textures is the same object in both packs; null entries are passed
        // over.
        var shared = usual.blocks.Zip(pastel.blocks).Where(pair => pair.First?.AllTextures.Any(texture => texture is not null && pair.Second!.AllTextures.Contains(texture)) == true)
            .Select(pair => pair.First!.AllTextures.First(texture => texture is not null)!.Name).ToArray();
        // A new block has its usual texture in every pack until the pack has one of its own.
        Assert.True(shared.Length < 20, $"The pack has no texture for {string.Join(", ", shared)}");
    }

    [Fact]
    public void The_selected_pack_is_applied_later_and_returns_after_a_world_with_its_own_pack()
    {
        Assert.True(BlockTextureManager.IsUsed("default_texture_pack"));
        // Use records the choice, but the blocks keep their textures until a later call applies
        // it.
        BlockTextureManager.Use("pastel_texture_pack");
        Assert.Equal("Default", Worn());
        BlockTextureManager.SetTexturePack("");
        Assert.Equal("Pastel", Worn());
        BlockTextureManager.SetTexturePack("Default");
        BlockTextureManager.ReapplyActiveTexturePack();
        Assert.Equal("Pastel", Worn());

        // A product that is no longer offered.
        BlockTextureManager.Use("gone");
        Assert.Same(GameDataBase.Instance.textureProductDataList[0], BlockTextureManager.GetCurrentTexturePack());
    }

    [Theory]
    [InlineData("Gone")]
    [InlineData("../Textures/Pastel")]
    public void An_unknown_pack_name_applies_the_default_pack(string name)
    {
        BlockTextureManager.SetTexturePack("Pastel");
        var applied = 0;
        // A call before the manager is ready adds 100, so a total of 1 proves one call at the
        // right time.
        void Count() => applied += BlockTextureManager.Initialized ? 1 : 100;
        BlockTextureManager.TexturesApplied += Count;
        // Pastel was applied before, so the pack must really change to the default and not just
        // stay as it is.
        var log = Logged(() => BlockTextureManager.SetTexturePack(name));
        BlockTextureManager.TexturesApplied -= Count;
        Assert.Contains(log, line => line.StartsWith($"error on applying texturepack {name}", StringComparison.Ordinal));
        Assert.Equal("Default", Worn());
        Assert.Equal(1, applied);
    }

    [Fact]
    public void Textures_of_different_sizes_are_reported()
    {
        BlockTexture Of(int width, int height) => new() { singleSide = new Texture2D(width, height) };
        // The first block sets the size for the others. 16 by 32 is not square, which is reported
        // instead of the difference in size; 32 by 32 is square but differs; the null entry is
        // skipped.
        var pack = new BlockTextureDataBase { blocks = [Of(16, 16), null, Of(16, 32), Of(32, 32)] };
        Assert.Equal(["Block at index 2 has wrong size", "Block at index 3 has wrong dimension, should be the same as others 16x16"], Logged(pack.CheckForWidthHeight));
    }

    [Fact]
    public void A_downloaded_pack_is_cached_and_applied()
    {
        var server = new FileServer(("/Files/Textures/Mine.zip", Zip("stone.png", 16)), ("/Files/Textures/Mine.manifest", ManifestFor(Stone.id, "Mine/stone.png")));
        var usual = BlockDataBase.Instance.dirt.singleSide;
        // The second pass uses a new loader, so it can find the pack only in the stored files. Two
        // requests in total, one per file, show that it did not download again.
        for (var i = 0; i < 2; i++)
        {
            var loader = Load("Mine", server);
            BlockTextureManager.ProceedDatabase(loader);
            Assert.Equal(16, Stone.singleSide!.Width);
            // Dirt is not in the manifest and so keeps its texture.
            Assert.Same(usual, BlockDataBase.Instance.dirt.singleSide);
        }
        Assert.Equal(2, server.Requests);
    }

    [Theory]
    [InlineData("../Mine")]
    [InlineData("Mine/x")]
    [InlineData("")]
    public void Pack_names_that_are_paths_are_refused(string name)
    {
        LogGuard.Expect("is not a valid texture pack name");
        var server = new FileServer();
        Assert.Null(Load(name, server).Manifest);
        // The name is refused before anything is requested.
        Assert.Equal(0, server.Requests);
    }

    [Fact]
    public void Oversized_and_damaged_packs_are_refused()
    {
        LogGuard.Expect("The texture pack Mine can't be used");
        LogGuard.Expect("download is larger than");
        LogGuard.Expect("Mine download failed");
        var manifest = ManifestFor(Stone.id, "Mine/stone.png");
        var wide = Zip("stone.png", 65);
        // The content is one byte over the limit but compresses to a small file, so the size must
        // be checked when unpacking as well as when downloading.
        var swollen = ZipOf("stone.png", new byte[CloudTexturePackLoader.maxCloudtexturesSize + 1]);
        var sound = Zip("stone.png", 16);
        // This is well-formed data, but of another type than the manifest.
        var otherRecord = BinarySerializer.Serialize(new BlockTextureEntry());
        (byte[] Zip, byte[] List)[] packs =
        [
            (wide, manifest), (swollen, manifest), ([1, 2, 3], manifest), (new byte[CloudTexturePackLoader.maxCloudtexturesSize + 1], manifest),
            (sound, [1, 2, 3]), (sound, otherRecord),
        ];
        foreach (var (zip, list) in packs)
        {
            Assert.Null(Load("Mine", new FileServer(("/Files/Textures/Mine.zip", zip), ("/Files/Textures/Mine.manifest", list))).Manifest);
            // A refused pack must leave no file behind, or the next load could take it from there.
            // The folder itself may be missing.
            Assert.False(Directory.Exists(PackFolder) && Directory.EnumerateFiles(PackFolder).Any());
        }
    }

    /// <summary>
    /// This compares objects, not pixels, and so relies on BlockTextureDataBase.Load returning the
    /// same textures each time.
    /// </summary>
    static string Worn() => Stone.singleSide == BlockTextureDataBase.Load("Pastel")!.blocks[Stone.id]!.singleSide ? "Pastel"
        : Stone.singleSide == BlockTextureDataBase.Load("Default")!.blocks[Stone.id]!.singleSide ? "Default" : "neither";

    static CloudTexturePackLoader Load(string name, HttpMessageHandler server)
    {
        var loader = new CloudTexturePackLoader(new Downloader("https://content.example/Files", server));
        var loading = loader.SetBlockDataBase(name);
        // Frames must go on while the download runs. GetResult then throws the error of a failed
        // load, which would otherwise go unnoticed.
        RunUntil(() => loading.IsCompleted);
        loading.GetAwaiter().GetResult();
        return loader;
    }

    static byte[] ManifestFor(int id, string path)
    {
        // The array ends at the given id, and the entries before it stay null, so the pack names a
        // texture for one block only.
        var manifest = new BlockTextureManifest { blocks = new BlockTextureEntry[id + 1] };
        manifest.blocks[id] = new BlockTextureEntry { singleSide = path };
        return BinarySerializer.Serialize(manifest);
    }

    static byte[] Zip(string name, int size) => ZipOf(name, new Texture2D(size, size).ToPng());

    static byte[] ZipOf(string name, byte[] content)
    {
        using var memory = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create))
        using (var entry = archive.CreateEntry(name).Open())
            entry.Write(content);
        return memory.ToArray();
    }

    /// <summary>An HTTP server that has only these files.</summary>
    sealed class FileServer(params (string Path, byte[] Content)[] files) : HttpMessageHandler
    {
        int requests;

        public int Requests => requests;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            // A pack's files are requested at the same time.
            Interlocked.Increment(ref requests);
            // If no file matches, the default tuple has null as its content, which leads to the
            // 404 answer below.
            var found = files.FirstOrDefault(file => file.Path == request.RequestUri!.AbsolutePath);
            return Task.FromResult(found.Content is { } content ? new HttpResponseMessage { Content = new ByteArrayContent(content) } : new HttpResponseMessage(HttpStatusCode.NotFound));
        }
    }
}
