/*
 * Runs the player program as a child process and turns its standard output into something a test
 * can wait on. The output callback appends lines to a list from another thread, and WaitForLine
 * scans that list under the same lock, starting after the last line it matched. A match also skips
 * the lines before it, so waits must follow the order in which the program prints.
 */
using System.Diagnostics;

namespace Tamberlyn.Session.Tests;

/// <summary>A player or server in a child process, controlled through stdin and observed through stdout.</summary>
sealed class PlayerProcess : IDisposable
{
    readonly Process process;
    readonly List<string> output = [];
    int consumedLines;

    public PlayerProcess(params string[] arguments)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Tamberlyn.Session.Player.dll");
        process = Process.Start(new ProcessStartInfo("dotnet", ["exec", program, .. arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        process.OutputDataReceived += (_, line) =>
        {
            lock (output)
                output.Add(line.Data ?? "(ended)");
        };
        process.BeginOutputReadLine();
    }

    public void SendCommand(string command) => process.StandardInput.WriteLine(command);

    /// <summary>Waits for the next output line with this prefix and returns the rest of it.</summary>
    public string WaitForLine(string prefix, double seconds = 120)
    {
        var clock = Stopwatch.StartNew();
        while (true)
        {
            lock (output)
            {
                for (var i = consumedLines; i < output.Count; i++)
                {
                    if (!output[i].StartsWith("> " + prefix))
                        continue;
                    consumedLines = i + 1;
                    // Example: for the prefix "in as" and the line "> in as 2", the slice drops
                    // the 5 characters of the prefix and the 2 of "> ", and Trim leaves "2".
                    return output[i][(prefix.Length + 2)..].Trim();
                }
                if (clock.Elapsed.TotalSeconds > seconds)
                    throw new TimeoutException($"No line started with '{prefix}'. Output:\n{string.Join('\n', output)}");
            }
            Thread.Sleep(10);
        }
    }

    /// <summary>Simulates a crash: no disconnect is sent.</summary>
    public void Kill() => process.Kill();

    public void Dispose()
    {
        if (!process.HasExited)
            process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
