using System.Collections.Concurrent;
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>The headless game in a child process with a temporary data folder, controlled with drive lines.</summary>
sealed class ChildGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tamberlyn-benchmark").FullName;
    readonly BlockingCollection<string> output = [];

    /// <param name="arguments">The command line, besides the options for a headless drive.</param>
    public ChildGame(params string[] arguments)
    {
        var settings = new KeyValueStore(Path.Combine(folder, "settings.json"));
        settings.SetInt("TERM_OF_USE_KEY", 1);
        settings.Save();
        Process = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(GameStart).Assembly.Location, "--headless", "--drive", CommandLine.StandardInput, .. arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            Environment = { ["TAMBERLYN_DATA"] = folder },
        })!;
        Process.OutputDataReceived += (_, line) => output.Add(line.Data ?? ConsoleDriver.ErrorPrefix);
        Process.BeginOutputReadLine();
    }

    Process Process { get; }

    /// <summary>Starts a drive line without waiting for it.</summary>
    public void Send(string line) => Process.StandardInput.WriteLine(line);

    /// <summary>Runs a drive line and returns what it printed.</summary>
    public string Drive(string line)
    {
        Send(line);
        return WaitForOutput(ConsoleDriver.OkPrefix)[ConsoleDriver.OkPrefix.Length..];
    }

    public string WaitForOutput(string text) => output.GetConsumingEnumerable()
        .First(line => line.StartsWith(ConsoleDriver.ErrorPrefix) ? throw new InvalidOperationException($"The child process failed: {line}") : line.Contains(text));

    public void Dispose()
    {
        Process.Kill();
        Process.WaitForExit();
        Process.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
