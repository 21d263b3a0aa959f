/*
 * Runs a WeatherInstance through simulated time and writes down, second by second, which weather
 * of its set is on.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public class WeatherCycleTests : GameTest
{
    /// <summary>
    /// At chance 0 the second weather is skipped: 2 seconds of delay, 4 of weather 0, its pause of
    /// 3, then weather 0 again. At 100 the second follows at once for 1 second, and its own pause
    /// of 5 comes before the next round. The delay is not repeated.
    /// </summary>
    [Theory]
    [InlineData(0, "..0000...0000...")]
    [InlineData(100, "..00001.....0000")]
    public void A_cycle_follows_its_delay_durations_chances_and_pauses(float chance, string expected)
    {
        var cycle = new WeatherInstance(
        [
            new() { delay = 2, duration = new(4, 5), pause = new(3, 4) },
            new() { duration = new(1, 2), pause = new(5, 6), chanceToStart = chance },
        ]);
        Assert.Equal(expected, Record(cycle, expected.Length));
    }

    [Fact]
    public void An_empty_set_stays_clear_and_a_weather_without_duration_stays_forever()
    {
        Assert.Equal("....", Record(new WeatherInstance([]), 4));
        Assert.Equal("0000", Record(new WeatherInstance([new() { delay = 0 }]), 4));
    }

    /// <summary>The index in each second; a dot is clear weather.</summary>
    static string Record(WeatherInstance cycle, int seconds)
    {
        cycle.Init();
        var indexes = "";
        for (var second = 0; second < seconds; second++)
        {
            cycle.TryChange();
            indexes += cycle.CurrentWeather is null ? "." : cycle.WeatherIndex;
            // 21 frames of 1/20.9 seconds are slightly more than a second, so rounding cannot
            // leave a timer just short of its end.
            RunFrames(21, 1 / 20.9);
        }
        return indexes;
    }
}
