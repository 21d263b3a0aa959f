using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using System.Text;

namespace Tamberlyn.Game;

/// <summary>Another player's game, which a drive starts beside its own: a process with a data folder and a window of its own. It ends with the first game.</summary>
sealed class GuestGame
{
    /// <summary>For the guest to save its settings and end. The next run may delete its data folder.</summary>
    const int MaxExitMilliseconds = 20_000;

    static readonly string[] errorPrefixes = ["[Error]", "[Exception]", "[Assert]", "Unhandled exception"];

    /// <summary>Without the mark at the beginning, which would be read as a part of the first command.</summary>
    static readonly UTF8Encoding utf8 = new(encoderShouldEmitUTF8Identifier: false);

    readonly Process process;
    readonly ConcurrentQueue<string> replies = [];

    public GuestGame()
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            StandardInputEncoding = utf8,
            StandardOutputEncoding = utf8,
            StandardErrorEncoding = utf8,
            Environment = { ["TAMBERLYN_DATA"] = Path.Combine(App.PersistentPath, "guest") },
        };
        // The game runs as "dotnet Tamberlyn.dll" or as a program of its own.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Add(Assembly.GetEntryAssembly()!.Location);
        foreach (var argument in (string[])["--drive", CommandLine.StandardInput, "--size", $"{Screen.Width}x{Screen.Height}", .. App.IsHeadless ? (string[])["--headless"] : []])
            start.ArgumentList.Add(argument);
        process = Process.Start(start)!;
        process.OutputDataReceived += (_, output) => Receive(output.Data);
        process.ErrorDataReceived += (_, output) => Receive(output.Data);
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        App.Quitting += End;
    }

    /// <summary>Runs a drive line in that game and waits for its end.</summary>
    public IEnumerator Run(string line)
    {
        process.StandardInput.WriteLine(line);
        string? reply;
        while (!replies.TryDequeue(out reply))
        {
            if (process.HasExited)
                throw new DriveException("the guest's game has ended");
            yield return null;
        }
        if (reply.StartsWith(ConsoleDriver.ErrorPrefix))
            throw new DriveException($"the guest: {reply[ConsoleDriver.ErrorPrefix.Length..]}");
        if (reply.Length > ConsoleDriver.OkPrefix.Length)
            Log.Info($"Guest: {reply[ConsoleDriver.OkPrefix.Length..]}");
    }

    void End()
    {
        process.StandardInput.Close();
        if (!process.WaitForExit(MaxExitMilliseconds))
            process.Kill();
    }

    /// <summary>An error in the log of either game fails the drive.</summary>
    void Receive(string? line)
    {
        if (line is null)
            return;
        if (line.StartsWith(ConsoleDriver.OkPrefix) || line.StartsWith(ConsoleDriver.ErrorPrefix))
            replies.Enqueue(line);
        else if (Array.Exists(errorPrefixes, line.StartsWith))
            Log.Error($"Guest: {line}");
        else
            Console.WriteLine($"Guest: {line}");
    }
}
