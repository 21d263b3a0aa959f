namespace Tamberlyn.Game.Tests;

public class StreamingTests : WorldTest
{
    readonly PlayerEntity player;
    readonly PictureMesher mesher = new();

    public StreamingTests()
    {
        for (var x = 0; x < 256; x++)
            for (var z = 0; z < 256; z++)
                PerlinNoise.noiseBuffer![x * 256 + z] = (byte)(80 + 25 * Math.Sin(x / 17.0) + 15 * Math.Cos((z + x / 3) / 9.0));
        LightGeneration.InitDefaultSunMap();
        ChunkAssets.Register();
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        CoroutineQueue.Instance.Init(world);
        WorldGeneration.StartUpdateChunk(world);
        Chunk._ChunkMesherModules = [mesher];
        WorldConstants.RadiusDrawChunk = 5;
        WorldConstants.RadiusDrawChunkSqr = 25;
        player = new SceneObject("Player").Add<PlayerEntity>();
        player.Enabled = false;
        player.camera = new SceneObject("Eye").Add<Camera>();
        player.camera.Transform.SetParent(player.Transform);
        PlayerEntity.Instance = player;
    }

    [Theory, InlineData(1), InlineData(2)]
    public void After_a_long_random_flight_everything_in_sight_is_shown_as_it_is_now(int seed)
    {
        var random = new Random(seed);
        var place = new Vector3(128, 120, 128);
        for (var leg = 0; leg < 12; leg++)
        {
            var target = new Vector3(random.Next(256), random.Next(60, 270), random.Next(256));
            var speed = random.Next(1, 8) * 0.4f;
            while (Vector3.Distance(place, target) > speed)
            {
                place += Vector3.Normalize(target - place) * speed;
                player.Transform.Position = place;
                player.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(leg, (float)Math.Sin(leg), 0);
                player.FollowChunks();
                RunFrames();
                Thread.Sleep(1);
            }
            if (leg % 4 != 3)
                continue;
            Rest();
            AssertShown();
        }
    }

    void Rest()
    {
        var quiet = 0;
        RunUntil(() =>
        {
            player.FollowChunks();
            quiet = WorldGeneration.IsMesherIdle && !CoroutineQueue.QueueInWork && WorldGeneration.CurrentRadiusDrawn == 5 ? quiet + 1 : 0;
            return quiet > 120;
        });
    }

    void AssertShown()
    {
        var center = Vector3Int.Truncate(player.Transform.Position);
        foreach (var chunk in ChunkProvider.Chunks!)
        {
            var way = new Vector3Int(chunk!.position.X / 16 - center.X / 16, chunk.position.Y / 16 - center.Y / 16, chunk.position.Z / 16 - center.Z / 16);
            Assert.Equal(way.LengthSquared <= 25, chunk.isSpawned);
            Assert.True(chunk.isSpawned || chunk.entity is null, $"{chunk} is still shown");
            if (chunk.entity is null)
                continue;
            Assert.Same(chunk, chunk.entity.chunkData);
            Assert.Equal(chunk.position, chunk.entity.Transform.Position);
            Assert.True(mesher.Pictures[chunk.id] == PictureMesher.Look(chunk), $"{chunk} is shown as it was");
        }
        foreach (var chunk in LookAround(player.camera!.Transform.Position))
            Assert.True(mesher.Pictures[chunk.id] == PictureMesher.Look(chunk), $"{chunk} can be seen from {center} and is not shown");
    }

    /// <summary>Every spawned chunk that rays in all directions come through.</summary>
    static HashSet<Chunk> LookAround(Vector3 eye)
    {
        var seen = new HashSet<Chunk>();
        for (var yaw = 0; yaw < 360; yaw += 3)
            for (var pitch = -87; pitch < 90; pitch += 3)
            {
                var way = Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 180, pitch * MathF.PI / 180, 0)) * 0.25f;
                for (var point = eye; Vector3.Distance(point, eye) < 100; point += way)
                {
                    var cell = Vector3Int.CellOf(point);
                    if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { isSpawned: true } chunk)
                        continue;
                    seen.Add(chunk);
                    if (BlockProvider.Get(cell) is not (0 or 255))
                        break;
                }
            }
        return seen;
    }

    /// <summary>In place of a mesh it notes what the chunk and the cells that touch it look like.</summary>
    sealed class PictureMesher : IChunkMesherModule
    {
        public readonly int[] Pictures = new int[4096];

        public void Execute(ChunkMesherData chunkMesherData)
        {
            var chunk = chunkMesherData.chunk;
            chunk.UpdateInfoSidesToDraw(default, false);
            chunk.renderedSides = chunk.pendingRenderSides;
            Pictures[chunk.id] = Look(chunk);
            chunk.isNotHaveMeshData &= chunk.isNotHaveBlockData;
            chunk.isMeshArraysFilled = !chunk.isNotHaveMeshData;
        }

        public static int Look(Chunk chunk)
        {
            var look = new HashCode();
            for (var x = -1; x <= 16; x++)
                for (var y = -1; y <= 16; y++)
                    for (var z = -1; z <= 16; z++)
                        if (ChunkProvider.SafeGet(chunk.position.X + x, chunk.position.Y + y, chunk.position.Z + z) is { isFilledLightData: true } near)
                            look.Add(near.blocks![(x & 15) << 8 | (y & 15) << 4 | z & 15] << 8 | near.lights![(x & 15) << 8 | (y & 15) << 4 | z & 15]);
            return look.ToHashCode() | 1;
        }
    }
}
