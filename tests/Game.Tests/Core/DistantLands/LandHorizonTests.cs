/*
 * Checks which boxes `LandHorizon` reports as hidden, on an artificial plain 60 high with a ridge
 * 90 high, without any world. `Update` must run first for an eye position, as `IsHidden` answers
 * for the latest update. Reported block changes take effect with the next `Update`.
 */
namespace Tamberlyn.Game.Tests.Core.DistantLands;

public sealed class LandHorizonTests
{
    const int Size = 512, Ground = 60;

    /// <summary>A ridge from x = 200 to 240 crosses the plain.</summary>
    static LandHorizon CreateRidge(bool isShown = true) => new(Size, static (x, _) => (byte)(x is >= 200 and < 240 ? Ground + 30 : Ground), (_, _) => isShown);

    /// <summary>
    /// The eye is at x = 100 and 62 high, so the line over the ridge's edge at x = 200 rises by 28
    /// per 100 and is 118 high at x = 300. Land 70 high stays below it, a mountain 140 high does
    /// not.
    /// </summary>
    [Theory]
    [InlineData(300, 10, true)] // low land behind the ridge
    [InlineData(300, 80, false)] // a mountain that rises above it
    [InlineData(150, 10, false)] // before it
    [InlineData(220, 35, false)] // the ridge itself
    public void Only_land_behind_hills_is_hidden(int x, int height, bool isHidden)
    {
        var horizon = CreateRidge();
        Assert.True(horizon.Update(new(100, Ground + 2, 256), chunkRange: 0));
        Assert.Equal(isHidden, horizon.IsHidden(Bounds.FromCorners(new(x, 0, 240), new(x + 32, Ground + height, 272))));
    }

    [Fact]
    public void Land_behind_a_tunnel_or_a_missing_chunk_is_not_hidden()
    {
        var land = Bounds.FromCorners(new(300, 0, 240), new(332, Ground + 10, 272));
        var eye = new Vector3(100, Ground + 2, 256);
        var horizon = CreateRidge();
        horizon.Update(eye, chunkRange: 0);
        // An unchanged eye and land need no new horizon, which the result reports.
        Assert.False(horizon.Update(eye, chunkRange: 0));
        for (var x = 200; x < 240; x++)
            horizon.OnBlockChanged(new(x, Ground + 1, 256));
        // The eye has not moved; the changed blocks alone cause the new calculation.
        Assert.True(horizon.Update(eye, chunkRange: 0));
        Assert.False(horizon.IsHidden(land));

        // The ridge begins 100 away, well within the range of 250, but its chunks are not shown
        // and so cannot hide anything.
        var loading = CreateRidge(isShown: false);
        loading.Update(eye, chunkRange: 250);
        Assert.False(loading.IsHidden(land));
    }

    [Fact]
    public void Caves_are_hidden_until_a_deep_hole_opens_them_or_the_player_is_below_the_ground()
    {
        var cave = Bounds.FromCorners(new(136, 16, 256), new(152, 32, 272));
        var horizon = CreateRidge();
        horizon.Update(new(100, Ground + 2, 256), chunkRange: 0);
        Assert.True(horizon.IsHidden(cave));
        horizon.Update(new(100, Ground - 30, 256), chunkRange: 0);
        Assert.False(horizon.IsHidden(cave));

        // The hole goes from y = 60 down to 21 and so reaches the height of the cave, which spans
        // 16 to 32.
        for (var y = Ground; y > 20; y--)
            horizon.OnBlockChanged(new(110, y, 260));
        horizon.Update(new(109, Ground + 2, 260), chunkRange: 0);
        Assert.False(horizon.IsHidden(cave));
    }
}
