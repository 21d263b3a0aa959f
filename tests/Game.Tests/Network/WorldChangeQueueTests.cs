/*
 * Tests how the host shares its frame time among players who send world changes, and how a guest
 * tracks writes that are not confirmed yet. The queue measures time with a manual clock that
 * advances only when a change runs, so costs are exact and do not depend on the machine. Changes
 * are delegates that add their cost to the clock, and most also note their name in a shared list,
 * whose order or length is then checked.
 */
namespace Tamberlyn.Game.Tests.Network;

public sealed class WorldChangeQueueTests : WorldTest
{
    readonly ManualClock clock = new();
    readonly WorldChangeQueue queue;
    readonly List<string> done = [];

    public WorldChangeQueueTests() => queue = new(clock);

    [Fact]
    public void Whoever_sends_costly_changes_delays_no_other_guest_and_the_old_masters_changes_come_first()
    {
        foreach (var name in (string[])["first", "second", "third"])
        {
            queue.Add(1, Do($"{name} of a flood", milliseconds: 2));
            queue.Add(2, Do($"{name} of another guest"));
        }
        queue.Add(null, Do("master"));
        // Adding only queues a change. None runs inside the call.
        Assert.Empty(done);
        WorldEntity.IsGameReady = true;
        while (done.Count < 7)
            queue.Update();
        // The change without a sender goes first. After one costly change of guest 1, all of guest
        // 2's free ones run before the flood goes on.
        Assert.Equal(["master", "first of a flood", "first of another guest", "second of another guest", "third of another guest", "second of a flood", "third of a flood"], done);
    }

    [Fact]
    public void Nobody_holds_up_others_with_one_cheap_change_after_another()
    {
        var waiting = new HashSet<long>();
        WorldEntity.IsGameReady = true;
        for (var i = 0; i < 40; i++)
        {
            // Three strangers have one change of 3 ms waiting at the start of each frame, because
            // a finished one leaves the set and is added again.
            for (long stranger = 1; stranger < 4; stranger++)
                if (waiting.Add(stranger))
                    queue.Add(stranger, Finish(stranger));
            if (i == 3)
                for (var k = 0; k < 3; k++)
                    queue.Add(4, Do("friend", milliseconds: 4));
            queue.Update();
        }
        // Only the friend's changes are noted in the list, so three means that none of them
        // starved in the 40 frames.
        Assert.Equal(3, done.Count);

        Func<bool> Finish(long stranger) => () =>
        {
            clock.Milliseconds += 3;
            return waiting.Remove(stranger);
        };
    }

    [Fact]
    public void Whoever_is_far_behind_takes_more_of_each_frame()
    {
        WorldEntity.IsGameReady = true;
        for (var i = 0; i < 500; i++)
            queue.Add(null, Do("change", milliseconds: 4));
        queue.CatchUp();
        var frames = 0;
        for (; queue.IsCatchingUp; frames++)
            queue.Update();
        Assert.Equal(500, done.Count);
        // The work adds up to 500 times 4 ms, or 2000 ms. Between 40 and 120 frames means about 17
        // to 50 ms of it per frame.
        Assert.InRange(frames, 40, 120);
    }

    [Fact]
    public void A_guest_repeats_only_what_the_last_master_has_not_judged()
    {
        var (writes, cells) = (new UnconfirmedWrites(), (Vector3Int[])[new(1, 1, 1), new(2, 2, 2), new(3, 3, 3)]);
        foreach (var cell in cells)
            writes.Add(cell);
        writes.Judge(2);
        Assert.Equal([cells[2]], writes.TakeUnjudged());
        // Taking the unjudged write also removes it. The two judged ones stay until they are
        // confirmed.
        Assert.Equal([true, true, false], cells.Select(writes.Contains));
        writes.Confirm(2);
        Assert.DoesNotContain(cells, writes.Contains);
    }

    Func<bool> Do(string name, int milliseconds = 0) => () =>
    {
        clock.Milliseconds += milliseconds;
        done.Add(name);
        return true;
    };

    sealed class ManualClock : TimeProvider
    {
        public long Milliseconds;

        /// <summary>
        /// With 1000 ticks per second, a timestamp is simply the number of milliseconds.
        /// </summary>
        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Milliseconds;
    }
}
