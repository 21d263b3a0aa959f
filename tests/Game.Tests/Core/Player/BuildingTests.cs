namespace Tamberlyn.Game.Tests;

public class BuildingTests : BuiltWorldTest
{
    static BlockDataBase Blocks => BlockDataBase.Instance;

    readonly PlayerEntity player;

    public BuildingTests()
    {
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        player = PlayerEntity.Instance = new SceneObject("Player").Add<PlayerEntity>();
        player.configData = PlayerConfigData.Load();
        player.Transform.Position = new Vector3(20, Floor, 20);
        foreach (var chunk in ChunkProvider.Chunks!)
            chunk!.isFilledBlockData = chunk.blocks is not null;
    }

    HitInfo Look(Vector3 direction) => player.RaycastBlocks(new Ray(player.Transform.Position + new Vector3(0, 1.6f, 0), Vector3.Normalize(direction)));

    static (int Block, int State) At(Vector3Int cell) => BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);

    [Fact]
    public void Blocks_go_in_front_of_the_face_that_is_aimed_at()
    {
        var hit = Look(new(0, -1, 1.5f));
        Assert.Equal((true, Face.BlockSide.Top, 2), (hit.isHitBlock, hit.face, (int)hit.side));
        player.BuildBlock(hit, Blocks.plankOak);
        Assert.Equal(Blocks.plankOak.id, At(hit.blockDestroyPos + Vector3Int.Up).Block);
        Assert.False(Look(new(0, 1, 0)).isHitBlock);
    }

    [Fact]
    public void Nobody_walls_himself_in()
    {
        var hit = Look(-Vector3.UnitY);
        player.BuildBlock(hit, Blocks.plankOak);
        Assert.Equal(0, At(hit.blockBuildPos).Block);
    }

    [Fact]
    public void Who_stands_in_the_grass_builds_beyond_it()
    {
        var grass = BlockDataBase.blockDb.First(static block => block is { shape: BlockShape.Plant, passability: BlockPassability.Passable })!;
        Fill(20, Ground + 1, 20, 20, Ground + 1, 20, (ushort)grass.id);
        Assert.Equal(new Vector3Int(20, Ground, 21), Look(new(0, -1.6f, 1)).blockDestroyPos);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    [InlineData(0, 1)]
    public void The_very_face_under_the_crosshair_is_hit(int x, int z)
    {
        var block = new Vector3Int(20 + 2 * x, Ground + 1, 20 + 2 * z);
        Fill(block.X, block.Y, block.Z, block.X, block.Y, block.Z, Stone);
        var (over, below) = (Look(new(2 * x, -0.6f, 2 * z)), Look(new(2 * x, -0.9f, 2 * z)));
        Assert.Equal((block, block + Vector3Int.Up), (over.blockDestroyPos, over.blockBuildPos));
        Assert.Equal((block, block - new Vector3Int(x, 0, z)), (below.blockDestroyPos, below.blockBuildPos));
    }

    [Fact]
    public void A_torch_looks_away_from_its_wall_and_falls_with_the_ground()
    {
        Fill(18, Ground + 1, 23, 22, Ground + 3, 23, Stone);
        var hit = Look(Vector3.UnitZ);
        player.BuildBlock(hit, Blocks.torch);
        Assert.Equal((Blocks.torch.id, 2), At(hit.blockBuildPos));

        var ground = Look(new(1, -0.7f, 0));
        player.BuildBlock(ground, Blocks.torch);
        Assert.Equal(Blocks.torch.id, At(ground.blockBuildPos).Block);
        BlockDamageSystem.Instance.GetOrCreateBlockDamage(ground.blockDestroyPos).BreakBlock();
        Assert.Equal(BlockDataBase.EmptyID, At(ground.blockBuildPos).Block);
    }

    [Fact]
    public void Doors_come_and_go_whole()
    {
        var hit = Look(new(0, -1, 1.5f));
        player.BuildBlock(hit, Blocks.door);
        var (lower, upper) = (hit.blockBuildPos, hit.blockBuildPos + Vector3Int.Up);
        Assert.Equal(((Blocks.door.id, 2), (Blocks.door.id, 6)), (At(lower), At(upper)));
        Assert.True(player.InteractBlock(hit with { blockDestroyPos = upper }));
        Assert.Equal((10, 14), (At(lower).State, At(upper).State));
        BlockDamageSystem.Instance.GetOrCreateBlockDamage(upper).BreakBlock();
        Assert.Equal((BlockDataBase.EmptyID, BlockDataBase.EmptyID), (At(lower).Block, At(upper).Block));
    }

    [Fact]
    public void Who_stands_in_the_doorway_can_open_the_door()
    {
        var eyes = new Vector3Int(20, Ground + 2, 20);
        Put(20, Ground + 1, 20, Blocks.door.id, 2);
        Put(20, Ground + 2, 20, Blocks.door.id, 6);
        var hit = Look(new(0.1f, -0.1f, 1));
        Assert.Equal((true, eyes), (hit.isHitBlock, hit.blockDestroyPos));
        Assert.False(Look(-Vector3.UnitZ).isHitBlock);
    }

    [Fact]
    public void A_block_that_is_left_alone_heals()
    {
        var cell = new Vector3Int(20, Ground, 22);
        var damage = BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell);
        Assert.False(damage.TakeDamage(damage.maxDurability * 0.6f));
        Assert.Same(damage, BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell));
        RunFrames(130);
        Assert.True(damage.IsDestroyed);
        Assert.False(BlockDamageSystem.Instance.GetOrCreateBlockDamage(cell).TakeDamage(damage.maxDurability * 0.6f));
    }
}
