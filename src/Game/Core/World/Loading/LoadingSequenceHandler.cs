namespace Tamberlyn.Game;

/// <summary>
/// The steps in which a world is loaded, in their order; steps may add further ones. At most one begins in a frame, and the next waits
/// for one that runs on a worker.
/// </summary>
public sealed class LoadingSequenceHandler(List<(Func<Task> Run, bool IsAsync)> operations)
{
    int pointer;

    public List<(Func<Task> Run, bool IsAsync)> Operations { get; } = operations;

    /// <summary>A step waits to be run.</summary>
    public bool CanMoveNext { get; private set; } = true;

    /// <summary>A step runs on the main thread just now.</summary>
    public bool OperationIsInProcess { get; private set; }

    /// <summary>The last step that was handed to a worker.</summary>
    public Task? CurrentAsyncOperation { get; private set; }

    /// <summary>Adds a step for the main thread.</summary>
    public void Add(Action step) => Operations.Add((() =>
    {
        step();
        return Task.CompletedTask;
    }, false));

    /// <summary>Adds a step for a worker.</summary>
    public void AddAsync(Action step) => Operations.Add((() =>
    {
        step();
        return Task.CompletedTask;
    }, true));

    /// <summary>Adds a step for a worker that is over when the flow has ended.</summary>
    public void AddAsync(Func<Task> step) => Operations.Add((step, true));

    public void UpdateCanMoveNext() => CanMoveNext = pointer < Operations.Count;

    /// <summary>Runs or starts the next step. One that fails is logged, and the loading goes on.</summary>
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
