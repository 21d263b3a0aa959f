/*
 * Tests how chunks are generated, lit, meshed, packed and shown around a moving player, in a bare
 * hilly world 256 blocks wide. BeginWorld sets up the world, the workers and a mesher that stores
 * hashes instead of building meshes. The tests move the player or change blocks, run frames and
 * call Rest until all work has been quiet for a while. AssertShown then compares the stored hashes
 * with fresh ones, and AssertLight checks light levels against the neighbouring cells. Workers run
 * beside the test thread, so results are compared once they are idle.
 */
using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Tamberlyn.Game.Tests.Core.World;

public class StreamingTests : WorldTest
{
    /// <summary>
    /// Shared by all worlds of a test: BeginWorld doesn't clear it, so a hash stays until a chunk
    /// with the same id is meshed again.
    /// </summary>
    readonly RecordingMesher mesher = new();
    PlayerEntity player = null!;

    public StreamingTests() => BeginWorld();

    void BeginWorld()
    {
        // The world is created while no network manager is set; the new one follows afterwards.
        NetworkManager.Instance = null;
        // The land stays between 40 and 120 (80 ± 25 ± 15), so a cell at 150 is in the open air.
        var hills = StandaloneWorld.CreateBare(widthInChunks: 16, static (x, z) => (int)(80 + 25 * Math.Sin(x / 17.0) + 15 * Math.Cos((z + x / 3) / 9.0)));
        NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        CoroutineQueue.Instance.Init(hills);
        WorldGeneration.StartUpdateChunk(hills);
        Chunk._ChunkMesherModules = [mesher];
        // The radius and its square have to change together. Rest waits for a drawn radius of 5,
        // and AssertShown expects chunks up to a squared distance of 25.
        WorldConstants.RadiusDrawChunk = 5;
        WorldConstants.RadiusDrawChunkSqr = 25;
        player = TestPlayer.Create();
        player.Local!.camera = new SceneObject("Eye").Add<Camera>();
        // As a child of the player the camera follows each move, and AssertShown casts its rays
        // from there.
        player.Local!.camera.Transform.SetParent(player.Transform);
    }

    [Theory, InlineData(1), InlineData(2)]
    public void After_a_long_random_flight_all_visible_chunks_have_current_meshes(int seed)
    {
        // The seed repeats the route and the edits, but not the timing of the workers.
        var random = new Random(seed);
        var position = new Vector3(128, 120, 128);
        for (var leg = 0; leg < 9; leg++)
        {
            var target = new Vector3(random.Next(256), random.Next(60, 270), random.Next(256));
            var speed = random.Next(1, 8) * 0.4f;
            // Each step covers 0.4 to 2.8 blocks. Stopping within one step of the target avoids
            // jumping back and forth across it.
            while (Vector3.Distance(position, target) > speed)
            {
                position += Vector3.Normalize(target - position) * speed;
                player.Transform.Position = position;
                player.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(leg, (float)Math.Sin(leg), 0);
                if (random.Next(3) == 0)
                    Edit(random, position);
                player.Local!.UpdateChunkStreaming();
                RunFrames();
                // Frames pass faster than real time, so the workers get a moment to overlap with
                // the flight.
                Thread.Sleep(1);
            }
            // Checks after legs 0, 4 and 8. The last leg is among them, so the light below is
            // examined in a world at rest.
            if (leg % 4 != 0)
                continue;
            Rest();
            AssertShown();
        }
        foreach (var chunk in ChunkProvider.Chunks!)
            if (chunk!.isFilledLightData)
                AssertLight(chunk);
    }

    [Fact]
    public void Distant_chunks_are_packed_and_unpacked_with_all_their_changes()
    {
        var home = new Vector3(24, 100, 24);
        FlyTo(home);
        var (torch, far) = (new Vector3Int(20, PerlinNoise.GetHeightMap(20, 20) + 1, 20), new Vector3Int(36, 150, 20));
        new WorldGeneration.UpdateBlock(torch, 4, BlockDataBase.TorchID, isHighPrio: false, dropReplaced: false).Execute();
        // Fixes the set of chunks now, since the flight lights others that the comparison must not
        // include.
        var lit = ChunkProvider.Chunks!.OfType<Chunk>().Where(static chunk => chunk.isFilledLightData).ToArray();
        var before = Array.ConvertAll(lit, Cells);

        FlyAway();
        // All these chunks are packed at this point, so the hashes show whether their contents can
        // be read back unchanged.
        Assert.Equal(before, Array.ConvertAll(lit, Cells));
        // As another player does who stays behind.
        new WorldGeneration.UpdateBlock(far, 0, Glass, isHighPrio: false, dropReplaced: false).Execute();
        // Waits until the chunk with the new block is packed too, so that the flight home has to
        // bring back the change.
        FlyAway();

        FlyTo(home);
        AssertShown();
        Assert.Equal(Glass, BlockProvider.Get(far));
        Assert.Equal(BlockDataBase.TorchID, BlockProvider.Get(torch));

        void FlyAway()
        {
            FlyTo(new Vector3(232, 100, 232));
            // Each pass packs for a moment only.
            RunUntil(() =>
            {
                // The player stands still here, so the pass has to be forced.
                player.Local!.BuildChunk(isIgnorePositionChange: true);
                return Array.TrueForAll(lit, static chunk => chunk.IsPacked);
            });
        }

        // Covers blocks, light and rotations; a chunk without rotations counts as having an empty
        // list.
        static string Cells(Chunk chunk) =>
            Convert.ToHexString(SHA256.HashData([.. MemoryMarshal.AsBytes(chunk.blocks.AsSpan()), .. chunk.lights!, .. chunk.Rotations ?? []]));
    }

    [Fact]
    public void A_block_change_is_shown_within_two_frames()
    {
        player.Transform.Position = new Vector3(100, PerlinNoise.GetHeightMap(100, 100) + 3, 100);
        player.Local!.UpdateChunkStreaming();
        Rest();
        var position = new Vector3Int(100, PerlinNoise.GetHeightMap(100, 100), 103);
        new WorldGeneration.UpdateBlock(position, 0, BlockDataBase.TorchID, isHighPrio: false, dropReplaced: false).Execute();
        // The change must have reached the mesher before any frame has run.
        Assert.True(WorldGeneration.IsMesherWorking);
        RunFrames();
        // Waits in real time without running a frame, so slow workers don't count against the two
        // frames allowed.
        Assert.True(SpinWait.SpinUntil(() => !WorldGeneration.IsMesherWorking, TimeSpan.FromSeconds(TimeoutSeconds)));
        // The upload budget is wall time, which a busy machine can use up between two chunks.
        var ignoredTimeouts = WorldData.Instance!.isIgnoreShowTimeouts;
        WorldData.Instance.isIgnoreShowTimeouts = true;
        RunFrames();
        WorldData.Instance.isIgnoreShowTimeouts = ignoredTimeouts;
        Assert.True(WorldGeneration.IsMesherIdle);
        AssertShown();
    }

    [Fact]
    public void A_crater_is_shown_together_with_its_part_in_the_next_chunk()
    {
        // The land is two blocks thick here, and a chunk ends between them.
        var ground = new Vector3Int(104, 80, 68);
        player.Transform.Position = ground + Vector3Int.Up * 3;
        player.Local!.UpdateChunkStreaming();
        Rest();
        // Height 80 is 5 * 16, so the upper block is in the lowest layer of its chunk and the one
        // at 79 in the top layer of the chunk below.
        var (crater, floor) = (ChunkAt(ground.X, ground.Y, ground.Z), ChunkAt(ground.X, ground.Y - 1, ground.Z));
        // Has to be set before the change is executed, or the lower mesh could be finished before
        // it is held back.
        mesher.Delayed = floor;
        WorldGeneration.bulkUpdateBlocksInstant.AddBlock(ground, 0, BlockDataBase.AirID);
        WorldGeneration.bulkUpdateBlocksInstant.AddBlock(ground + Vector3Int.Down, 0, BlockDataBase.AirID);
        WorldGeneration.bulkUpdateBlocksInstant.Execute();
        // Once the upper chunk has been meshed, the lower one is all that is missing. Three more
        // frames give the upper chunk the chance to appear too early.
        RunUntil(() => !crater.isWaitForProcessing && !crater.isMesherProcessingSyncPoint2);
        RunFrames(3);
        var isShownWithoutFloor = !crater.isAddedToMesherList;
        // Released before the assertion, since a failure would otherwise leave a worker spinning.
        mesher.Delayed = null;
        Assert.False(isShownWithoutFloor);

        // Both must leave the list together: when the upper chunk is shown, the lower one may not
        // be pending any more.
        RunUntil(() => !crater.isAddedToMesherList);
        Assert.False(floor.isAddedToMesherList);
    }

    [Fact]
    public void Breaking_a_wall_shows_the_chunks_behind_it_without_camera_movement()
    {
        // A dark room and a tunnel through three chunks, separated by one block.
        player.Transform.Position = new Vector3(101, 151, 103);
        Rest();
        var bulk = WorldGeneration.bulkUpdateBlocksInstant;
        // Fills four chunks in a row with stone except for one line of cells: the room from x =
        // 100 to 102 and the tunnel from 104 to 155. The wall at 103 is the only thing between
        // them.
        for (var x = 96; x < 160; x++)
            for (var y = 144; y < 160; y++)
                for (var z = 96; z < 112; z++)
                    if ((y, z) is not (151, 103) || x is < 100 or 103 or > 155)
                        bulk.AddBlock(new Vector3Int(x, y, z), 0, Stone);
        bulk.Execute();
        SettingsManager.ViewDistance = 5;
        WorldEntity.Instance!.RedrawWorld();
        Rest();
        // Makes sure that the tunnel is hidden at first, without which the assertion at the end
        // would prove nothing.
        Assert.Null(ChunkAt(130, 151, 103).entity);

        new WorldGeneration.UpdateBlock(new Vector3Int(103, 151, 103), 0, BlockDataBase.EmptyID, isHighPrio: true, dropReplaced: false).Execute();
        Rest();
        // One cell in each of the three chunks behind the wall, which begin at 112, 128 and 144.
        // The player hasn't moved since the wall was broken.
        Assert.All([114, 130, 146], x => Assert.NotNull(ChunkAt(x, 151, 103).entity));
    }

    [Fact]
    public void The_players_own_edits_are_meshed_first()
    {
        player.Transform.Position = new Vector3(100, PerlinNoise.GetHeightMap(100, 100) + 3, 100);
        player.Local!.UpdateChunkStreaming();
        Rest();
        var shown = ChunkProvider.Chunks!.Where(chunk => chunk!.entity is not null).ToList();
        var farthest = shown.MaxBy(chunk => Vector3.Distance(chunk!.position, player.Transform.Position))!;
        // With fewer chunks in the queue, a place among the first 31 would say little about
        // priority.
        Assert.True(shown.Count > 60);
        mesher.Order.Clear();
        foreach (var chunk in shown)
            WorldGeneration.AddToMesherShow(chunk!);
        // The cell is in the middle of the chunk, away from its borders with other chunks.
        new WorldGeneration.UpdateBlock(farthest.position + new Vector3Int(8, 8, 8), 0, Glass, isHighPrio: true, dropReplaced: false).Execute();
        Rest();
        // Some chunks may already be with the workers when the edit comes. A chunk that was not
        // meshed has the index -1 and fails as well.
        Assert.InRange(mesher.Order.ToList().IndexOf(farthest), 0, 30);
        Assert.All(shown, chunk => Assert.False(chunk!.isHighPrio));
    }

    [Fact]
    public void A_world_can_be_left_while_its_chunks_are_generated()
    {
        var log = Logged(() =>
        {
            // Leaves the world after 1, 4, 7 and up to 37 frames, 13 times in all, to catch
            // generation at different stages.
            for (var frames = 1; frames < 40; frames += 3)
            {
                player.Local!.BuildChunk(isIgnorePositionChange: true);
                for (var i = 0; i < frames; i++)
                {
                    player.Local!.UpdateChunkStreaming();
                    RunFrames();
                    Thread.Sleep(1);
                }
                EngineObject.DestroyNow(WorldEntity.Instance!.SceneObject);
                BeginWorld();
                // Gives late workers of the old world time to write into the new one, which the
                // next line would notice.
                Thread.Sleep(1);
                Assert.All(ChunkProvider.Chunks!, chunk => Assert.Null(chunk!.blocks));
            }
        });
        // An exception on a worker doesn't reach the test by itself, so the log is searched for
        // it.
        Assert.DoesNotContain(log, line => line.Contains("Exception"));

        player.Local!.BuildChunk(isIgnorePositionChange: true);
        Rest();
        AssertShown();
    }

    [Fact]
    public void The_master_generates_chunks_that_others_report_without_showing_them()
    {
        WorldGeneration.StartVirtualChunking(WorldEntity.Instance!);
        var chunk = ChunkAt(32, 80, 32);
        // The same chunk is requested twice, as when two players report it; the repeat must do no
        // harm.
        WorldGeneration.CreateVirtualChunk(chunk.id);
        WorldGeneration.CreateVirtualChunk(chunk.id);
        Assert.Contains(Logged(() => WorldGeneration.CreateVirtualChunk(-5)), line => line.Contains("Cant take id:-5"));

        RunUntil(() => chunk is { isVirtual: true, isVirtualProcessingSyncPoint3: false });
        Assert.True(chunk.isFilledBlockData);
        // Blocks are all that is generated: the chunk gets no light, isn't spawned and has left
        // the queue. Its neighbour stays empty.
        Assert.False(chunk.isFilledLightData || chunk.isSpawned || chunk.isAddedToVirtualCreate);
        Assert.Null(ChunkAt(48, 80, 32).blocks);
    }

    /// <summary>Digs, builds and lights lamps near the player, also where chunks are only just being made.</summary>
    static void Edit(Random random, Vector3 position)
    {
        // The mask wraps positions around the edge of the world: 270 becomes 14 and -3 becomes
        // 253.
        var (x, z) = ((int)position.X + random.Next(-50, 50) & 255, (int)position.Z + random.Next(-50, 50) & 255);
        var y = PerlinNoise.GetHeightMap(x, z) + random.Next(-6, 4);
        // The first id is listed twice and so comes up in two of five edits.
        ReadOnlySpan<ushort> ids = [0, 0, 255, Stone, BlockDataBase.TorchID];
        var (cell, id) = (new Vector3Int(x, y, z), ids[random.Next(ids.Length)]);
        switch (random.Next(12))
        {
            case 0:
                // Fills layers of 8 by 8 cells downwards: 400 cells make six full layers and 16
                // cells of a seventh. The other cases change two cells in a tick or, ten times out
                // of twelve, a single one.
                for (var i = 0; i < 400; i++)
                    WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell + new Vector3Int(i % 8, -i / 64, i / 8 % 8), 0, id);
                WorldGeneration.bulkUpdateBlocksInstant.Execute();
                break;
            case 1:
                WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(cell, 0, id), new BlockChange(cell + Vector3Int.Up, 0, Stone)]);
                break;
            default:
                new WorldGeneration.UpdateBlock(cell, 0, id, isHighPrio: random.Next(2) == 0, dropReplaced: false).Execute();
                break;
        }
    }

    [Fact]
    public void RedrawWorld_shows_all_chunks_again()
    {
        player.Transform.Position = new Vector3(128, 100, 128);
        for (var frame = 0; frame < 100; frame++)
            RunFrames();
        SettingsManager.ViewDistance = 5;
        WorldEntity.Instance!.RedrawWorld();
        Rest();
        // A streaming pass may hold a chunk at that moment; its materials change as well.
        var held = ChunkProvider.Chunks!.First(static chunk => chunk!.entity is not null)!;
        mesher.Order.Clear();
        // Stands in for a streaming pass that has the chunk in its hands during the redraw. The
        // chunk must still turn up in the mesher's order afterwards.
        held.isTaskProcessingSyncPoint1 = true;
        WorldEntity.Instance!.RedrawWorld();
        held.isTaskProcessingSyncPoint1 = false;
        Rest();
        AssertShown();
        Assert.Contains(held, mesher.Order);
    }

    void FlyTo(Vector3 position)
    {
        player.Transform.Position = position;
        // Called by hand because the position was set directly.
        player.OnChunkPositionChange();
        Rest();
    }

    /// <summary>
    /// Runs frames until nothing has been in work for more than 40 of them in a row. One idle frame
    /// isn't enough, as one stage can finish just before the next takes over; a busy frame starts
    /// the count again.
    /// </summary>
    void Rest()
    {
        var quiet = 0;
        RunUntil(() =>
        {
            player.Local!.UpdateChunkStreaming();
            quiet = player.Local!.IsViewScanned && WorldGeneration.IsMesherIdle && !CoroutineQueue.QueueInWork && WorldGeneration.CurrentRadiusDrawn == 5 ? quiet + 1 : 0;
            return quiet > 40;
        });
    }

    void AssertShown()
    {
        var center = Vector3Int.Truncate(player.Transform.Position);
        foreach (var chunk in ChunkProvider.Chunks!)
        {
            // Both positions are divided before subtracting, which gives a distance in whole
            // chunks: a player at 100 is in chunk 6, and a chunk at 160 is number 10, so the
            // offset is 4.
            var offset = new Vector3Int(chunk!.position.X / 16 - center.X / 16, chunk.position.Y / 16 - center.Y / 16, chunk.position.Z / 16 - center.Z / 16);
            Assert.Equal(offset.LengthSquared <= 25, chunk.isSpawned);
            // A spawned chunk may lack an entity, for example when it is hidden behind stone, but
            // one out of range may not keep its own.
            Assert.True(chunk.isSpawned || chunk.entity is null, $"{chunk} is still shown");
            if (chunk.entity is null)
                continue;
            Assert.Same(chunk, chunk.entity.chunkData);
            Assert.Equal(chunk.position, chunk.entity.Transform.Position);
            Assert.True(mesher.Hashes[chunk.id] == RecordingMesher.ComputeHash(chunk), $"{chunk} is shown as it was");
        }
        // Catches chunks that were skipped above for lack of an entity although the player can see
        // them. One that was never meshed has the hash 0, which ComputeHash can't return.
        foreach (var chunk in LookAround(player.Local!.camera!.Transform.Position))
            Assert.True(mesher.Hashes[chunk.id] == RecordingMesher.ComputeHash(chunk), $"{chunk} can be seen from {center} and is not shown");
    }

    /// <summary>No cell is brighter or darker than what is around it allows. Light from a chunk that is not lit yet is an estimate, which its own lighting corrects.</summary>
    static void AssertLight(Chunk chunk)
    {
        for (var cell = 0; cell < 4096; cell++)
        {
            // The index holds x, y and z in four bits each: cell 291 is 0x123 and therefore (1, 2,
            // 3).
            var position = chunk.position + new Vector3Int(cell >> 8, cell >> 4 & 15, cell & 15);
            var isPassing = LightGeneration.IsLightPassOrHalf(chunk.blocks![cell], chunk.GetRotationWXYZFast(cell));
            var least = (Sun: position.Y >= LightGeneration.sunMap![LightGeneration.GetColumnIndex(position.X, position.Z)] ? 15 : 0, Glow: LightGeneration.GetEmission(chunk, cell));
            var most = least;
            // A block that lets no light through takes none from its neighbours, so its limits
            // stay at its own sun and glow.
            for (var side = 0; side < 6 && isPassing; side++)
            {
                var next = position + LightConstant.Directions[side];
                if (ChunkProvider.SafeGet(next.X, next.Y, next.Z) is not { } near)
                    continue;
                var (sun, glow) = LightProvider.GetLight(next.X, next.Y, next.Z);
                // Light loses one level per cell, except that full sun coming from direction 3
                // through a block that lets it pass stays at 15.
                var given = (sun == 15 && side == 3 && LightGeneration.IsSunPass(BlockProvider.Get(next)) ? 15 : sun - 1, glow - 1);
                most = (Math.Max(most.Sun, given.Item1), Math.Max(most.Glow, given.Item2));
                // A neighbour with finished light raises both limits. One without it raises just
                // the upper limit, for sun to at least 14, because its light may still change.
                if (near.isFilledLightData)
                    least = (Math.Max(least.Sun, given.Item1), Math.Max(least.Glow, given.Item2));
                else
                    most.Sun = Math.Max(most.Sun, 14);
            }
            // Sun may lie anywhere between the limits, but glow has to match the lower one
            // exactly.
            var (sunLevel, glowLevel) = chunk.GetFullLightSplitFastById(cell);
            // Not Assert.True, which would format the message for each of millions of cells.
            if (sunLevel < least.Sun || sunLevel > most.Sun || glowLevel != least.Glow)
                Assert.Fail($"{position} in {chunk} has light {(sunLevel, glowLevel)} and not {least} to {most}");
        }
    }

    /// <summary>The chunks in which several rays end. A single one may slip through where two blocks touch with their edges.</summary>
    static IEnumerable<Chunk> LookAround(Vector3 eye)
    {
        var seen = new List<Chunk>();
        for (var yaw = 0; yaw < 360; yaw += 3)
            for (var pitch = -87; pitch < 90; pitch += 3)
            {
                // Steps of a tenth of a block make it unlikely that a ray jumps over a corner.
                var step = Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromYawPitchRoll(yaw * MathF.PI / 180, pitch * MathF.PI / 180, 0)) * 0.1f;
                for (var point = eye; Vector3.Distance(point, eye) < 100; point += step)
                {
                    var cell = Vector3Int.CellOf(point);
                    if (BlockProvider.Get(cell) is 0 or 255)
                        continue;
                    // The ray ends at the first block in any case, but a hit counts just for
                    // spawned chunks, since others are out of range.
                    if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isSpawned: true } chunk)
                        seen.Add(chunk);
                    break;
                }
            }
        // At least four rays have to end in a chunk.
        return seen.GroupBy(chunk => chunk).Where(hits => hits.Count() > 3).Select(hits => hits.Key);
    }

    /// <summary>Builds no mesh, but stores a hash of the chunk and of the cells that touch it.</summary>
    sealed class RecordingMesher : IChunkMesherModule
    {
        /// <summary>
        /// By chunk id. Zero means that no chunk with this id has been meshed yet.
        /// </summary>
        public readonly int[] Hashes = new int[4096];
        public readonly ConcurrentQueue<Chunk> Order = new();

        /// <summary>This chunk's mesh isn't finished as long as it stands here.</summary>
        public volatile Chunk? Delayed;

        public void Execute(ChunkMesherData chunkMesherData)
        {
            var chunk = chunkMesherData.chunk;
            // Blocks the worker while the test holds this chunk back; other chunks pass straight
            // through.
            SpinWait.SpinUntil(() => Delayed != chunk);
            Order.Enqueue(chunk);
            chunk.UpdateInfoSidesToDraw(default, false);
            chunk.renderedSides = chunk.pendingRenderSides;
            Hashes[chunk.id] = ComputeHash(chunk);
            // The flag stays set only if the chunk has no block data either, so a chunk with
            // blocks counts as having a filled mesh although none was built.
            chunk.isNotHaveMeshData &= chunk.isNotHaveBlockData;
            chunk.isMeshArraysFilled = !chunk.isNotHaveMeshData;
        }

        public static int ComputeHash(Chunk chunk)
        {
            var look = new HashCode();
            // From -1 to 16 takes in one layer of cells around the chunk, so a change just across
            // the border alters the hash. The mask turns -1 into 15 and 16 into 0, the matching
            // cells of the neighbour. Cells without finished light are left out, so lighting them
            // later changes the hash too.
            for (var x = -1; x <= 16; x++)
                for (var y = -1; y <= 16; y++)
                    for (var z = -1; z <= 16; z++)
                        if (ChunkProvider.SafeGet(chunk.position.X + x, chunk.position.Y + y, chunk.position.Z + z) is { isFilledLightData: true } near)
                            look.Add(near.blocks![(x & 15) << 8 | (y & 15) << 4 | z & 15] << 8 | near.lights![(x & 15) << 8 | (y & 15) << 4 | z & 15]);
            // The lowest bit is set so that the result can't be 0, the value of an entry that was
            // never written.
            return look.ToHashCode() | 1;
        }
    }
}
