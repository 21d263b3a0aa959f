using System.Collections.Concurrent;
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>The game in a child process, controlled with drive lines.</summary>
sealed class ChildGame : IDisposable
{
    /// <summary>The build that ./play starts. The copy beside the benchmarks is only partly precompiled.</summary>
    static readonly string program = Path.Combine(Assets.Root, "../src/Game/bin/Release/net10.0/Tamberlyn.dll");

    readonly BlockingCollection<string> output = [];
    readonly string folder;
    readonly bool ownsFolder;
    string? lastError;

    /// <param name="arguments">The command line, besides the options for the drive.</param>
    /// <param name="hasWindow">Whether the game renders, which needs a display.</param>
    /// <param name="dataFolder">From <see cref="CreateDataFolder"/>, to start several times with the same saves. Null for a temporary one.</param>
    public ChildGame(string[] arguments, bool hasWindow = false, string? dataFolder = null)
    {
        ownsFolder = dataFolder is null;
        folder = dataFolder ?? CreateDataFolder();
        Process = Process.Start(new ProcessStartInfo("dotnet", ["exec", program, .. hasWindow ? (string[])[] : ["--headless"], "--drive", CommandLine.StandardInput, .. arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["TAMBERLYN_DATA"] = folder },
        })!;
        Process.OutputDataReceived += (_, line) =>
        {
            if (line.Data is not null)
                output.Add(line.Data);
        };
        Process.ErrorDataReceived += (_, line) =>
        {
            if (line.Data is null)
                output.Add($"{ConsoleDriver.ErrorPrefix}the process has ended: {lastError}");
            else
                Console.Error.WriteLine(lastError = line.Data);
        };
        Process.BeginOutputReadLine();
        Process.BeginErrorReadLine();
    }

    public Process Process { get; }

    /// <summary>A new data folder in which the terms are accepted.</summary>
    /// <param name="hasLowGraphics">Selects the lowest quality and view distance instead of the defaults for this machine.</param>
    public static string CreateDataFolder(bool hasLowGraphics = false)
    {
        var folder = Directory.CreateTempSubdirectory("tamberlyn-benchmark").FullName;
        var settings = new KeyValueStore(Path.Combine(folder, "settings.json"));
        settings.SetInt("TERM_OF_USE_KEY", 1);
        if (hasLowGraphics)
        {
            settings.SetInt("quality", 0);
            settings.SetFloat("view_distance", 4);
        }
        settings.Save();
        return folder;
    }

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
        if (ownsFolder)
            Directory.Delete(folder, recursive: true);
    }
}
