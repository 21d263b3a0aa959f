/*
 * Checks the records a running world keeps beside its blocks: column heights for sunlight and
 * rain, the set of portals, the minimap's changed columns, the adventure area and the packing of
 * chunks. The constructor enters the world and moves the player to (128, 66, 128), close to the
 * cells that several tests edit. A test changes blocks by command, network update or UpdateBlock
 * and then reads the record through World or a static class.
 */
namespace Tamberlyn.Game.Tests.Core.World;

public class WorldBookkeepingTests : RealGameTest
{
    public WorldBookkeepingTests()
    {
        EnterWorld();
        Drive("teleport 128 66 128");
    }

    static WorldEntity World => WorldEntity.Instance!;

    [Fact]
    public void A_shaft_lets_in_daylight_and_rain_only_down_to_ground_that_is_not_generated_yet()
    {
        EnterWorld();
        var (x, y, z) = PlayerCell + new Vector3Int(3, -1, 0);
        // Digs until the cell below belongs to a chunk without block data, so y ends as the first
        // cell that was not dug.
        for (; ChunkProvider.SafeGet(x, y, z)!.isFilledBlockData; y--)
            new WorldGeneration.UpdateBlock(new(x, y, z), 0, BlockDataBase.AirID, isHighPrio: false, dropReplaced: false).Execute();
        // Above 2 the loop was stopped by a missing chunk and not by the bottom of the world.
        Assert.InRange(y, 2, PlayerCell.Y - 16);
        var column = LightGeneration.GetColumnIndex(x, z);
        // If digging stops at y = 31, sunMap and the rain landing must say 32 and heightMap 31.
        Assert.Equal((y + 1, y), (LightGeneration.sunMap![column], LightGeneration.heightMap![column]));
        Assert.Equal(y + 1, PrecipitationGrid.FindLandingHeight(x, z));
    }

    [Fact]
    public void A_portal_leads_to_standing_room_beside_another_one_at_least_16_blocks_away()
    {
        var portal = new Vector3Int(131, 66, 131);
        NetworkManager.SendUpdateBlockOthers(portal, 0, BlockDataBase.PortalID, dropReplaced: false);
        // This is the only portal, so 15 blocks away nothing is suitable, and at exactly 16 it is.
        Assert.False(World.Portals.GetRandomSuitablePortal(portal + Vector3Int.Left * 15, out _));
        Assert.True(World.Portals.GetRandomSuitablePortal(portal + Vector3Int.Left * 16, out var arrival));
        Assert.Equal(portal.Y, arrival.Y);
        // A squared length of 1 at the same height means a direct neighbour to the side, not the
        // portal's own cell.
        Assert.Equal(1, (arrival - portal).LengthSquared);
        // Nobody could step back into it.
        Drive("set-block 131 67 131 stone");
        Assert.False(World.Portals.GetRandomSuitablePortal(portal + Vector3Int.Left * 16, out _));
        Drive("set-block 131 66 131 air");
        Assert.Empty(World.Portals.PortalsSet);
    }

    /// <summary>A modified client could place portals all the way to another player.</summary>
    [Fact]
    public void A_chain_of_portals_is_no_faster_than_a_vehicle()
    {
        // The portals stand at x = 20, 60 and so on to 220, so the chain spans 200 blocks.
        Vector3Int[] portals = [.. Enumerable.Range(0, 6).Select(static i => new Vector3Int(20 + 40 * i, 66, 131))];
        foreach (var portal in portals)
            NetworkManager.SendUpdateBlockOthers(portal, 0, BlockDataBase.PortalID, dropReplaced: false);
        var body = new BodyPosition();
        body.Teleport(portals[0]);
        // Zero seconds still gives one report, because Follow tests the time after its first pass.
        // A single passage of 40 blocks is accepted at once.
        Follow(portals[1], seconds: 0);
        Assert.Equal(portals[1], body.Value);
        foreach (var portal in portals)
            Follow(portal, seconds: 0.1f);
        // Six reports of 0.1 seconds each claim 200 blocks, of which at most 80 may be granted.
        Assert.InRange(Vector3.Distance(portals[0], body.Value!.Value), 0, 80);
        // Who was too fast catches up.
        Follow(portals[^1], seconds: 1);
        Assert.Equal(portals[^1], body.Value);
        // Nor is anybody late whose portal somebody takes away during the passage.
        foreach (var portal in portals)
            NetworkManager.SendUpdateBlockOthers(portal, 0, BlockDataBase.AirID, dropReplaced: false);
        Follow(portals[0], seconds: 1.1f);
        Assert.Equal(portals[0], body.Value);

        void Follow(Vector3 reported, float seconds)
        {
            var end = Time.Now + seconds;
            do
            {
                RunFrames();
                body.Follow(reported);
            }
            while (Time.Now < end);
        }
    }

    [Fact]
    public void The_minimap_shows_the_highest_visible_block_of_a_changed_column()
    {
        Drive("set-block 131 69 131 stone\nset-block 131 70 131 air\nset-block 131 60 131 woodBirch");
        // Stone at 69 is the highest visible block and the air at 70 the cell above it. The birch
        // at 60 is set last but lies below, so it must not replace the entry.
        Assert.Equal((69, 70, (ushort)BlockDataBase.Instance.stone.id), World.Edits.mapOverrideBlocks[new(131, 131)]);
    }

    [Fact]
    public void The_adventure_area_includes_both_corners()
    {
        (World.minAdventureArea, World.maxAdventureArea) = (new(104, 0, 60), new(205, 255, 172));
        // The third point is one block past the maximum x of 205.
        Assert.Equal([true, true, false], ((Vector3[])[new(104, 0, 60), new(205, 255, 172), new(206, 0, 60)]).Select(WorldEntity.IsInsideAdventureAreaClient));
    }

    [Fact]
    public void A_chunk_generated_for_another_player_is_packed_while_the_host_stands_still()
    {
        var chunk = ChunkProvider.Get(16, 64, 16)!;
        WorldGeneration.CreateVirtualChunk(chunk.id);
        RunUntil(() => chunk is { isVirtual: true, IsPacked: true });
        // Nobody is near enough to see the chunk, so it has no light, yet its blocks can be read
        // while packed.
        Assert.False(chunk.isFilledLightData);
        Assert.False(BlockUtil.IsAir(BlockProvider.Get(new Vector3Int(20, 65, 20))));
    }
}
