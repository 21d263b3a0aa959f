/*
 * Gives each test a fresh, bare world and closes it afterwards. The world lives in static state,
 * so the whole assembly forms one xUnit collection and its test classes run one after another.
 * This constructor runs before that of a derived class, which can therefore use blocks and chunks
 * at once.
 */
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]

namespace Tamberlyn.World.Tests;

/// <summary>A small world, 256 blocks across, whose ground lies at one height until the test says otherwise. No chunk is generated yet.</summary>
public abstract class WorldTest : IDisposable
{
    protected const int Ground = 70;
    protected const int Stone = 40;
    protected const int Glass = 89;

    static readonly string dataFolder = Directory.CreateTempSubdirectory("tamberlyn-tests").FullName;

    static WorldTest() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(dataFolder, recursive: true);

    protected WorldTest()
    {
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = dataFolder });
        LogGuard.Reset();
        TestBlocks.Load();
        WorldLifetime.Begin();
        WorldData.Instance = new WorldData();
        BareWorld.Create(new GenerationSettings(), widthInChunks: 16, static (_, _) => Ground);
    }

    public virtual void Dispose()
    {
        WorldLifetime.End();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Takes a world position. Outside the world it returns null despite the signature.
    /// </summary>
    protected static Chunk ChunkAt(int x, int y, int z) => ChunkProvider.SafeGet(x, y, z)!;
}
