/*
 * Builds small scenes in one chunk, runs the mesher and checks the vertices, submeshes and texture
 * layers that come out. The constructor prepares an empty neighbourhood with the Cool material
 * module; a test then places blocks with Put, may switch to texture arrays with UseArray, and
 * calls RunMesher, directly or through Decor. In the result, materialIds and trianglesOneMaterial
 * run in parallel, with one entry per submesh, while decor has a triangle list of its own. Forced
 * array mode, the world view and the block database are static, so tests that change them must put
 * them back.
 */
namespace Tamberlyn.World.Tests.Chunks;

public sealed class ChunkMeshTests : WorldTest
{
    const int Water = BlockDataBase.WaterID;

    readonly Chunk chunk;

    public ChunkMeshTests()
    {
        ChunkCustomMesh.InitializeNow();
        // An earlier test may have made materials before there were blocks.
        MaterialDataBase.Initialize();
        Chunk.SetMaterialModule(Chunk.ModuleType.Cool);
        chunk = ChunkAt(64, 64, 64);
        // The 27 chunks are the 3 x 3 x 3 block around and including this one. All are marked as
        // filled and hold only air and equal light, so whatever a mesh contains comes from the
        // blocks that the test places.
        for (var index = 0; index < 27; index++)
        {
            var part = chunk.GetNeighborhoodChunk(index)!;
            part.InitBlockArray();
            part.InitLightArray();
            Array.Clear(part.blocks!);
            Array.Fill(part.lights!, (byte)0x0F);
            part.isFilledBlockData = part.isFilledLightData = true;
        }
        chunk.pendingRenderSides = 63;
    }

    /// <summary>
    /// Both settings are static and would otherwise carry over into later tests. The material
    /// module is not reset here, because the constructor sets it before each test.
    /// </summary>
    public override void Dispose()
    {
        WorldHost.View = new WorldView();
        ChunkMesh.ForcedArray2D = null;
        base.Dispose();
    }

    /// <summary>
    /// The blocks stand apart, so no face is hidden by a neighbour. Stone and brick go into the
    /// shared submesh, while water and glass have one each, which makes three.
    /// </summary>
    [Fact]
    public void With_a_texture_array_all_cubes_share_one_submesh()
    {
        UseArray();
        Put(1, 1, 1, Stone);
        Put(5, 1, 1, BlockDataBase.Instance.brickRed.id);
        Put(9, 1, 1, Water);
        Put(9, 5, 1, Glass);
        chunk.RunMesher();
        var mesh = chunk.mesh!;
        Assert.Equal(3, mesh.materialIds.Count);
        Assert.Equal(ChunkMesh.SharedMaterialId, mesh.materialIds[mesh.Array2DIndex]);
        // Two cubes of six faces with six indices each, 72 in all. Water or glass in this submesh
        // would raise the number.
        Assert.Equal(2 * 6 * 6, mesh.trianglesOneMaterial[mesh.Array2DIndex].Count);
        // In array mode each vertex has an entry in uvs2D, whose Z is the texture layer, and uvs
        // stays empty.
        Assert.Equal((mesh.vertices.Count, 0), (mesh.uvs2D.Count, mesh.uvs.Count));
        var layers = mesh.uvs2D.Items.ToArray().Select(uv => (int)uv.Z).ToHashSet();
        Assert.Contains(Array2DSpriteManager.GetBlockSpriteIndex(BlockDataBase.Instance.brickRed, 0), layers);

        mesh.ClearArrays();
        Assert.Equal((-1, 0, 0), (mesh.Array2DIndex, mesh.vertices.Count, mesh.materialIds.Count));
    }

    [Fact]
    public void With_a_texture_array_all_plants_but_webs_share_one_submesh()
    {
        UseArray();
        var blocks = BlockDataBase.Instance;
        // Index() supplies the position in the list, so the plants stand at x = 1, 5 and 9.
        foreach (var (x, plant) in new[] { blocks.herbGreen, blocks.spiderWeb, blocks.flowerPoppy }.Index())
            Put(x * 4 + 1, 1, 1, plant.id);
        chunk.RunMesher();
        var mesh = chunk.mesh!;
        Assert.Equal(2, mesh.materialIds.Count);
        Assert.Equal(ChunkMesh.PlantMaterialId, mesh.materialIds[mesh.PlantIndex]);
        // The triangles lead to the vertices, and those to their layers. The web's layer must not
        // be among them.
        var layers = mesh.trianglesOneMaterial[mesh.PlantIndex].Items.ToArray().Select(index => (int)mesh.uvs2D[index].Z).Distinct();
        Assert.Equal(new[] { blocks.herbGreen, blocks.flowerPoppy }.Select(static plant => Array2DSpriteManager.GetBlockSpriteIndex(plant, 0)).Order(), layers.Order());
    }

    [Fact]
    public void Only_the_empty_top_of_a_plant_is_left_out()
    {
        UseArray();
        var herb = BlockDataBase.Instance.herbGreen;
        Put(1, 1, 1, herb.id);
        chunk.RunMesher();
        var height = chunk.mesh!.uvs2D.Items.ToArray().Max(static uv => uv.Y);
        // The cell at y = 1 begins at 0.5, so the quad has to end at 0.5 plus the part of the
        // texture it shows. If that were 0.75, the top would be at 1.25. Texture and quad are cut
        // by the same amount, so the plant isn't stretched.
        Assert.Equal(0.5f + height, chunk.mesh.vertices.Items.ToArray().Max(static vertex => vertex.Y));
        var texture = herb.singleSide!;
        Assert.InRange(height, 0.1f, 0.9f);
        // All rows from the cut upwards must be transparent, or a visible part of the plant would
        // be missing.
        Assert.All(texture.Pixels[((int)(height * texture.Height) * texture.Width)..].ToArray(), static pixel => Assert.True(pixel.A < 128));
    }

    [Fact]
    public void Only_faces_seen_through_the_surface_of_a_lake_count_as_under_water()
    {
        UseArray();
        // The surface is the top of the cells at y = 7. Only the column at x = 1 has water up to
        // there; the others end in ice or air.
        PerlinNoise.WaterLevel = chunk.position.Y + 8;
        // Three single cells of ground: below open water, below water under ice, and below water in a cave.
        foreach (var (x, top) in new[] { (1, Water), (5, BlockDataBase.Instance.ice.id), (9, BlockDataBase.AirID) })
        {
            Put(x, 4, 1, Stone);
            for (var y = 5; y < 7; y++)
                Put(x, y, 1, Water);
            Put(x, 7, 1, top);
        }
        chunk.RunMesher();
        var mesh = chunk.mesh!;
        // Indices from FirstUnderwaterIndex on belong to faces under water. Distinct reduces the
        // six indices of a face to its four corners: just the top of the first stone, as its sides
        // border on air.
        var underwater = mesh.trianglesOneMaterial[mesh.Array2DIndex].Items[mesh.FirstUnderwaterIndex..].ToArray().Select(index => mesh.vertices[index]).Distinct();
        Assert.Equal([new(0.5f, 4.5f, 0.5f), new(0.5f, 4.5f, 1.5f), new(1.5f, 4.5f, 0.5f), new(1.5f, 4.5f, 1.5f)], underwater.OrderBy(static v => v.X).ThenBy(static v => v.Z));
    }

    [Fact]
    public void Without_a_texture_array_each_texture_has_its_own_submesh()
    {
        Put(1, 1, 1, BlockDataBase.Instance.dirtGrassGreen.id);
        Put(9, 1, 1, BlockDataBase.TorchID, 4);
        chunk.RunMesher();
        var mesh = chunk.mesh!;
        // The three textures of the grass block make the three ids. The torch adds none, since its
        // triangles go to trianglesDecor, and its material comes last in the list below.
        Assert.Equal(3, mesh.materialIds.Distinct().Count());
        Assert.True(mesh.trianglesDecor.Count > 0);
        var materials = new ChunkNormalMaterialConfigurationModule().Execute(mesh);
        Assert.Equal(["dirtGrassGreen_side", "dirtGrassGreen_bottom", "dirtGrassGreen_top"], materials.SkipLast(1).Select(material => material.MainTexture!.Name));
        Assert.Same(MaterialDataBase.Instance.defaultDecorSourceMaterial, materials[^1]);
    }

    [Fact]
    public void An_emptied_chunk_clears_its_mesh()
    {
        ChunkAssets.Register();
        WorldHost.View = new SceneView();
        ChunkEntityPool.Init();
        Put(1, 1, 1, Stone);
        chunk.RunMesher();
        ChunkGeneration.ShowChunk(chunk);
        // Six faces with four vertices each. The second ShowChunk must also upload the empty mesh,
        // or these 24 would stay visible.
        Assert.Equal(24, chunk.entity!.mesh!.VertexCount);
        Put(1, 1, 1, 0);
        chunk.RunMesher();
        ChunkGeneration.ShowChunk(chunk);
        Assert.Equal(0, chunk.entity.mesh.VertexCount);
    }

    [Fact]
    public void Fences_connect_across_chunk_borders()
    {
        var fence = BlockDataBase.Instance.fenceWood.id;
        Put(0, 1, 5, fence);
        Put(0, 1, 6, fence);
        // Cell 15 of the chunk at -x touches cell 0 of this one, so the mesher has to look across
        // the border to find this fence.
        chunk.neighbors[0]!.SetBlock(15, 1, 5, (ushort)fence, updateMinimap: false);
        // Neighbours at -x and +z.
        var tile = Decor(0, 5);
        // An arm reaches the cell border, 0.5 from the centre, on the two sides with a neighbour;
        // on the other two the fence stays within 0.4.
        Assert.Equal((-0.5f, 0.5f), (tile.Min(point => point.X), tile.Max(point => point.Z) - 5));
        Assert.True(tile.Max(point => point.X) < 0.4f && tile.Min(point => point.Z) - 5 > -0.4f);

        // Alone it is a post.
        Put(0, 1, 6, 0);
        chunk.neighbors[0]!.SetBlock(15, 1, 5, 0, updateMinimap: false);
        Assert.All(Decor(0, 5), point => Assert.True(Math.Abs(point.X) < 0.4f && Math.Abs(point.Z - 5) < 0.4f));
    }

    [Fact]
    public void A_fence_that_is_replaced_while_it_is_meshed_is_still_drawn()
    {
        Put(1, 1, 1, BlockDataBase.TorchID, 4);
        chunk.RunMesher();
        // The cell holds a torch while the writer is asked to draw a fence there, as happens when
        // the block changes after the mesher has read it. No neighbour connects, yet something
        // must still be drawn.
        Assert.True(BlockModelWriter.AddRuled<PlainUvs>(chunk, ChunkCells.IndexOf(new(1, 1, 1)), BlockDataBase.Instance.fenceWood, static (_, _, _) => false));
    }

    [Fact]
    public void A_missing_custom_mesh_affects_only_its_own_block()
    {
        var door = BlockDataBase.Instance.door;
        var mesh = door.customMesh;
        try
        {
            door.customMesh = null;
            // Capture keeps these messages away from the errors that LogGuard.Verify would fail
            // the test for.
            Assert.Contains(LogGuard.Capture(ChunkCustomMesh.InitializeNow), line => line.Contains($"Block id {door.id}"));
            Put(1, 1, 1, door.id);
            Put(5, 1, 1, BlockDataBase.TorchID, 4);
            Assert.Contains(LogGuard.Capture(chunk.RunMesher), line => line.Contains("can't be drawn"));
            // The vertex count equals that of the torch's mesh alone, so the door adds nothing and
            // doesn't stop the torch.
            Assert.Equal(ChunkCustomMesh.Find(BlockDataBase.TorchID)!.DecorY!.verticies.Length, chunk.mesh!.vertices.Count);
        }
        finally
        {
            // The block is shared with other tests, so its mesh is put back first and the custom
            // meshes are then built again from it.
            door.customMesh = mesh;
            ChunkCustomMesh.InitializeNow();
        }
    }

    [Fact]
    public void Fire_is_drawn_on_all_sides_at_full_light()
    {
        Put(3, 3, 3, BlockDataBase.FireID);
        chunk.RunMesher();
        var mesh = chunk.mesh!;
        // Six sides with four vertices and six indices each. Single() also fails if fire is spread
        // over more than one submesh.
        Assert.Equal((24, 36), (mesh.vertices.Count, mesh.trianglesOneMaterial.Single().Count));
        // The left side: codes for the corners and the side, and full light.
        Assert.Equal([new(0, -1, 1, 1), new(32, 1, 1, 1), new(33, 1, 1, 1), new(1, -1, 1, 1)], mesh.colors.Items[..4].ToArray());
    }

    [Fact]
    public void A_stored_mesh_can_be_loaded_into_another_chunk()
    {
        Put(1, 1, 1, Stone);
        chunk.RunMesher();
        var stored = new ChunkStorage();
        stored.SaveFrom(chunk.mesh!);
        var other = new ChunkMesh();
        stored.UploadTo(other);
        Assert.Equal(chunk.mesh!.vertices.Items.ToArray(), other.vertices.Items.ToArray());
        // The order matters as well as the contents, because a submesh finds its material by its
        // position in this list.
        Assert.Equal(chunk.mesh.materialIds, other.materialIds);
        Assert.Equal(chunk.mesh.trianglesOneMaterial[0].Items.ToArray(), other.trianglesOneMaterial[0].Items.ToArray());
    }

    [Fact]
    public void Texture_array_layers_follow_the_block_ids_without_gaps()
    {
        var blocks = BlockDataBase.blockDb;
        // The first layer not yet taken, counted in the order of the ids. If it is 5 before a
        // block with three textures, it becomes 8 after it: side 2 has layer 5, side 3 layer 6 and
        // the other sides layer 7. Custom shapes take no layer and give -1.
        var next = 0;
        for (var id = 0; id < blocks.Length; id++)
        {
            if (blocks[id] is not { } block)
                continue;
            var count = block.shape == BlockShape.Custom ? 0 : block.sideCount switch { BlockSideCount.One => 1, BlockSideCount.Three => 3, BlockSideCount.Six => 6, _ => 0 };
            var layers = Enumerable.Range(0, 6).Select(side => Array2DSpriteManager.GetBlockSpriteIndex(block, side)).ToArray();
            // A block with two ids keeps the second one.
            next += count;
            // The other slot of such a block still uses up layers, but they can't be compared,
            // since the lookup returns those of the block's own id.
            if (block.id != id)
                continue;
            Assert.Equal(count switch
            {
                0 => [-1, -1, -1, -1, -1, -1],
                1 => [next - 1, next - 1, next - 1, next - 1, next - 1, next - 1],
                3 => [next - 1, next - 1, next - 3, next - 2, next - 1, next - 1],
                _ => Enumerable.Range(next - 6, 6).ToArray(),
            }, layers);
        }
    }

    /// <summary>
    /// Call it before RunMesher. Dispose takes back the forced mode.
    /// </summary>
    void UseArray()
    {
        ChunkMesh.ForcedArray2D = true;
        Chunk.SetMaterialModule(Chunk.ModuleType.Array2DCoolGreedy);
    }

    /// <summary>
    /// Meshes the chunk again and returns the vertices in the column of cells at x and z, at any
    /// height. Points exactly on the border count, so arms that reach 0.5 are included.
    /// </summary>
    Vector3[] Decor(int x, int z)
    {
        chunk.RunMesher();
        return [.. chunk.mesh!.vertices.Items.ToArray().Where(point => Math.Abs(point.X - x) <= 0.5f && Math.Abs(point.Z - z) <= 0.5f)];
    }

    /// <summary>
    /// Writes straight into the array, so nothing is meshed until RunMesher is called. Coordinates
    /// must be 0 to 15, as each takes four bits of the index: 1, 1, 1 gives 256 + 16 + 1 = 273. A
    /// state of 0 is not written, so an earlier state of the cell remains.
    /// </summary>
    void Put(int x, int y, int z, int block, byte state = 0)
    {
        chunk.blocks![x << 8 | y << 4 | z] = (ushort)block;
        if (state == 0)
            return;
        chunk.InitRotationArray();
        chunk.Rotations![x << 8 | y << 4 | z] = state;
    }

    sealed class SceneView : WorldView
    {
        public override Transform Root { get; } = new SceneObject("World").Transform;
    }
}
