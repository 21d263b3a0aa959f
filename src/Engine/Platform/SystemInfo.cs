using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Tamberlyn.Engine;

/// <summary>Hardware and operating system information. Unknown values are 0 or an empty string.</summary>
public static class SystemInfo
{
    public static int MemoryMegabytes { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static int GpuMemoryMegabytes { get; internal set; }

    /// <summary>False while the processor draws.</summary>
    public static bool HasGpu => GpuMemoryMegabytes > 0;

    public static string GpuName { get; internal set; } = "";

    public static int ProcessorCount => Environment.ProcessorCount;

    public static int ProcessorMegahertz { get; } = ReadMegahertz();

    /// <summary>The two-letter ISO code of the system language, such as "en".</summary>
    public static string Language => CultureInfo.CurrentUICulture.TwoLetterISOLanguageName is "iv" ? "en" : CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;

    static int ReadMegahertz()
    {
        if (OperatingSystem.IsWindows())
            return Registry.GetValue(@"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0", "~MHz", 0) as int? ?? 0;
        // ARM Macs don't report their clock speed; the slowest of them runs at 3200 MHz.
        if (OperatingSystem.IsMacOS())
            return RuntimeInformation.ProcessArchitecture == Architecture.Arm64 ? 3200 : 0;
        try
        {
            const string MaxFrequencyFile = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
            if (File.Exists(MaxFrequencyFile))
                return int.Parse(File.ReadAllText(MaxFrequencyFile), CultureInfo.InvariantCulture) / 1000;
            var line = File.ReadLines("/proc/cpuinfo").FirstOrDefault(line => line.StartsWith("cpu MHz", StringComparison.Ordinal));
            return line is null ? 0 : (int)double.Parse(line[(line.IndexOf(':') + 1)..], CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is IOException or FormatException or UnauthorizedAccessException)
        {
            return 0;
        }
    }
}
