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
        Assert.Empty(done);
        WorldEntity.IsGameReady = true;
        while (done.Count < 7)
            queue.Update();
        Assert.Equal(["master", "first of a flood", "first of another guest", "second of another guest", "third of another guest", "second of a flood", "third of a flood"], done);
    }

    [Fact]
    public void Nobody_holds_up_others_with_one_cheap_change_after_another()
    {
        var waiting = new HashSet<long>();
        WorldEntity.IsGameReady = true;
        for (var i = 0; i < 40; i++)
        {
            for (long stranger = 1; stranger < 4; stranger++)
                if (waiting.Add(stranger))
                    queue.Add(stranger, Finish(stranger));
            if (i == 3)
                for (var k = 0; k < 3; k++)
                    queue.Add(4, Do("friend", milliseconds: 4));
            queue.Update();
        }
        Assert.Equal(3, done.Count);

        Func<bool> Finish(long stranger) => () =>
        {
            clock.Milliseconds += 3;
            return waiting.Remove(stranger);
        };
    }

    [Fact]
    public void A_new_master_soon_knows_what_the_last_one_has_sent()
    {
        WorldEntity.IsGameReady = true;
        for (var i = 0; i < 20; i++)
            queue.Add(null, Do("change", milliseconds: 4));
        queue.CatchUp();
        queue.Update();
        Assert.Equal((15, true), (done.Count, queue.IsCatchingUp));
        queue.Update();
        Assert.Equal((20, false), (done.Count, queue.IsCatchingUp));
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

        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Milliseconds;
    }
}
