/*
 * Tests aiming, placing, opening and breaking blocks on flat ground. Look casts the player's aim
 * ray, Build places a block at the hit it returned, and At reads back block and state. The
 * constructor sets up the network manager, the player and the chunk flags that the tests start
 * from. The last tests call BlockRaycast directly. The expected cells follow from eyes 1.6 above
 * Floor, which is the top of the cells at Ground, and from cells centred on whole coordinates.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class BuildingTests : BuiltWorldTest
{
    static BlockDataBase Blocks => BlockDataBase.Instance;

    readonly PlayerEntity player;

    public BuildingTests()
    {
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        player = TestPlayer.Create(new(20, Floor, 20));
        foreach (var chunk in ChunkProvider.Chunks!)
            chunk!.isFilledBlockData = chunk.blocks is not null;
    }

    /// <summary>
    /// The direction need not have unit length, so it can be written as an offset from the eyes:
    /// (0, -1.6, 2) meets the ground two blocks ahead.
    /// </summary>
    HitInfo Look(Vector3 direction) => player.Local!.Actions.GetHitInfo(new Ray(player.Transform.Position + new Vector3(0, 1.6f, 0), Vector3.Normalize(direction)));

    /// <summary>
    /// The hit is passed in rather than taken here, so a test can change the world after aiming or
    /// use one hit twice.
    /// </summary>
    void Build(HitInfo hit, BlockData block)
    {
        RunFrames(8);
        player.Local!.Actions.BuildBlock(hit, block, destroyItemInHands: false);
    }

    static (int Block, int State) At(Vector3Int cell) => BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);

    [Fact]
    public void A_block_is_placed_in_front_of_the_aimed_face()
    {
        var hit = Look(new(0, -1, 1.5f));
        // The side of 2 goes with looking towards +z; ladder, torch and door get the same number
        // as their state in that direction.
        Assert.Equal((true, Face.BlockSide.Top, 2), (hit.isHitBlock, hit.blockSideBuild, (int)hit.side));
        Build(hit, Blocks.plankOak);
        Assert.Equal(Blocks.plankOak.id, At(hit.blockDestroyPos + Vector3Int.Up).Block);
        Assert.False(Look(new(0, 1, 0)).isHitBlock);
    }

    [Fact]
    public void A_block_cannot_be_placed_inside_the_player()
    {
        // Looking straight down, the cell to build in is the one that the player's feet are in.
        var hit = Look(-Vector3.UnitY);
        Build(hit, Blocks.plankOak);
        Assert.Equal(0, At(hit.blockBuildPos).Block);
    }

    [Fact]
    public void A_player_in_a_narrow_shaft_gets_out_by_a_ladder_that_starts_where_they_stand()
    {
        Fill(20, Ground - 3, 20, 20, Ground, 20, 0);
        player.Transform.Position = new Vector3(20, Floor - 4, 20);
        for (var y = -3; y <= 0; y++)
        {
            // The eyes are at Ground - 1.9 and the shaft wall is 0.5 away, so this direction meets
            // the wall at height Ground + y. The first ladder goes into the cell where the player
            // stands, which is refused for a full block.
            Build(Look(new(0, y + 1.9f, 0.5f)), Blocks.stair);
            Assert.Equal((Blocks.stair.id, 2), At(new(20, Ground + y, 20)));
        }
        var walker = new Walker(new(20, Floor - 4, 20.2f)).Go(1, 0, 4);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
    }

    /// <summary>The ladder hangs on the +z side of a shaft and goes on above the ground, as at the wall of a house.</summary>
    [Theory]
    [InlineData(20.1f, 19, 1, 0)]
    [InlineData(20.1f, 19.3f, 1, 0)]
    [InlineData(19, 20, 0, 1)]
    [InlineData(20.1f, 21, -1, 0)]
    public void Walking_onto_a_ladder_that_goes_on_below_leads_down(float startX, float startZ, int ahead, int right)
    {
        Fill(20, Ground - 5, 20, 20, Ground, 20, 0);
        // When walking ahead or sideways, the ladder goes on to three cells above the ground and
        // needs the wall built below. The walker that backs in starts on that wall's side, so
        // there the ladder ends at ground level.
        for (var y = -5; y <= (ahead >= 0 ? 3 : 0); y++)
            Put(20, Ground + y, 20, (ushort)Blocks.stair.id, 2);
        if (ahead >= 0)
            Fill(20, Ground + 1, 21, 20, Ground + 4, 21, Stone);
        var walker = new Walker(new(startX, Floor, startZ)).Go(ahead, right, 4);
        // The shaft is six cells deep, hence Floor - 6.
        Assert.Equal(Floor - 6, walker.Position.Y, 0.001f);

        walker.Go(0, 0, 0.1f).Go(1, 0, 0.8f);
        var height = walker.Position.Y;
        walker.Controller.SetCrouched(true);
        // Crouching without a direction must lower the walker by at least half a block in 0.3 s,
        // but not below the bottom.
        Assert.InRange(walker.Go(0, 0, 0.3f).Position.Y, Floor - 6, height - 0.5f);
    }

    [Fact]
    public void The_aim_ray_ignores_the_plant_that_the_player_stands_in()
    {
        var grass = BlockDataBase.blockDb.First(static block => block is { shape: BlockShape.Plant, passability: BlockPassability.Passable })!;
        Fill(20, Ground + 1, 20, 20, Ground + 1, 20, (ushort)grass.id);
        // The ray passes through the plant's cell from z 20.375 to 20.5 before it meets the ground
        // at z 21.
        Assert.Equal(new Vector3Int(20, Ground, 21), Look(new(0, -1.6f, 1)).blockDestroyPos);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    [InlineData(0, 1)]
    public void The_aim_ray_hits_the_face_under_the_crosshair(int x, int z)
    {
        var block = new Vector3Int(20 + 2 * x, Ground + 1, 20 + 2 * z);
        Fill(block.X, block.Y, block.Z, block.X, block.Y, block.Z, Stone);
        // The near face is 1.5 away. With -0.6 the ray is there at Ground + 1.65, over the block's
        // top at Ground + 1.5, and comes down on the top; with -0.9 it is at about Ground + 1.43
        // and meets the side.
        var (over, below) = (Look(new(2 * x, -0.6f, 2 * z)), Look(new(2 * x, -0.9f, 2 * z)));
        Assert.Equal((block, block + Vector3Int.Up), (over.blockDestroyPos, over.blockBuildPos));
        Assert.Equal((block, block - new Vector3Int(x, 0, z)), (below.blockDestroyPos, below.blockBuildPos));
    }

    [Fact]
    public void A_torch_faces_away_from_its_wall_and_breaks_with_its_ground()
    {
        Fill(18, Ground + 1, 23, 22, Ground + 3, 23, Stone);
        var hit = Look(Vector3.UnitZ);
        Build(hit, Blocks.torch);
        Assert.Equal((Blocks.torch.id, 2), At(hit.blockBuildPos));

        var ground = Look(new(1, -0.7f, 0));
        Build(ground, Blocks.torch);
        Assert.Equal(Blocks.torch.id, At(ground.blockBuildPos).Block);
        // Only the ground block is broken; the torch on it has to go as a consequence.
        BlockDamageSystem.Instance.GetOrCreateBlockDamage(ground.blockDestroyPos).BreakBlock();
        Assert.Equal(BlockDataBase.EmptyID, At(ground.blockBuildPos).Block);
    }

    [Fact]
    public void Both_halves_of_a_door_are_placed_opened_and_broken_together()
    {
        var hit = Look(new(0, -1, 1.5f));
        Build(hit, Blocks.door);
        var (lower, upper) = (hit.blockBuildPos, hit.blockBuildPos + Vector3Int.Up);
        // The upper half has the lower half's state plus 4, and opening adds 8 to both: 2 and 6
        // become 10 and 14.
        Assert.Equal(((Blocks.door.id, 2), (Blocks.door.id, 6)), (At(lower), At(upper)));
        player.Local!.Actions.InteractBlock(hit.WithBlock(upper));
        Assert.Equal((10, 14), (At(lower).State, At(upper).State));
        BlockDamageSystem.Instance.GetOrCreateBlockDamage(lower).BreakBlock();
        Assert.Equal((BlockDataBase.EmptyID, BlockDataBase.EmptyID), (At(lower).Block, At(upper).Block));
    }

    [Fact]
    public void A_door_can_be_aimed_at_from_inside_its_cell()
    {
        var eyes = new Vector3Int(20, Ground + 2, 20);
        Put(20, Ground + 1, 20, Blocks.door.id, 2);
        Put(20, Ground + 2, 20, Blocks.door.id, 6);
        var hit = Look(new(0.1f, -0.1f, 1));
        // The eyes are inside the upper half's cell, so the ray must test the cell it starts in. A
        // door in this state is met towards +z only, and looking the other way hits nothing.
        Assert.Equal((true, eyes), (hit.isHitBlock, hit.blockDestroyPos));
        Assert.False(Look(-Vector3.UnitZ).isHitBlock);
    }

    [Fact]
    public void Block_damage_heals_after_a_while()
    {
        var cell = new Vector3Int(20, Ground, 22);
        var damage = BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell);
        Assert.False(damage.TakeDamage(damage.maxDurability * 0.6f));
        Assert.Same(damage, BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell));
        RunFrames(130);
        Assert.True(damage.IsDestroyed);
        // Two hits of 0.6 would add up to 1.2 of the durability and break the block. The second
        // one doesn't, so the damage started anew after the first had expired.
        Assert.False(BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell).TakeDamage(damage.maxDurability * 0.6f));
    }

    [Fact]
    public void A_half_block_fills_the_aimed_half_and_two_make_a_full_block()
    {
        var half = BlockDataBase.halfBlockDb[0];
        var id = half.originalBlock!.id;
        var ground = Look(new(0, -1.6f, 2));
        Build(ground, half);
        // A half block is stored under the id of its full block, with the half marked in the
        // state; state 0 means the full block.
        Assert.Equal((id, CellState.Half), At(ground.blockBuildPos));
        // This ray passes over the near edge and meets the top of the lower half at Ground + 1, so
        // the second half completes that cell.
        Build(Look(new(0, -1.1f, 2)), half);
        Assert.Equal((id, 0), At(ground.blockBuildPos));

        Fill(22, Ground + 2, 20, 22, Ground + 2, 20, Stone);
        Build(Look(Vector3.UnitX), half);
        // The level ray meets the stone 0.1 above the middle of its cell, which selects the upper
        // half.
        Assert.Equal((id, CellState.Half | CellState.Upper), At(new(21, Ground + 2, 20)));
    }

    [Fact]
    public void A_bed_extends_away_from_the_player_and_needs_both_cells()
    {
        var hit = Look(new(2, -1.6f, 0));
        var head = hit.blockBuildPos + Vector3Int.Right;
        // Stone in the head's cell must stop the foot from being placed too. The same hit is used
        // again once a herb, which may be replaced, stands there.
        Put(head.X, head.Y, head.Z, Stone, 0);
        Build(hit, Blocks.bedRed);
        Assert.Equal(0, At(hit.blockBuildPos).Block);
        Put(head.X, head.Y, head.Z, Blocks.herbGreen.id, 0);
        Build(hit, Blocks.bedRed);
        Assert.Equal(((Blocks.bedRed.id, 3), (Blocks.bedRed.id, 5)), (At(hit.blockBuildPos), At(head)));
    }

    [Fact]
    public void Lava_placed_in_water_makes_stone_and_a_torch_is_refused()
    {
        Put(22, Ground + 1, 20, BlockDataBase.WaterID, 0);
        var hit = Look(new(2, -1.6f, 0));
        Build(hit, Blocks.torch);
        // The cell to build in is the water cell itself, and the refused torch must leave the
        // water as it was.
        Assert.Equal(BlockDataBase.WaterID, At(hit.blockBuildPos).Block);
        Build(hit, Blocks.lava);
        Assert.Equal(Blocks.stone.id, At(hit.blockBuildPos).Block);
    }

    [Fact]
    public void The_aim_passes_over_a_fence()
    {
        var fence = BlockDataBase.blockDb.First(static block => block is { collider: BlockCollider.Fence })!;
        Put(20, Ground + 1, 22, fence.id, 0);
        // The ray crosses the middle of the fence at Ground + 1.7, 0.2 above the top of its cell,
        // and meets the ground behind it.
        var ray = new Ray(new(20, Ground + 2.4f, 21), Vector3.Normalize(new(0, -0.7f, 1)));
        Assert.True(BlockRaycast.AccurateRaycast(ray.Origin, ray, out var cell, 10, isBuilding: false, out _, out _, isCatchSeaPlant: true));
        Assert.Equal(Ground, cell.Y);
    }

    [Fact]
    public void Raycasts_pass_water_and_the_empty_half_of_a_cell_and_differ_at_the_edge_of_the_world()
    {
        Put(21, Ground + 1, 20, BlockDataBase.WaterID, 0);
        Put(22, Ground + 1, 20, BlockDataBase.halfBlockDb[0].originalBlock!.id, CellState.Half);
        Put(24, Ground + 1, 20, Stone, 0);
        Assert.Equal((true, 22), Cast(-0.25f, 10));
        // A quarter above the middle, the ray clears the lower half at x 22 and reaches the stone
        // at 24. Counting the start, that is the fifth cell, so 5 steps reach it and 4 do not.
        Assert.Equal((true, 24), Cast(0.25f, 5));
        Assert.False(Cast(0.25f, 4).IsHit);

        var ray = new Ray(new(20, Ground + 1, 20), Vector3.UnitX);
        // Raycast stops at the water at x 21 and, for building, gives the cell before it; the
        // variant without liquids goes on to 22.
        Assert.Equal((true, 20), (BlockRaycast.Raycast(ray, out var cell, 5, isBuilding: true), cell.X));
        Assert.Equal((true, 22), (BlockRaycast.RaycastNoLiquid(ray, out cell, 5, isBuilding: false), cell.X));

        var outwards = new Ray(new(2, Ground + 1, 20), -Vector3.UnitX);
        Assert.False(BlockRaycast.AccurateRaycast(outwards.Origin, outwards, out _, 10, isBuilding: false, out _, out _));
        Assert.True(BlockRaycast.AccurateRaycast(outwards.Origin, outwards.Direction, out cell, out var point, 10, isBuilding: true, out _));
        // The edge counts as a hit only for building, at the outer face of cell 0, which lies at x
        // -0.5.
        Assert.Equal((0, -0.5f), (cell.X, point.X));

        static (bool IsHit, int X) Cast(float height, int steps)
        {
            var ray = new Ray(new(20, Ground + 1 + height, 20), Vector3.UnitX);
            return (BlockRaycast.AccurateRaycast(ray.Origin, ray, out var cell, steps, isBuilding: false, out _, out _, isCatchSeaPlant: true), cell.X);
        }
    }
}
