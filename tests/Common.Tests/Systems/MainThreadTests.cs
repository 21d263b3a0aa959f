/*
 * Queues work for the main thread, runs frames through CommonTest and checks what ran, in which
 * order and when. Queued actions run inside RunFrames and not when they are queued, so plain lists
 * need no lock here.
 */
namespace Tamberlyn.Common.Tests.Systems;

public class MainThreadTests : CommonTest
{
    [Fact]
    public void Queued_actions_run_in_the_next_frame_despite_a_failed_one()
    {
        LogGuard.Expect("on purpose");
        var done = new List<int>();
        MainThread.EnqueueIfExist(() => throw new InvalidOperationException("on purpose"));
        MainThread.EnqueueIfExist(null);
        MainThread.Instance.Enqueue(() =>
        {
            done.Add(1);
            ((Action)(() => done.Add(2))).SafeInvoke();
        });
        Assert.Empty(done);
        RunFrames();
        Assert.Equal([1, 2], done);
    }

    [Fact]
    public void Actions_of_each_thread_keep_their_order()
    {
        var seen = new List<(int Thread, int Number)>();
        Parallel.For(0, 3, thread =>
        {
            for (var number = 0; number < 10; number++)
            {
                // The copy is needed because a for loop has one number for all its passes. Without
                // it the queued actions would all see 10.
                var entry = (thread, number);
                MainThread.EnqueueIfExist(() => seen.Add(entry));
            }
        });
        RunFrames();
        Assert.Equal(30, seen.Count);
        foreach (var group in seen.GroupBy(entry => entry.Thread))
            Assert.Equal(Enumerable.Range(0, 10), group.Select(entry => entry.Number));
    }

    [Fact]
    public void A_delay_is_measured_in_game_time()
    {
        var ran = false;
        // At a sixtieth of a second per frame, 0.2 seconds are 12 frames: 5 frames (0.083) are too
        // few, 15 (0.25) are enough.
        MainThread.Instance.EnqueueWithDelay(0.2f, () => ran = true);
        RunFrames(5);
        Assert.False(ran);
        RunFrames(10);
        Assert.True(ran);
    }
}
