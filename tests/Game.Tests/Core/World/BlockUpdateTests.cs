/*
 * Follows a block change from the call that makes it to the cell, the light, the meshes and the
 * saved edits. The constructor prepares 27 chunks by hand, and xUnit runs it anew for each test
 * case. Changes go in one at a time through UpdateBlock, as a batch through
 * bulkUpdateBlocksInstant, or as tick results through ApplyTickBlocks. The tests then read them
 * back through BlockProvider, LightProvider and world.Edits. The batch, the Chunk.BlockAdded event
 * and the block definitions are static, so a test that alters an event or a definition has to put
 * it back.
 */
namespace Tamberlyn.Game.Tests.Core.World;

public class BlockUpdateTests : WorldTest
{
    const int Stairs = 198;

    /// <summary>
    /// X 79 is the last column of the chunk that starts at 64, so the cell to the right, 80,
    /// already belongs to the next chunk. Tests about neighbours depend on this.
    /// </summary>
    readonly Vector3Int position = new(79, Ground + 1, 70);
    readonly NetworkManager network;

    /// <summary>Nine chunks around one on the ground are generated and lit; a player is there.</summary>
    public BlockUpdateTests()
    {
        // The field and the static Instance hold the same object, so a runner set through the
        // field is also seen by code that goes through Instance.
        network = NetworkManager.Instance = new SceneObject("Network").Add<NetworkManager>();
        TestPlayer.Create();
        var chunks = ChunkAt(64, 64, 64).Get27Chunks();
        foreach (var chunk in chunks)
        {
            // Light is computed from blocks, so the data comes first. The chunk counts as spawned
            // only after it has both.
            ChunkGeneration.CreateChunkData(chunk);
            chunk.isFilledBlockData = true;
            ChunkGeneration.CreateIsolatedLight(chunk);
            ChunkGeneration.CreateSharedLight(chunk);
            chunk.isSpawned = true;
        }
    }

    [Fact]
    public void A_block_change_updates_the_cell_light_neighbour_meshes_and_save()
    {
        new WorldGeneration.UpdateBlock(position, 0, BlockDataBase.TorchID, isHighPrio: false, dropReplaced: true).Execute();

        Assert.Equal(BlockDataBase.TorchID, BlockProvider.Get(position));
        // Light falls by one for each cell. The second cell lies across the chunk border, so this
        // also shows that light passes from chunk to chunk.
        Assert.Equal(BlockDataBase.Instance.torch.light, LightProvider.GetBlockLight(position.X, position.Y, position.Z));
        Assert.Equal(BlockDataBase.Instance.torch.light - 1, LightProvider.GetBlockLight(position.X + 1, position.Y, position.Z));
        Assert.True(ChunkAt(64, 64, 64).isWaitForProcessing);
        Assert.True(ChunkAt(80, 64, 64).isWaitForProcessing);
        Assert.Equal(BlockDataBase.TorchID, world.Edits.blocks[BlockUtil.GetIndexByWorldPosition(position)]);
        // The flag must be down again in all chunks once the update is over, not only in the two
        // checked above.
        Assert.All(ChunkProvider.Chunks!, chunk => Assert.False(chunk!.isTempLightPass1));
    }

    [Fact]
    public void Reapplying_a_chunks_edits_on_a_worker_never_undoes_a_newer_edit()
    {
        // This stores the stone as an edit, which gives LoadAllBlocks something to reapply.
        new WorldGeneration.UpdateBlock(position, 0, Stone, isHighPrio: false, dropReplaced: false).Execute();
        using ManualResetEventSlim isAboutToWrite = new(), isEdited = new();
        // Pauses the worker between reading the old edit and writing it. The wait times out, because the new edit has to wait for the worker.
        void PauseWorker(Chunk chunk, Vector3Int cell, ushort id)
        {
            // Only the worker's stone is held up. The glass placed below raises the event too, and
            // must not wait for a signal that is set only after it.
            if (id != Stone)
                return;
            isAboutToWrite.Set();
            isEdited.Wait(200);
        }
        // Subscribed after the stone was placed, so that the first pause is the worker's.
        Chunk.BlockAdded += PauseWorker;
        var worker = new Thread(() => ChunkGeneration.LoadAllBlocks(ChunkAt(position.X, position.Y, position.Z)));
        worker.Start();
        // From here on the worker is inside the handler, so the new edit is sure to fall between
        // its read and its write.
        isAboutToWrite.Wait();
        new WorldGeneration.UpdateBlock(position, 0, Glass, isHighPrio: false, dropReplaced: false).Execute();
        // If Execute didn't wait for the worker, this lets the worker write its old stone over the
        // glass, and the assertion fails.
        isEdited.Set();
        worker.Join();
        Chunk.BlockAdded -= PauseWorker;

        Assert.Equal(Glass, BlockProvider.Get(position));
    }

    /// <summary>
    /// Replacing the ground with 255 or water breaks it and gives one burst. Glass gives none, and
    /// neither does 255 when dropReplaced is false.
    /// </summary>
    [Theory, InlineData(255, true, 1), InlineData(BlockDataBase.WaterID, true, 1), InlineData(Glass, true, 0), InlineData(255, false, 0)]
    public void Breaking_a_block_spawns_particles(int id, bool dropReplaced, int bursts)
    {
        var ground = position + Vector3Int.Down;
        new WorldGeneration.UpdateBlock(ground, 0, (ushort)id, isHighPrio: false, dropReplaced).Execute();
        Assert.Equal(bursts, SceneObject.FindAll<ParticleSystem>().Count(bits => bits.Transform.Position == ground));
    }

    [Fact]
    public void Blocks_without_a_definition_are_refused()
    {
        foreach (var id in (int[])[400, 600, 1040, 65535])
            new WorldGeneration.UpdateBlock(position, 0, (ushort)id, isHighPrio: false, dropReplaced: true).Execute();

        // The cell was empty before, so 0 means that nothing was written. The edits must stay
        // empty as well, or a refused id would come back with the save.
        Assert.Equal(0, BlockProvider.Get(position));
        Assert.Empty(world.Edits.blocks);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Changes_before_generation_are_deferred_with_their_state(bool isMaster)
    {
        NetworkCheckServer.SetServerCreator(isMaster);
        network.runner = new SceneObject("Runner").Add<Session.Runner>();
        // The prepared chunks cover 48 to 95 on each axis, so X and Z 200 lie in a chunk without
        // blocks.
        var far = new Vector3Int(200, 80, 200);
        new WorldGeneration.UpdateBlock(far, 3, Stairs, isHighPrio: false, dropReplaced: true).Execute();
        // The first change came with a player present, the second comes without one.
        // TryApplyDuringConnectBlocks must bring the second to the chunk as well.
        PlayerEntity.Instance = null;
        var early = far + Vector3Int.Up;
        new WorldGeneration.UpdateBlock(early, 7, Stairs, isHighPrio: false, dropReplaced: true).Execute();
        world.Edits.TryApplyDuringConnectBlocks();

        var chunk = ChunkAt(200, 80, 200);
        Assert.Null(chunk.blocks);
        // Sorted by key, the lower cell comes first, which gives 3 and then 7. The blocks below
        // need no sorting because both are stairs.
        Assert.Equal([3, 7], chunk.rotationsLoaded!.OrderBy(pair => pair.Key).Select(pair => (int)pair.Value));
        Assert.Equal([Stairs, Stairs], chunk.anyBlocksLoaded!.Values);
        Assert.All([far, early], cell => Assert.True(world.Edits.changedDuringPlayRotations.ContainsKey(BlockUtil.GetIndexByWorldPosition(cell))));
    }

    [Fact]
    public void A_change_received_before_the_player_spawned_reaches_a_generated_chunk()
    {
        var player = PlayerEntity.Instance;
        PlayerEntity.Instance = null;
        // The chunk has its blocks before the change arrives. It is generated again after the
        // change is applied, and the stairs must survive that.
        GeneratedWorld.Generate([ChunkAt(64, 64, 64)], isNear: true);
        new WorldGeneration.UpdateBlock(position, 3, Stairs, isHighPrio: false, dropReplaced: true).Execute();
        PlayerEntity.Instance = player;
        world.Edits.TryApplyDuringConnectBlocks();
        GeneratedWorld.Generate([ChunkAt(64, 64, 64)], isNear: true);

        Assert.Equal(Stairs, BlockProvider.Get(position));
        Assert.Equal(3, BlockProvider.GetRotation(position.X, position.Y, position.Z, 255));
    }

    [Fact]
    public void Placed_blocks_keep_their_state_when_the_chunk_is_generated_again()
    {
        var chunk = ChunkAt(64, 64, 64);
        // Each round uses another state, 1 to 3, so one left over from the round before would be
        // noticed. The first round runs with isModifiedWithGeneration as generation left it, the
        // later ones with it set.
        for (var round = 1; round < 4; round++)
        {
            new WorldGeneration.UpdateBlock(position, (byte)round, Stairs, isHighPrio: false, dropReplaced: true).Execute();
            GeneratedWorld.Generate([chunk], isNear: true);
            Assert.Equal(round, BlockProvider.GetRotation(position.X, position.Y, position.Z, 255));
            chunk.isModifiedWithGeneration = true;
        }
    }

    [Fact]
    public void An_event_handler_can_execute_another_batch()
    {
        var batch = WorldGeneration.bulkUpdateBlocksInstant;
        Chunk.BlockAdded += Answer;
        try
        {
            for (var i = 0; i < 3; i++)
                batch.AddBlock(position + Vector3Int.Up * i, 0, Stone);
            batch.Execute();
        }
        finally
        {
            // The event is static, so a handler left behind would also run in later tests.
            Chunk.BlockAdded -= Answer;
        }
        Assert.Equal([Stone, Stone, Stone], Enumerable.Range(0, 3).Select(i => (int)BlockProvider.Get(position + Vector3Int.Up * i)));
        Assert.Equal([Glass, Glass, Glass], Enumerable.Range(0, 3).Select(i => (int)BlockProvider.Get(position + new Vector3Int(-1, i, 0))));

        void Answer(Chunk chunk, Vector3Int cell, ushort block)
        {
            // The glass raises the event too. Without this check each glass would place another
            // one to its left.
            if (block != Stone)
                return;
            // This fills and executes the very batch whose Execute raised the event. The outer run
            // must still place its remaining stones, and each of the three must get its glass.
            batch.AddBlock(cell + Vector3Int.Left, 0, Glass);
            batch.Execute();
        }
    }

    [Fact]
    public void A_reset_chunk_is_generated_again_with_the_players_changes()
    {
        var chunk = ChunkAt(64, 64, 64);
        new WorldGeneration.UpdateBlock(new Vector3Int(70, Ground, 70), 2, Stairs, isHighPrio: false, dropReplaced: true).Execute();
        // The reset is refused while isAddedToMesherList is set, and goes through once it is
        // cleared.
        Assert.False(chunk.SimulateStartupCreation());
        chunk.isAddedToMesherList = false;
        // A copy, so that the comparison below isn't made between the list and itself.
        var neighbors = chunk.neighbors.ToArray();
        Assert.True(chunk.SimulateStartupCreation());
        Assert.Null(chunk.blocks);
        Assert.Equal(neighbors, chunk.neighbors);

        GeneratedWorld.Generate([chunk], isNear: true);
        Assert.Equal(Stairs, BlockProvider.Get(new Vector3Int(70, Ground, 70)));
        Assert.Equal(2, BlockProvider.GetRotation(70, Ground, 70, 255));
        // The cell beside the stairs has the surface block again, so the terrain was generated
        // anew and not just the edit restored.
        Assert.Equal(world.biome.surfaceBlock!.id, BlockProvider.Get(new Vector3Int(71, Ground, 70)));
    }

    [Fact]
    public void A_serialized_batch_gives_the_same_blocks()
    {
        var batch = WorldGeneration.bulkUpdateBlocksInstant;
        // All 40 cells differ: X and Z together repeat only after 20 steps, and by then Y has
        // grown. For example, 0 gives (0, 0, 0) and 20 gives (0, 2, 0).
        for (var i = 0; i < 40; i++)
            batch.AddBlock(position + new Vector3Int(i % 4, i / 8, i % 5), (byte)i, (ushort)(i % 3 == 0 ? Stone : Stairs));
        // X -1 is outside the world, so the batch doesn't take this change and stays at 40.
        batch.AddBlock(new Vector3Int(-1, 0, 0), 0, Stone);
        Assert.Equal(40, batch.Count);
        // The bytes must be taken before Execute, which empties the batch.
        var bytes = batch.GetNetworkData();
        batch.Execute();

        Assert.Equal(0, batch.Count);
        Assert.True(BlockChange.TryRead(bytes, out var received));
        Assert.Equal(40, received.Count);
        foreach (var change in received)
            Assert.Contains(BlockProvider.Get(change.Position), received.Where(other => other.Position == change.Position).Select(other => other.Block));
    }

    /// <summary>Players who run other versions read the same bytes.</summary>
    [Fact]
    public void A_batch_is_compatible_with_the_general_serializer()
    {
        var bytes = BlockChange.Write([new BlockChange(new Vector3Int(1, 2, 3), 0, 255), new BlockChange(Vector3Int.Zero, 8, 2)]);
        // The position becomes one number: 1 * 65536 + 2 * 256 + 3 = 66051. The casts matter,
        // because the general serializer receives objects and their types have to match those that
        // BlockChange writes.
        object[] numbers = [66051, (byte)0, (ushort)255, 0, (byte)8, (ushort)2];
        Assert.Equal(numbers, BinarySerializer.Deserialize<object[]>(bytes));
        Assert.Equal(BinarySerializer.Serialize(numbers), bytes);
    }

    [Fact]
    public void Malformed_batches_are_refused()
    {
        // The batch is well formed, but only stone is a usable block. The entries with 400 and
        // MAX_BLOCK_ID are left out without refusing the rest.
        var good = BlockChange.Write([new(position, 1, Stone), new(position, 2, 400), new(position, 3, BlockDataBase.MAX_BLOCK_ID)]);
        Assert.True(BlockChange.TryRead(good, out var changes));
        Assert.Equal([new BlockChange(position, 1, Stone)], changes);

        Assert.False(BlockChange.TryRead([], out _));
        Assert.False(BlockChange.TryRead(good.AsSpan(0, good.Length - 5), out _));
        Assert.False(BlockChange.TryRead([.. good, 11], out _));
        // One flipped bit in any of the first 28 bytes must be enough to refuse the whole batch. A
        // fresh copy each time keeps the damage to a single byte.
        for (var i = 0; i < 28; i++)
        {
            var bad = (byte[])good.Clone();
            bad[i] ^= 0x20;
            Assert.False(BlockChange.TryRead(bad, out _), $"byte {i}");
        }
    }

    [Fact]
    public void Pending_block_changes_are_discarded_when_the_world_ends()
    {
        // The batch is static and would otherwise carry the stone into the next world.
        WorldGeneration.bulkUpdateBlocksInstant.AddBlock(position, 0, Stone);
        WorldLifetime.End();
        Assert.Equal(0, WorldGeneration.bulkUpdateBlocksInstant.Count);
    }

    [Fact]
    public void Flowing_water_becomes_a_source_only_between_two_sources()
    {
        var pool = new Vector3Int(70, Ground + 1, 70);
        new WorldGeneration.UpdateBlock(pool, 0x80, BlockDataBase.WaterID, isHighPrio: false, dropReplaced: true).Execute();
        Assert.True(BlockProvider.IsWaterSource(pool));

        // The upper four bits are the level: 0x70 reads back as height 7, while 0x80 above counted
        // as a source. With one source beside it, the water keeps flowing.
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(pool + Vector3Int.Right, 0x70, BlockDataBase.WaterID)]);
        Assert.False(BlockProvider.IsWaterSource(pool + Vector3Int.Right));
        Assert.Equal(7, BlockProvider.GetWaterHeight(pool.X + 1, pool.Y, pool.Z));
        Assert.Equal(0x70, world.Edits.rotations[BlockUtil.GetIndexByWorldPosition(pool + Vector3Int.Right)]);

        // Now there is a source on either side, and the same tick result turns into a source.
        new WorldGeneration.UpdateBlock(pool + Vector3Int.Right * 2, 0x80, BlockDataBase.WaterID, isHighPrio: false, dropReplaced: true).Execute();
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(pool + Vector3Int.Right, 0x70, BlockDataBase.WaterID)]);
        Assert.True(BlockProvider.IsWaterSource(pool + Vector3Int.Right));
    }

    /// <summary>Liquids would take the state for a level.</summary>
    [Theory, InlineData(BlockDataBase.AirID), InlineData(BlockDataBase.EmptyID)]
    public void Air_has_no_state(int air)
    {
        // 0xF8 sets bits in both halves of the state, and none of them may remain.
        new WorldGeneration.UpdateBlock(position, 0xF8, (ushort)air, isHighPrio: false, dropReplaced: false).Execute();
        Assert.Equal(0, BlockProvider.GetRotation(position.X, position.Y, position.Z, byte.MaxValue));
    }

    [Fact]
    public void A_tick_result_in_an_ungenerated_chunk_is_saved()
    {
        // One cell has no generated chunk and the other has. Both must be saved, and the state
        // 0x75 must be kept whole.
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(new Vector3Int(200, 80, 200), 0x75, BlockDataBase.WaterID), new BlockChange(position, 0, Stone)]);

        Assert.Equal(2, world.Edits.blocks.Count);
        Assert.Equal(0x75, world.Edits.rotations[BlockUtil.GetIndexByWorldPosition(200, 80, 200)]);
        Assert.Equal(Stone, BlockProvider.Get(position));
    }

    [Fact]
    public void An_invalid_drop_is_logged_and_the_other_changes_are_applied()
    {
        var slab = BlockDataBase.Instance.plankOak;
        // Only a block that can be half has a use for halfDrop, so the test would prove nothing
        // with another one.
        Assert.True(slab.isCanBeHalf);
        var known = slab.halfDrop;
        slab.halfDrop = new DropData();
        try
        {
            // The half slab has to stand there first, so that replacing it below asks for the
            // empty drop.
            NetworkManager.SendUpdateBlockOthers(position, CellState.Half, (ushort)slab.id, dropReplaced: false);
            // The change that fails comes first, so the stone above is placed only if the failure
            // doesn't end the whole tick.
            var log = Logged(() => WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(position, 0, 0), new BlockChange(position + Vector3Int.Up, 0, Stone)]));
            Assert.Contains(log, line => line.Contains("have empty drop"));
            Assert.Equal(Stone, BlockProvider.Get(position + Vector3Int.Up));
        }
        finally
        {
            slab.halfDrop = known;
        }
    }
}
