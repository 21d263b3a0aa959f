namespace Tamberlyn.Game.Tests.Network;

public sealed class BuildPaceTests : WorldTest
{
    const int Length = 40, Height = 20, ChargeDistance = 10;

    readonly Vector3Int corner = new(100, Ground + 1, 100);
    readonly BuildPace pace = new();

    [Fact]
    public void Dynamite_that_was_refused_is_not_allowed_a_minute_later_as_already_counted()
    {
        foreach (var offset in CellBox.OfSize(new(Length, Height, Length)))
            world.blocks[BlockUtil.GetIndexByWorldPosition(corner + offset)] = Stone;
        var allowed = CountAllowedCharges();
        Assert.InRange(allowed, 1, Length / ChargeDistance * (Length / ChargeDistance));

        RunFrames(200, seconds: 1 / 3.0);
        Assert.True(pace.TryChange(new BlockChange(corner, 0, BlockDataBase.LavaID)));
        Assert.InRange(CountAllowedCharges(), 1, allowed);
    }

    [Fact]
    public void A_guest_cannot_remove_the_land()
    {
        var allowed = CellBox.OfSize(new(100, 10, 100)).Count(offset => pace.TryChange(new BlockChange(offset, 0, BlockDataBase.AirID)));
        Assert.InRange(allowed, 4096, 20_000);
    }

    int CountAllowedCharges()
    {
        var count = 0;
        for (var x = ChargeDistance / 2; x < Length; x += ChargeDistance)
            for (var y = ChargeDistance / 2; y < Height; y += ChargeDistance)
                for (var z = ChargeDistance / 2; z < Length; z += ChargeDistance)
                    if (pace.TryChange(new BlockChange(corner + new Vector3Int(x, y, z), 0, BlockDataBase.DynamiteID)))
                        count++;
        return count;
    }
}
