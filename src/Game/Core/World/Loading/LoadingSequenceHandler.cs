namespace Tamberlyn.Game;

/// <summary>
/// The ordered steps that load a world; a step may append more. At most one starts per frame, and a step that runs on a worker is awaited
/// before the next one starts.
/// </summary>
public sealed class LoadingSequenceHandler(List<(Func<Task> Run, bool IsAsync)> operations)
{
    int pointer;

    public List<(Func<Task> Run, bool IsAsync)> Operations { get; } = operations;

    /// <summary>At least one step has not run yet.</summary>
    public bool CanMoveNext { get; private set; } = true;

    /// <summary>A main-thread step is running.</summary>
    public bool OperationIsInProcess { get; private set; }

    /// <summary>The last step that was handed to a worker.</summary>
    public Task? CurrentAsyncOperation { get; private set; }

    /// <summary>Adds a step for the main thread.</summary>
    public void Add(Action step) => Operations.Add((() =>
    {
        step();
        return Task.CompletedTask;
    }, false));

    /// <summary>Adds a worker step that is complete when its task is.</summary>
    public void AddAsync(Func<Task> step) => Operations.Add((step, true));

    public void UpdateCanMoveNext() => CanMoveNext = pointer < Operations.Count;

    /// <summary>Runs or starts the next step. An exception is logged and the sequence continues.</summary>
    public void ExecuteNext()
    {
        var (run, isAsync) = Operations[pointer];
        if (isAsync)
            LaunchOperationAsync(run);
        else
            LaunchOperaionSync(run);
        pointer++;
        UpdateCanMoveNext();
    }

    public void LaunchOperaionSync(Func<Task> run)
    {
        OperationIsInProcess = true;
        try
        {
            run();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        OperationIsInProcess = false;
    }

    public void LaunchOperationAsync(Func<Task> run) => CurrentAsyncOperation = TaskProxy.Run(async () =>
    {
        try
        {
            await run();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    });
}
