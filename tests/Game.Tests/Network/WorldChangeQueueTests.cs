namespace Tamberlyn.Game.Tests.Network;

public sealed class WorldChangeQueueTests : WorldTest
{
    readonly WorldChangeQueue queue = new();
    readonly List<string> done = [];

    [Fact]
    public void Guests_take_turns_and_the_old_masters_changes_come_first()
    {
        WorldEntity.IsGameReady = true;
        var isHeld = true;
        queue.Add(1, () => !isHeld);
        queue.Add(1, Do("first of a flood"));
        queue.Add(1, Do("second of a flood"));
        queue.Add(2, Do("other guest"));
        queue.Add(null, Do("master"));
        queue.Update();
        Assert.Equal(["master", "other guest"], done);
        isHeld = false;
        queue.Update();
        Assert.Equal(["first of a flood", "second of a flood"], done[2..]);
    }

    Func<bool> Do(string name) => () =>
    {
        done.Add(name);
        return true;
    };
}
