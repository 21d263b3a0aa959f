namespace Tamberlyn.World.Tests;

/// <summary>A floor of stone on which tests build. The feet of a player who stands on it are at the height <see cref="Floor"/>.</summary>
public abstract class BuiltWorldTest : WorldTest
{
    protected const float Floor = Ground + 0.5f;

    protected BuiltWorldTest() => BuiltGround.Create(Ground);

    protected static void Put(int x, int y, int z, int block, int state = 0) => BuiltGround.Put(x, y, z, block, state);

    protected static void Fill(int fromX, int fromY, int fromZ, int toX, int toY, int toZ, int block) => BuiltGround.Fill(fromX, fromY, fromZ, toX, toY, toZ, block);
}
