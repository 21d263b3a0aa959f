using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>Yielded by a step to print a text.</summary>
sealed record DriveOutput(string Text);

/// <summary>One execution of a drive's steps. It stops at the first step that fails.</summary>
public sealed class DriveRun(DriveFile file, Action<DriveLine, string> print)
{
    DriveLine? current;

    /// <summary>The message of the failed step, with its file and line.</summary>
    public string? Error { get; private set; }

    /// <summary>File and line of the current step.</summary>
    public string Location => current?.Location ?? "before the first step";

    public string DescribeTimeout(double seconds) =>
        $"{Location}: '{current}' is not done after {seconds} seconds{(current?.Status is { } status ? $": {status}" : "")}";

    /// <summary>The coroutine that runs the steps.</summary>
    public IEnumerator Execute()
    {
        // Nested coroutines are unwound here and not by the engine, so that their exceptions fail the step.
        var stack = new Stack<IEnumerator>();
        foreach (var (line, run) in file.Steps)
        {
            current = line;
            stack.Push(Start(run));
            while (Error is null && stack.TryPeek(out var step))
            {
                if (!Advance(step))
                    stack.Pop();
                else if (step.Current is IEnumerator nested)
                    stack.Push(nested);
                else if (step.Current is DriveOutput output)
                    print(line, output.Text);
                else
                    yield return step.Current;
            }
            if (Error is not null || App.IsQuitting)
                yield break;
        }
    }

    static IEnumerator Start(Func<IEnumerator> run)
    {
        yield return run();
    }

    bool Advance(IEnumerator step)
    {
        try
        {
            return step.MoveNext();
        }
        catch (Exception error)
        {
            Error = $"{Location}: {(error is DriveException ? error.Message : error.ToString())}";
            return false;
        }
    }
}
