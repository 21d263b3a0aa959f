/*
 * Steps the world's loading routine by hand to check the order of steps, the handling of failures
 * and cancelling. The constructor ties the routine to a shared sequence, to which the tests add
 * steps that write their names to a list. RunFrame advances the routine once, and Rest waits for
 * the worker step that it started.
 */
using System.Collections;

namespace Tamberlyn.Game.Tests.Core.World;

public class LoadingTests : GameTest
{
    readonly List<string> done = [];
    readonly LoadingSequenceHandler sequence = new([]);
    readonly WorldEntity world;
    readonly IEnumerator loading;

    public LoadingTests()
    {
        world = new SceneObject("World").Add<WorldEntity>();
        loading = world.RunLoading(sequence);
    }

    /// <summary>One frame of the world's routine; true when it has run or started a step.</summary>
    bool RunFrame()
    {
        // A main thread step shows in the count and a worker step in the current operation. A step
        // that throws changes no count, so the failure test ignores the result.
        var before = (done.Count, sequence.CurrentAsyncOperation);
        loading.MoveNext();
        return before != (done.Count, sequence.CurrentAsyncOperation);
    }

    /// <summary>
    /// Needs a worker step that a frame has already started, as there is no operation to wait for
    /// before that.
    /// </summary>
    void Rest() => RunUntil(() => sequence.CurrentAsyncOperation!.IsCompleted);

    [Fact]
    public void Loading_steps_run_in_order_and_wait_for_worker_steps()
    {
        var worker = new TaskCompletionSource();
        sequence.Add(() => done.Add("first"));
        sequence.AddAsync(async () =>
        {
            // Holds the step open until SetResult, so the third frame below has to find nothing to
            // do.
            await worker.Task;
            done.Add("worker");
        });
        sequence.Add(() =>
        {
            done.Add("last");
            // Added while the sequence is running, this step still has to get its own frame after
            // the last one.
            sequence.Add(() => done.Add("added"));
        });
        Assert.True(RunFrame());
        Assert.Equal(["first"], done);
        Assert.True(RunFrame());
        Assert.False(RunFrame());
        worker.SetResult();
        Rest();
        Assert.True(RunFrame());
        Assert.True(RunFrame());
        Assert.False(RunFrame());
        sequence.Add(() => done.Add("late"));
        Assert.True(RunFrame());
        Assert.Equal(["first", "worker", "last", "added", "late"], done);
    }

    [Fact]
    public void A_failed_loading_step_does_not_stop_the_sequence()
    {
        sequence.Add(() => throw new InvalidDataException("main"));
        sequence.AddAsync(() => throw new InvalidDataException("worker"));
        sequence.Add(() => done.Add("after"));
        var log = Logged(() =>
        {
            RunFrame();
            RunFrame();
            Rest();
        });
        Assert.Contains(log, static line => line.Contains("main"));
        Assert.Contains(log, static line => line.Contains("worker"));
        RunFrame();
        Assert.Equal(["after"], done);
    }

    [Fact]
    public void Cancelling_returns_to_the_lobby_before_the_next_step()
    {
        Scenes.Register(SceneUtil.LobbyScene, static () => { });
        sequence.Add(() => done.Add("first"));
        sequence.Add(() => done.Add("second"));
        RunFrame();
        // Set between two frames, so the next one has to leave for the lobby instead of running
        // the second step.
        world.cancelationShelduled = true;
        RunFrame();
        RunUntil(static () => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        Assert.Equal(["first"], done);
    }
}
