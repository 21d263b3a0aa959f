namespace Tamberlyn.Game;

/// <summary>Converts between (hours, minutes, seconds) and a fraction of the day.</summary>
public static class DayNightExtension
{
    public static int ToSeconds(this Vector3Int time) => time.X * 3600 + time.Y * 60 + time.Z;

    public static Vector3Int ToSmhTime(this float dayFraction)
    {
        var seconds = (int)(dayFraction * 86400);
        return new(seconds / 3600, seconds % 3600 / 60, seconds % 60);
    }
}
