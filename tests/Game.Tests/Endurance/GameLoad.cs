using System.Globalization;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>What a running game takes.</summary>
/// <param name="FrameSeconds">The processor time of a frame, which other processes hardly change.</param>
/// <param name="Megabytes">Reachable memory.</param>
sealed record GameLoad(double FrameSeconds, double Megabytes)
{
    const int Frames = 100;

    /// <summary>Each visit of a world leaves some buffers for the next, up to a limit.</summary>
    const double MaxMegabytesLeft = 120;

    public static GameLoad Measure(GameProcess game)
    {
        var start = game.ProcessorTime;
        game.Drive(string.Join('\n', Enumerable.Repeat("wait 0.001", Frames)));
        return new((game.ProcessorTime - start).TotalSeconds / Frames, double.Parse(game.Read("memory"), CultureInfo.InvariantCulture));
    }

    /// <summary>Fails if the game now takes much more than at this measurement.</summary>
    public void AssertRestored(GameProcess game)
    {
        var now = Measure(game);
        Assert.True(now.FrameSeconds < FrameSeconds * 4 + 0.005 && now.Megabytes < Megabytes + MaxMegabytesLeft, $"The game took {this} and now takes {now}");
    }
}
