/*
 * Checks the text of debug lines and the filter for crash reports. Logged collects the debug
 * lines, while crash reports go to a Reports object that takes the place of the static backend
 * during the test.
 */
namespace Tamberlyn.Common.Tests.Util;

public class LogTests : CommonTest
{
    sealed class Reports : ICrashReportBackend
    {
        public readonly List<string> Lines = [];
        /// <summary>
        /// Goes through Log, so that errors and lines share one list and their order can be
        /// checked.
        /// </summary>
        public void Report(Exception error) => Log($"! {error.Message}");
        public void Log(string line)
        {
            lock (Lines)
                Lines.Add(line);
        }
    }

    [Fact]
    public void A_debug_line_starts_with_the_file_and_method()
    {
        const string file = "/game/Core/World/WorldEntity.Load.cs";
        var orange = new Color(1, 0.5f, 0);
        Assert.Equal(
        [
            "WorldEntity.Load: Redraw() done",
            "WorldEntity.Load: Redraw() done (3)",
            "<color=#FF7F00>WorldEntity.Load: Redraw() done</color>",
            "<color=#FF7F00>WorldEntity.Load: Redraw()</color>",
            "<color=#FF7F00>WorldEntity.Load: Redraw() (8)</color>",
        ],
        Logged(() =>
        {
            Log.D("done", file, "Redraw");
            Log.D(false, "done", file, "Redraw");
            // The number 4 lets 3 through but not 2, and 255 lets 8 through but not 9. This fits a
            // mask with bits counted from 1: 4 has only bit 3, 255 has bits 1 to 8.
            Log.D("done", 4, 3, file, "Redraw");
            Log.D("done", 4, 2, file, "Redraw");
            Log.D("done", orange, file, "Redraw");
            Log.D(orange, file, "Redraw");
            Log.D(orange, 255, 8, file, "Redraw");
            Log.D(orange, 255, 9, file, "Redraw");
        }));
    }

    [Fact]
    public void Crash_report_lines_are_filtered_by_area_and_deduplicated()
    {
        var before = CrashReporter.Backend;
        var reports = new Reports();
        CrashReporter.Backend = reports;
        try
        {
            CrashReportLogger.Send("Unknown", "lost");
            Parallel.For(0, 100, i => CrashReportLogger.Send(i % 2 == 0 ? "UI" : "Physics", $"message {i / 10}"));
            CrashReportLogger.EnableArea("UI");
            CrashReportLogger.Send("UI", "with exception", generateException: true);
        }
        finally
        {
            CrashReporter.Backend = before;
        }
        // Each area sends 10 different texts, as i / 10 gives 0 to 9, five times each. Twelve
        // lines mean that the texts of one area arrived once each and that the last call added its
        // line and its exception.
        Assert.Equal(12, reports.Lines.Count);
        Assert.Equal(["UI: with exception", "! UI"], reports.Lines[^2..]);
    }
}
