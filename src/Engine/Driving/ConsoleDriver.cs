using System.Collections;
using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>
/// Runs drive lines from standard input, so that another process can play the game. Every line gets one reply on standard output:
/// <see cref="OkPrefix"/> with what the line printed, or <see cref="ErrorPrefix"/> with the message. The game quits when the input ends.
/// </summary>
public sealed class ConsoleDriver : Component
{
    public const string OkPrefix = "[Drive] ok ";
    public const string ErrorPrefix = "[Drive] error ";
    public const float StepTimeoutSeconds = 180;

    readonly BlockingCollection<string> lines = [];

    public static void Start()
    {
        var driver = new SceneObject(nameof(ConsoleDriver)).Add<ConsoleDriver>();
        Scenes.MakePersistent(driver.SceneObject);
        new Thread(driver.ReadInput) { IsBackground = true, Name = "Drive input" }.Start();
        driver.StartRoutine(driver.RunLines());
    }

    void ReadInput()
    {
        while (Console.In.ReadLine() is { } line)
            lines.Add(line);
        lines.CompleteAdding();
    }

    IEnumerator RunLines()
    {
        while (!lines.IsCompleted)
            yield return lines.TryTake(out var line) ? RunLine(line) : null;
        App.Quit();
    }

    IEnumerator RunLine(string line)
    {
        var output = "";
        DriveRun run;
        try
        {
            run = new DriveRun(DriveFile.Parse("stdin", line), (_, text) => output = text);
        }
        catch (DriveException error)
        {
            Reply(ErrorPrefix, error.Message);
            yield break;
        }
        var routine = StartRoutine(run.Execute());
        for (var deadline = Time.RealTimeSeconds + StepTimeoutSeconds; !routine.IsDone && Time.RealTimeSeconds < deadline;)
            yield return null;
        var failure = routine.IsDone ? run.Error : run.DescribeTimeout(StepTimeoutSeconds);
        routine.Stop();
        // A command that failed or was stopped would leave its keys and buttons held.
        if (failure is not null)
            Input.FeedFocusLost();
        Reply(failure is null ? OkPrefix : ErrorPrefix, failure ?? output);
    }

    static void Reply(string prefix, string text) => Console.WriteLine(prefix + text.ReplaceLineEndings(" | "));
}
