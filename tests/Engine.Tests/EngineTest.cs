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
        // Another test may have changed them. The size scales all canvases, and the language can mirror them.
        Screen.Resize(1280, 720);
        Fonts.Language = "en";
    }

    protected static void RunFrames(int count = 1, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
            FrameLoop.Run(seconds);
    }
}
