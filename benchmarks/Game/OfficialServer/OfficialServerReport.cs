/*
 * Measures a server process under the load of many clients that live in this process. Run writes
 * the settings, starts the server and removes everything afterwards; Measure joins the clients,
 * takes samples and checks that a last block arrives. Questions go to the server's standard input
 * through Ask, and ReadReplies picks the answers out of its output. All waiting goes through
 * RunUntil, because the clients only make progress while frames run.
 */
using System.Diagnostics;
using System.Threading.Channels;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Runs the official server in a child process, fills it with load clients from this one, and reports its processor time and memory.</summary>
static class OfficialServerReport
{
    const int Port = 27910;
    const int SampleSeconds = 10;

    /// <summary>Arguments: the duration in seconds, and the number of clients. The server's own player takes one of its 100 slots.</summary>
    public static void Run(string[] arguments)
    {
        var seconds = arguments.Length > 0 ? int.Parse(arguments[0]) : 600;
        var count = arguments.Length > 1 ? int.Parse(arguments[1]) : SessionManager.MaxPlayerCount - 1;
        var folder = Directory.CreateTempSubdirectory("tamberlyn-server").FullName;
        // Must be written before the server starts. All clients come from one address, so the
        // limit for an address has to allow the full count.
        File.WriteAllText(Path.Combine(folder, ServerSettings.FileName), $"port: {Port}\nsaveWorldPeriod: 60\nmaxPlayersPerAddress: {count}");
        using var server = Process.Start(new ProcessStartInfo("dotnet", ["exec", typeof(GameStart).Assembly.Location, "--official-server", "--drive", "-"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            Environment = { ["TAMBERLYN_DATA"] = folder },
        })!;
        // The server is stopped even when a measurement throws. The folder is deleted only after
        // the process has exited, as it may hold files open until then.
        try
        {
            Measure(server, folder, seconds, count);
        }
        finally
        {
            server.Kill();
            server.WaitForExit();
            Directory.Delete(folder, recursive: true);
        }
    }

    static void Measure(Process server, string folder, int seconds, int count)
    {
        var replies = ReadReplies(server);
        App.Start(new EngineOptions { Name = "Load", Headless = true, DataFolder = folder });
        LoadClient.RegisterTemplates();
        Ask("wait-for world = ready");
        var clients = new List<LoadClient>();
        // Joins one client after another, each with its index as the number that seeds its walk.
        while (clients.Count < count)
            clients.Add(Wait(LoadClient.Join($"127.0.0.1:{Port}", clients.Count)));

        var (clock, samples) = (Stopwatch.StartNew(), new List<(double Cores, long Bytes)>());
        // Samples are always whole: a duration of 25 seconds gives three of them and ends after
        // about 30. The averages below need at least one.
        while (clock.Elapsed.TotalSeconds < seconds)
        {
            // Process caches its figures, so they have to be refreshed before each reading.
            server.Refresh();
            var (cpuTime, start) = (server.TotalProcessorTime, clock.Elapsed);
            RunUntil(() => (clock.Elapsed - start).TotalSeconds >= SampleSeconds);
            server.Refresh();
            // Processor time divided by elapsed time: 5 seconds of work within 10 seconds are 0.5
            // cores.
            samples.Add(((server.TotalProcessorTime - cpuTime) / (clock.Elapsed - start), server.WorkingSet64));
            Console.WriteLine($"{clock.Elapsed.TotalSeconds,4:F0} s: {samples[^1].Cores:F2} cores, {samples[^1].Bytes >> 20} MB");
        }

        var markerClock = Stopwatch.StartNew();
        // Wait runs frames while Ask waits for the reply, and these frames also carry the marker
        // to the server.
        var marker = clients[^1].PlaceMarker();
        Ask($"wait-for block {marker.X} {marker.Y} {marker.Z} != air");
        Console.WriteLine($"""
            {clients.Count(static client => client.IsConnected)} of {count} clients still connected; the server has {Ask("print players")} players
            processor:   {samples.Average(static sample => sample.Cores):F2} cores on average, {samples.Max(static sample => sample.Cores):F2} in the worst {SampleSeconds} s (target: under 1)
            memory:      {Math.Max(server.PeakWorkingSet64, samples.Max(static sample => sample.Bytes)) >> 20} MB at the peak (target: under 1024)
            building:    {clients.Sum(static client => client.BlocksChanged)} changes; a last one was in the server's world after {markerClock.ElapsedMilliseconds} ms
            """);

        // Sends one line and takes the next reply as its answer, so questions must not overlap. An
        // error reply is thrown as an exception.
        string Ask(string line)
        {
            server.StandardInput.WriteLine(line);
            var reply = Wait(replies.ReadAsync().AsTask());
            return reply.StartsWith(ConsoleDriver.OkPrefix) ? reply[ConsoleDriver.OkPrefix.Length..] : throw new InvalidOperationException(reply);
        }
    }

    /// <summary>Separates the replies to drive lines from the server's log, of which the problems are printed.</summary>
    static ChannelReader<string> ReadReplies(Process server)
    {
        var replies = Channel.CreateUnbounded<string>();
        server.OutputDataReceived += (_, output) =>
        {
            // Null marks the end of the output. Completing the channel makes a pending Ask fail
            // instead of waiting forever for a server that has exited.
            if (output.Data is not { } line)
                replies.Writer.Complete();
            else if (line.StartsWith(ConsoleDriver.OkPrefix) || line.StartsWith(ConsoleDriver.ErrorPrefix))
                replies.Writer.TryWrite(line);
            else if (!line.StartsWith("[Log]"))
                Console.WriteLine($"server: {line}");
        };
        // Reading starts after the handler is attached, so no line is missed.
        server.BeginOutputReadLine();
        return replies.Reader;
    }

    /// <summary>
    /// Reading the result at once would block the thread that runs the frames, and a task that
    /// depends on them would never finish. A failed task throws an AggregateException here.
    /// </summary>
    static T Wait<T>(Task<T> task)
    {
        RunUntil(() => task.IsCompleted);
        return task.Result;
    }

    static void RunUntil(Func<bool> isDone)
    {
        for (; !isDone(); Thread.Sleep(10))
            App.RunFrame();
    }
}
