/*
 * Checks how LightDayNight keeps time and derives light from it. The constructor puts a new clock
 * into a new world and collects the hours it reports in a list. The tests set the time as a
 * fraction of a day, so 0.5 is noon, then move it on frame by frame with Pass or in one jump with
 * PassTime. Dispose clears the static instances that two of the tests fill.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public class ClockTests : GameTest, IDisposable
{
    readonly LightDayNight clock;
    readonly List<int> hours = [];

    public ClockTests()
    {
        WorldData.Instance = new WorldData();
        clock = new SceneObject("Clock").Add<LightDayNight>();
        clock.HourPass += hours.Add;
    }

    public void Dispose()
    {
        WorldEntity.Instance = null;
        WeatherSystem.Instance = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>A day lasts 1200 seconds.</summary>
    static void Pass(double seconds)
    {
        // Frames last at most a quarter of a second and the last takes what is left; zero or less
        // runs no frame.
        for (; seconds > 0; seconds -= 0.25)
            RunFrames(1, Math.Min(seconds, 0.25));
    }

    [Fact]
    public void HourPass_is_raised_at_half_past_and_days_count_at_midnight()
    {
        clock.daysPassed = 3;
        clock.realtimeCurrent = 23.4f / 24;
        // 150 seconds are three hours, from 23.4 to 2.4. The numbers raised equal the hours 24, 1
        // and 2 plus the day count, which is 3 before midnight and 4 after.
        Pass(150);
        Assert.Equal([27, 5, 6], hours);
        Assert.Equal(4, clock.daysPassed);
        Assert.Equal(2.4f, clock.realtimeCurrent * 24, 0.05f);
        clock.daysPassed = 255;
        clock.realtimeCurrent = 0.9999f;
        Pass(1);
        Assert.Equal(255, clock.daysPassed);
    }

    [Theory]
    [InlineData(1e20f)]
    [InlineData(-1)]
    [InlineData(-1e20f)]
    public void The_clock_bears_any_speed(float speed)
    {
        clock.realtimeCurrent = 0.0001f;
        clock.SetTimeSpeed(speed);
        for (var i = 0; i < 10; i++)
        {
            Pass(1);
            Assert.InRange(clock.realtimeCurrent, 0, 1);
        }
    }

    [Fact]
    public void Skipped_hours_raise_their_events()
    {
        clock.realtimeCurrent = 0.9f;
        // The sign does not matter: 21.6 + 30 hours is 51.6, or two days and 3.6 hours, which is
        // 0.15 of a day.
        clock.PassTime(-30);
        Assert.Equal(Enumerable.Range(23, 30), hours);
        Assert.Equal((2, 0.15f), (clock.daysPassed, MathF.Round(clock.realtimeCurrent, 3)));
        clock.daysPassed = 250;
        // 240 hours would bring the count to 260, but it stops at 255.
        clock.PassTime(240);
        Assert.Equal(255, clock.daysPassed);
    }

    [Theory]
    [InlineData(12, LightDayNight.TimesOfDay.Day, 1, 0)]
    [InlineData(20, LightDayNight.TimesOfDay.Sunset, 0.5f, 0.5f)]
    [InlineData(23, LightDayNight.TimesOfDay.Night, 0, 1)]
    [InlineData(2, LightDayNight.TimesOfDay.Night, 0, 1)]
    [InlineData(7, LightDayNight.TimesOfDay.Sunrise, 0.5f, 0.5f)]
    public void The_time_of_day_determines_sunlight_and_stars(float hour, LightDayNight.TimesOfDay time, float sun, float stars)
    {
        clock.minSunLight = 0;
        clock.SetTime(hour / 24);
        RunFrames();
        Assert.Equal(time, clock.timesOfDay);
        Assert.Equal(sun, LightDayNight.sunLightValue, 0.001f);
        Assert.Equal(stars, clock.starsAlpha, 0.001f);
    }

    [Fact]
    public void Dark_weather_fades_in_slowly()
    {
        WeatherSystem.Instance = new SceneObject("Weather").Add<WeatherSystem>();
        WeatherSystem.IsWeatherBreak = false;
        WeatherSystem.Instance.data = new WeatherData { reducedLight = 0.4f };
        // The light drops by 0.2 in 4 seconds, so the full 0.4 takes 8 and the later reading finds
        // it at rest.
        Pass(4);
        Assert.Equal(0.8f, LightDayNight.sunLightValue, 0.001f);
        Pass(10);
        Assert.Equal(0.6f, LightDayNight.sunLightValue, 0.001f);
    }

    [Fact]
    public void A_biome_can_have_permanent_night()
    {
        WorldEntity.Instance = new SceneObject("World").Add<WorldEntity>();
        // With both flags set, night wins over day.
        WorldEntity.Instance.biome = new BiomeData { alwaysDay = true, alwaysNight = true };
        clock.SetToDay();
        Pass(100);
        Assert.Equal(0.85f, clock.realtimeCurrent);
        Assert.Empty(hours);
    }
}
