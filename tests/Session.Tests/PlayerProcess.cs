using System.Diagnostics;

namespace Tamberlyn.Session.Tests;

/// <summary>A player or server in a child process, controlled through stdin and observed through stdout.</summary>
sealed class PlayerProcess : IDisposable
{
    readonly Process process;
    readonly List<string> said = [];
    int heard;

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
            lock (said)
                said.Add(line.Data ?? "(ended)");
        };
        process.BeginOutputReadLine();
    }

    public void Do(string command) => process.StandardInput.WriteLine(command);

    /// <summary>Waits for the next output line with this prefix and returns the rest of it.</summary>
    public string Hear(string beginning, double seconds = 20)
    {
        var clock = Stopwatch.StartNew();
        while (true)
        {
            lock (said)
            {
                for (var i = heard; i < said.Count; i++)
                {
                    if (!said[i].StartsWith("> " + beginning))
                        continue;
                    heard = i + 1;
                    return said[i][(beginning.Length + 2)..].Trim();
                }
                if (clock.Elapsed.TotalSeconds > seconds)
                    throw new TimeoutException($"No line started with '{beginning}'. Output:\n{string.Join('\n', said)}");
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
