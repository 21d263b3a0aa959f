using System.Collections.Concurrent;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game.Tests;

/// <summary>The headless game in a child process with its own data folder. A player is controlled with drive lines over standard input.</summary>
public sealed class GameProcess
{
    public const int SignalHangUp = 1, SignalTerminate = 15;
    const int SignalContinue = 18, SignalStop = 19;

    /// <summary>Longer than a step's own timeout, whose message says more.</summary>
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(ConsoleDriver.StepTimeoutSeconds + 30);

    readonly string name;
    readonly ConcurrentQueue<string> log = [];
    readonly List<string> allowedErrors = [];
    BlockingCollection<string> replies = [];
    string[] arguments = [];
    Process? process;
    int firstLineOfRun;
    int[]? origin;

    internal GameProcess(string name, string dataFolder) => (this.name, DataFolder) = (name, dataFolder);

    public string DataFolder { get; }

    /// <summary>The X display on which the game opens its window, such as ":1". Null runs it headless.</summary>
    public string? Display { get; init; }

    /// <summary>The locale of the game's system, such as "de_DE.UTF-8". The default means English.</summary>
    public string Locale { get; init; } = "C.UTF-8";

    /// <summary>Whether standard input takes drive lines. Otherwise it is the game's own, for <see cref="Type"/>.</summary>
    public bool IsDriven { get; init; } = true;

    /// <summary>The output of all runs so far, without the replies to drive lines.</summary>
    public IEnumerable<string> LogLines => log;

    /// <summary>What the current run has taken so far, on all processors.</summary>
    public TimeSpan ProcessorTime
    {
        get
        {
            process!.Refresh();
            return process.TotalProcessorTime;
        }
    }

    internal IEnumerable<string> UnexpectedErrors => log.Where(line => IsError(line) && !allowedErrors.Exists(line.Contains));

    /// <summary>Called over and over while <see cref="Drive"/> waits for a reply.</summary>
    internal Action? WhileWaiting { get; set; }

    /// <summary>Runs drive lines (see tools/drives/README.md) without a pause between them, and waits for them. Returns what the last line printed.</summary>
    public string Drive(string lines) => Run(lines)[^1];

    /// <summary>Teleports the player. From now on <c>~</c> means this cell, also if the player falls or is pushed.</summary>
    public void AnchorAt(string cell)
    {
        origin = Array.ConvertAll(cell.Split(' '), int.Parse);
        Drive($"teleport {cell}");
    }

    /// <summary>Types a line into the terminal.</summary>
    public void Type(string line) => process!.StandardInput.WriteLine(line);

    /// <summary>A drive value, such as "health" or "block ~ ~-1 ~".</summary>
    public string Read(string value) => Drive($"print {value}");

    /// <summary>Several drive values of almost the same moment.</summary>
    public string[] Read(IEnumerable<string> values) => Run(string.Join('\n', values.Select(static value => $"print {value}")));

    /// <summary>Waits until the current run has logged a line that contains the text.</summary>
    public void WaitForLog(string text, int occurrences = 1)
    {
        for (var clock = Stopwatch.StartNew(); ; Thread.Sleep(10))
        {
            var hasEnded = replies.IsAddingCompleted;
            if (log.Skip(firstLineOfRun).Count(line => line.Contains(text)) >= occurrences)
                return;
            if (hasEnded || clock.Elapsed > timeout)
                throw Failure($"did not log \"{text}\"");
        }
    }

    /// <summary>Waits until the process has begun to load a native library whose path contains one of the names. Only available on Linux.</summary>
    public void WaitForLibrary(params string[] names)
    {
        for (var clock = Stopwatch.StartNew(); !process!.HasExited && clock.Elapsed < timeout; Thread.Sleep(1))
        {
            var maps = File.ReadAllText($"/proc/{process.Id}/maps");
            if (Array.Exists(names, maps.Contains))
                return;
        }
        throw Failure($"did not load {string.Join(" or ", names)}");
    }

    /// <summary>Errors that contain this text don't fail the test.</summary>
    public void AllowError(string text) => allowedErrors.Add(text);

    /// <summary>Simulates a crash (SIGKILL): nothing is saved and no disconnect is sent.</summary>
    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
    }

    /// <summary>Sends a signal and returns the exit code. Not available on Windows.</summary>
    public int Terminate(int signal = SignalTerminate)
    {
        SendSignal(process!.Id, signal);
        return WaitForExit();
    }

    /// <summary>Stops the process as the sleep of a laptop does, until <see cref="Resume"/>. Not available on Windows.</summary>
    public void Freeze() => SendSignal(process!.Id, SignalStop);

    public void Resume() => SendSignal(process!.Id, SignalContinue);

    /// <summary>Returns the exit code.</summary>
    public int WaitForExit()
    {
        if (!process!.WaitForExit(timeout))
            throw Failure("did not exit");
        // Only the overload without a timeout waits for the last output.
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>Starts the game on the same data folder, after killing it if it still runs. Without arguments, the previous ones are used.</summary>
    public void Restart(params string[] newArguments)
    {
        Close();
        if (newArguments.Length > 0)
            arguments = newArguments;
        var program = Path.Combine(AppContext.BaseDirectory, "Tamberlyn.dll");
        var runReplies = replies = [];
        firstLineOfRun = log.Count;
        process = Process.Start(new ProcessStartInfo("dotnet", ["exec", program, .. Display is null ? (string[])["--headless"] : [], .. IsDriven ? (string[])["--drive", CommandLine.StandardInput] : [], .. arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // A fifth of a start's processor time went into profiles, which pay off only in a long game.
            Environment = { ["TAMBERLYN_DATA"] = DataFolder, ["DISPLAY"] = Display, ["LC_ALL"] = Locale, ["WAYLAND_DISPLAY"] = null, ["DOTNET_TieredPGO"] = "0" },
        })!;
        process.OutputDataReceived += (_, output) =>
        {
            if (output.Data is not { } line)
                runReplies.CompleteAdding();
            else if (line.StartsWith(ConsoleDriver.OkPrefix) || line.StartsWith(ConsoleDriver.ErrorPrefix))
                runReplies.Add(line);
            else
                log.Enqueue(line);
        };
        process.ErrorDataReceived += (_, output) => log.Enqueue(output.Data ?? "");
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    internal void Close()
    {
        Kill();
        process?.Dispose();
        process = null;
    }

    /// <summary>The log from the first unexpected error on, or its last lines.</summary>
    internal DriveException Failure(string message)
    {
        var lines = UnexpectedErrors.FirstOrDefault() is { } error ? log.SkipWhile(line => line != error).Take(30) : log.TakeLast(20);
        return new DriveException($"{name} {message}\n{string.Join('\n', lines)}");
    }

    string[] Run(string lines)
    {
        var commands = ResolveCells(lines).Split('\n');
        try
        {
            foreach (var line in commands)
                process!.StandardInput.WriteLine(line);
        }
        catch (IOException)
        {
            throw Failure($"exited before '{commands[^1]}'");
        }
        return Array.ConvertAll(commands, line => !TryTakeReply(out var reply) ? throw Failure($"did not reply to '{line}'")
            : reply.StartsWith(ConsoleDriver.OkPrefix) ? reply[ConsoleDriver.OkPrefix.Length..] : throw Failure($"failed at '{line}': {reply}"));
    }

    bool TryTakeReply([NotNullWhen(true)] out string? reply)
    {
        if (WhileWaiting is null)
            return replies.TryTake(out reply, timeout);
        var clock = Stopwatch.StartNew();
        while (!replies.TryTake(out reply, millisecondsTimeout: 1))
        {
            if (replies.IsCompleted || clock.Elapsed > timeout)
                return false;
            WhileWaiting();
        }
        return true;
    }

    string ResolveCells(string lines) => origin is null ? lines : Regex.Replace(lines, @"~(-?\d+)? ~(-?\d+)? ~(-?\d+)?", match =>
        string.Join(' ', origin.Select((coordinate, axis) => coordinate + (match.Groups[axis + 1] is { Success: true } offset ? int.Parse(offset.Value) : 0))));

    /// <summary>Also a remote call that was ignored for its arguments or its rate: between honest players, the call's declaration is wrong then.</summary>
    static bool IsError(string line) => ((string[])["[Error]", "[Exception]", "[Assert]", "Unhandled exception"]).Any(line.StartsWith)
        || line.Contains("was ignored: it was called too often") || line.Contains("was ignored: an argument is out of range");

    [DllImport("libc", EntryPoint = "kill")]
    static extern int SendSignal(int processId, int signal);
}
