using Tamberlyn.Common.Tests;

namespace Tamberlyn.Game.Tests;

/// <summary>The engine with the game's content. Only <see cref="MultiplayerTest"/> runs beside the other tests.</summary>
public abstract class GameTest : CommonTest
{
    protected GameTest()
    {
        // Content is cached per process. Loading it for every test keeps a test from depending on which ones ran before it.
        GameStart.RegisterContent();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        WorldData.Initialize();
    }
}
