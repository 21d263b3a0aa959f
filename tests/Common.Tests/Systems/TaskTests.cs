/*
 * Checks the helpers for background tasks, task sequences and coroutines, with frames run by hand
 * so that main-thread work can go on. Several tests set static switches of TaskProxy or
 * CoroutineQueue. Dispose clears them, so a new test that sets another switch has to reset it
 * there too.
 */
using System.Collections;

namespace Tamberlyn.Common.Tests.Systems;

public class TaskTests : CommonTest, IDisposable
{
    sealed class Owner : Component;

    /// <summary>
    /// The test framework calls this after each test, also after a failed one, so no switch reaches
    /// the next test.
    /// </summary>
    public void Dispose()
    {
        TaskProxy.IsSkipAllThreads = TaskProxy.IsMainThreadOnly = false;
        CoroutineQueue.QueueInWork = false;
    }

    [Fact]
    public async Task Skipped_work_gives_completed_tasks_and_default_results()
    {
        TaskProxy.IsSkipAllThreads = true;
        var ran = false;
        Assert.True(TaskProxy.Run(() => { ran = true; }).IsCompletedSuccessfully);
        Assert.Equal(0, await TaskProxy.Run(() => { ran = true; return 5; }));
        // The task of a new TaskCompletionSource never completes by itself, so WhenAll can only be
        // complete because it ignores its tasks.
        Assert.True(TaskProxy.WhenAll(new TaskCompletionSource().Task).IsCompletedSuccessfully);
        Assert.False(ran);
    }

    [Fact]
    public void Inline_work_runs_in_the_call_and_keeps_its_error()
    {
        TaskProxy.IsMainThreadOnly = true;
        var thread = 0;
        Assert.True(TaskProxy.Run(() => { thread = Environment.CurrentManagedThreadId; }).IsCompletedSuccessfully);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        // The exception ends up in the returned task and is not thrown at the caller, just as with
        // work on a worker.
        Assert.True(TaskProxy.Run(() => throw new InvalidOperationException()).IsFaulted);
    }

    [Fact]
    public void Blocked_workers_do_not_starve_other_tasks()
    {
        using var gate = new SemaphoreSlim(0);
        // All 40 tasks block their threads until the opener, which is queued last, releases the
        // gate 40 times. With a fixed number of workers below 41 the opener would never start, and
        // RunUntil would fail after its timeout.
        var waiting = Enumerable.Range(0, 40).Select(_ => TaskProxy.Run(() => { gate.Wait(); })).ToArray();
        var opener = TaskProxy.Run(() => { gate.Release(waiting.Length); });
        RunUntil(() => opener.IsCompleted && waiting.All(task => task.IsCompleted));
    }

    [Fact]
    public void A_sequence_runs_one_at_a_time_in_order_and_goes_on_after_an_error()
    {
        LogGuard.Expect("on purpose");
        UseMainContext();
        var sequence = new TaskSequence();
        var done = new List<int>();
        var running = 0;
        void Add(int number) => sequence.AddWork(() =>
        {
            // If two works overlapped, the second would count 2 and fail here before it adds its
            // number, so done would stay incomplete. The sleep below makes an overlap more likely
            // to show.
            Assert.Equal(1, Interlocked.Increment(ref running));
            done.Add(number);
            Thread.Sleep(1);
            Interlocked.Decrement(ref running);
        }, isAlsoStart: true);
        Add(1);
        sequence.AddWork(() => throw new InvalidOperationException("on purpose"), isAlsoStart: true);
        Add(2);
        Add(3);
        RunUntil(() => done.Count == 3);
        Assert.Equal([1, 2, 3], done);
        // A run that has ended must let the next one begin.
        RunFrames(3);
        Add(4);
        RunUntil(() => done.Count == 4);
    }

    [Fact]
    public void Queued_routines_run_one_after_another_once_the_flag_is_clear()
    {
        LogGuard.Expect("on purpose");
        var steps = new List<string>();
        IEnumerator Work(string name)
        {
            steps.Add($"{name} begins");
            yield return null;
            steps.Add($"{name} ends");
        }
        // The yield break is never reached, but it makes this method an iterator. The exception is
        // therefore thrown when the queue takes the first step, and not already by the call Fail()
        // in the test.
        IEnumerator Fail()
        {
            throw new InvalidOperationException("on purpose");
#pragma warning disable CS0162
            yield break;
#pragma warning restore CS0162
        }
        CoroutineQueue.QueueInWork = true;
        CoroutineQueue.Instance.Init(new SceneObject().Add<Owner>());
        CoroutineQueue.Instance.Add(Fail());
        CoroutineQueue.Instance.Add(Work("first"));
        CoroutineQueue.Instance.Add(Work("second"));
        RunFrames(5);
        Assert.Empty(steps);
        CoroutineQueue.QueueInWork = false;
        // Other tests may have left routines in the queue of the program.
        RunUntil(() => steps.Count == 4);
        Assert.Equal(["first begins", "first ends", "second begins", "second ends"], steps);
    }

    [Fact]
    public void A_delayed_action_needs_an_existing_component()
    {
        var holder = new SceneObject().Add<Owner>();
        var ran = false;
        CoroutineUtil.RunDelayedCoroutine(holder, () => ran = true, 0.05f);
        // The delay of 0.05 seconds is 3 frames, so 6 leave a margin.
        RunFrames(6);
        Assert.True(ran);
        EngineObject.DestroyNow(holder);
        // The variable still refers to the component, but a destroyed one must be treated like
        // null: a message is logged and no coroutine is returned.
        Assert.Equal(["Can't run coroutine on null holder"], Logged(() => Assert.Null(CoroutineUtil.RunDelayedCoroutine(holder, null, 0))));
    }
}
