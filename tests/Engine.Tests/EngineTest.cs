using Tamberlyn.Engine;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tamberlyn.Engine.Tests;

/// <summary>A fresh engine for each test, with frames of a sixtieth of a second.</summary>
public abstract class EngineTest
{
    protected EngineTest()
    {
        FrameLoop.Reset();
        LogGuard.Reset();
        // Another test may have changed it, and the size scales all canvases.
        Screen.Resize(1280, 720);
    }

    protected static void RunFrames(int count = 1, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
            FrameLoop.Run(seconds);
    }
}
