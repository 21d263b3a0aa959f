/*
 * Checks when routines, awaited tasks and posted actions run relative to frames, and what ends
 * them. Most tests start an enumerator on the shared owner, advance time with RunFrames and
 * compare the steps it logged. xUnit constructs the class anew for each test, so owner and steps
 * start fresh.
 */
using System.Collections;

namespace Tamberlyn.Engine.Tests.Loop;

public class RoutineTests : EngineTest
{
    sealed class Owner : Component;

    readonly List<string> steps = [];
    readonly Owner owner;

    public RoutineTests() => owner = new SceneObject("owner").Add<Owner>();

    /// <summary>
    /// Logs its index before each wait and "end" after the last, so n waits make n + 1 segments. A
    /// lone null argument would become the array itself and fail at Length, which is why a single
    /// empty wait is passed as [null].
    /// </summary>
    IEnumerator Steps(params object?[]? waits)
    {
        for (var i = 0; i < waits!.Length; i++)
        {
            steps.Add($"{i}");
            yield return waits[i];
        }
        steps.Add("end");
    }

    [Fact]
    public void The_first_segment_runs_inside_the_start_call_and_the_next_one_in_the_next_frame()
    {
        var routine = owner.StartRoutine(Steps(null, null));
        Assert.Equal(["0"], steps);
        RunFrames(1);
        Assert.Equal(["0", "1"], steps);
        RunFrames(1);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void Several_routines_can_share_one_wait_object()
    {
        // The wait must hold no start time of its own. The first routine has waited 0.6 after two
        // frames, the second just 0.3, and that one passes 0.5 a frame later.
        var wait = Wait.Seconds(0.5f);
        var first = owner.StartRoutine(Steps(wait));
        RunFrames(1, 0.3);
        var second = owner.StartRoutine(Steps(wait));
        RunFrames(1, 0.3);
        Assert.True(first.IsDone);
        Assert.False(second.IsDone);
        RunFrames(1, 0.3);
        Assert.True(second.IsDone);
    }

    [Fact]
    public void A_routine_waits_for_another_and_for_an_inner_enumerator()
    {
        var inner = owner.StartRoutine(Steps(null, null, null));
        steps.Clear();
        var outer = owner.StartRoutine(Steps(inner, Steps([null])));
        RunFrames(6);
        Assert.True(outer.IsDone);
        // The inner routine and the nested enumerator log "end" too, but the outer one has to log
        // it last.
        Assert.Equal("end", steps[^1]);
    }

    IEnumerator StopsItself(Func<Routine?> self)
    {
        // The first segment runs inside StartRoutine, before its result is assigned, so self()
        // would still be null without this wait.
        yield return null;
        owner.StopRoutine(self());
        steps.Add("finishes its step");
        yield return null;
        steps.Add("never");
    }

    [Fact]
    public void A_routine_may_stop_itself_and_finish_its_step()
    {
        Routine? self = null;
        self = owner.StartRoutine(StopsItself(() => self));
        RunFrames(4);
        Assert.Equal(["finishes its step"], steps);
    }

    [Fact]
    public void Deactivating_the_object_ends_its_routines_but_disabling_the_component_does_not()
    {
        var routine = owner.StartRoutine(Steps(null, null, null));
        owner.Enabled = false;
        RunFrames();
        // Three waits need three frames and one has passed, so the routine can't have finished
        // normally.
        Assert.False(routine.IsDone);
        owner.SceneObject.SetActive(false);
        Assert.True(routine.IsDone);
        Assert.Throws<InvalidOperationException>(() => owner.StartRoutine(Steps()));
        RunFrames(3);
        Assert.DoesNotContain("end", steps);
    }

    static IEnumerator Waits(object wait)
    {
        yield return wait;
    }

    /// <summary>
    /// The wait outlasts the test, so the finally block runs when the routine is disposed early,
    /// not when it completes.
    /// </summary>
    static IEnumerator FailsAtTheEnd()
    {
        try
        {
            yield return Wait.Seconds(60);
        }
        finally
        {
            throw new InvalidOperationException("on purpose");
        }
    }

    [Fact]
    public void An_error_ends_its_routine_and_nothing_else()
    {
        // The failing condition, the failed task and the finally block share this message.
        LogGuard.Expect("on purpose");
        var faulty = owner.StartRoutine(Waits(Wait.Until(() => throw new InvalidOperationException("on purpose"))));
        var task = new TaskCompletionSource();
        var waiting = owner.StartRoutine(Waits(task.Task));
        owner.StartRoutine(FailsAtTheEnd());
        var other = owner.StartRoutine(Steps(null, null));
        task.SetException(new InvalidOperationException("on purpose"));
        RunFrames(2);
        Assert.True(faulty.IsDone);
        Assert.True(waiting.IsDone);
        Assert.True(other.IsDone);
        // Ends the routine still waiting, whose finally block throws. The destruction has to
        // complete regardless.
        EngineObject.DestroyNow(owner.SceneObject);
        Assert.False(owner.Exists());
    }

    sealed class LateUpdater : Component
    {
        public Action? Callback;
        protected override void OnLateFrame() => Callback!();
    }

    [Fact]
    public void End_of_frame_comes_after_late_updates_of_the_same_frame()
    {
        owner.SceneObject.Add<LateUpdater>().Callback = () => steps.Add("late");
        owner.StartRoutine(Steps(Wait.EndOfFrame));
        RunFrames();
        Assert.Equal(["0", "late", "end"], steps);
    }

    [Fact]
    public void One_frame_runs_only_the_continuations_queued_before_it()
    {
        var turns = 0;
        async Task Poll()
        {
            // The limit lets a queue that also runs newly added continuations fail the count
            // instead of looping forever.
            while (turns < 100)
            {
                turns++;
                await Task.Yield();
            }
        }
        var polling = Poll();
        RunFrames(3);
        // One turn runs inside the call of Poll itself, then one in each of the three frames.
        Assert.Equal(4, turns);
        turns = 100;
        RunFrames(2);
        Assert.True(polling.IsCompletedSuccessfully);
    }

    [Fact]
    public void The_main_thread_queue_also_runs_actions_posted_by_its_actions()
    {
        LogGuard.Expect("on purpose");
        // Unlike the continuations above, the nested action has to run within the same frame, and
        // the throwing action must not prevent it.
        MainThreadQueue.Post(() => MainThreadQueue.Post(() => steps.Add("second")));
        MainThreadQueue.Post(() => throw new InvalidOperationException("on purpose"));
        RunFrames();
        Assert.Equal(["second"], steps);
    }
}
