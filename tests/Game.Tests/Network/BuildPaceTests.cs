/*
 * Checks how much a guest may change in a short time and which changes it may make at all. The
 * limits are counted by offering far more changes at once than an honest player would make and
 * seeing how many BuildPace accepts. The bounds are ranges: the lower one protects honest
 * building, the upper one the world. BuildRights judges single changes and keeps no count.
 */
namespace Tamberlyn.Game.Tests.Network;

public sealed class BuildPaceTests : WorldTest
{
    /// <summary>
    /// Each accepted change uses up some of its allowance. xUnit creates a new instance of the
    /// class for each test, so no test starts with an allowance that another has spent.
    /// </summary>
    readonly BuildPace pace = new();

    [Fact]
    public void A_guest_cannot_remove_the_land()
    {
        var allowed = CellBox.OfSize(new(100, 10, 100)).Count(offset => pace.TryChange(new BlockChange(offset, 0, BlockDataBase.AirID)));
        Assert.InRange(allowed, 4096, 20_000);
    }

    /// <summary>A portal leads to any other, so thousands would catch everybody who uses one.</summary>
    [Fact]
    public void A_guest_places_no_more_portals_than_by_hand() =>
        Assert.InRange(CellBox.OfSize(new(100, 10, 100)).Count(offset => pace.TryChange(new BlockChange(offset, 0, BlockDataBase.PortalID))), 300, 600);

    /// <summary>Everybody else's fuse would wait for theirs.</summary>
    [Fact]
    public void A_guest_lights_no_hundreds_of_charges_at_once() => Assert.InRange(Enumerable.Range(0, 1000).Count(_ => pace.Fuses.TryTake(1)), 50, 100);

    /// <summary>A save keeps no other level.</summary>
    [Fact]
    public void A_guests_dynamite_is_marked_as_such_whatever_its_state_and_does_not_burn() =>
        Assert.Equal(new(default, CellState.GuestMade, BlockDataBase.DynamiteID), BuildRights.AsGuest(new(default, 0x60, (ushort)BlockDataBase.Instance.dynamiteTriggered.id)));

    [Fact]
    public void A_guest_cannot_take_the_yield_of_ores()
    {
        Vector3Int cell = new(100, Ground, 100);
        var (ground, ore) = (BlockProvider.Get(cell), (ushort)DriveArguments.FindBlock("oreCoal").id);
        // The state decides here, not the block: WithoutDrops is refused for ground and ore alike,
        // and state 1 is allowed for both.
        Assert.Equal([true, false, true, false], new BlockChange[] { new(cell, 1, ground), new(cell, CellState.WithoutDrops, ground), new(cell, 1, ore), new(cell, CellState.WithoutDrops, ore) }.Select(BuildRights.IsAllowedForGuests));
    }

    /// <summary>Also if each block is only turned around.</summary>
    [Fact]
    public void A_guest_cannot_replace_a_large_building()
    {
        CellBox building = new(new(100, Ground + 1, 100), new(119, Ground + 20, 119));
        // Written straight into the world's edits, so that the 20 × 20 × 20 = 8000 blocks don't
        // count against the pace. Little more than half of them may then be changed.
        foreach (var cell in building)
            world.Edits.blocks[BlockUtil.GetIndexByWorldPosition(cell)] = Stone;
        Assert.InRange(building.Count(cell => pace.TryChange(new BlockChange(cell, 1, Stone))), 4096, 4500);
    }
}
