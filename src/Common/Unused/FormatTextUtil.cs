namespace Tamberlyn.Common;

public static class FormatTextUtil
{
    static readonly string[] units = ["B", "KB", "MB", "GB", "TB"];

    /// <summary>Formats a byte count as an integer in the largest unit that fits, such as "3 MB".</summary>
    public static string GetFileSize(double size)
    {
        if (size <= 0)
            return "0 B";
        var unit = Math.Clamp((int)(Math.Log10(size) / Math.Log10(1024)), 0, units.Length - 1);
        return $"{size / Math.Pow(1024, unit):N0} {units[unit]}";
    }
}
