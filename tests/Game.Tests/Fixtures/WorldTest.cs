namespace Tamberlyn.Game.Tests;

/// <summary>A small world, 256 blocks across, whose ground lies at one height until the test says otherwise. No chunk is generated yet.</summary>
public abstract class WorldTest : GameTest, IDisposable
{
    protected const int Ground = 70;
    protected const int Stone = 40;
    protected const int Glass = 89;

    protected readonly WorldEntity world;

    protected WorldTest()
    {
        NetworkCheckServer.SetServerCreator(true);
        world = StandaloneWorld.CreateBare(widthInChunks: 16, static (_, _) => Ground);
    }

    public virtual void Dispose()
    {
        WorldLifetime.End();
        PlayerEntity.Instance = null;
        NetworkManager.Instance = null;
        GC.SuppressFinalize(this);
    }

    protected static Chunk ChunkAt(int x, int y, int z) => ChunkProvider.SafeGet(x, y, z)!;
}
