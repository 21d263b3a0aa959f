using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class PackedMeshTests
{
    [Fact]
    public void Chunk_positions_uvs_layers_and_colours_pack_without_loss()
    {
        var mesh = new Mesh();
        mesh.SetVertices([new(-0.5f, 15.5f, 7.5f), new(0, 0.25f, 0), new(1, 1, 1)]);
        mesh.SetUvs([new Vector3(16, 0.5f, 1023), new(0, 15.5f, 0), new(0.25f + 1 / 4096f, 0.75f, 0)]);
        mesh.SetColors([new Color(193, -6, 0.75f, 0.5f), Color.White, Color.White]);
        mesh.SetIndices([0, 1, 2]);
        var packed = new PackedMesh();
        packed.Pack(mesh);
        Assert.Equal(24, packed.VertexSize);
        var first = MemoryMarshal.Cast<byte, SmallVertex>(packed.Vertices)[0];
        Assert.Equal(new Vector3(-0.5f, 15.5f, 7.5f), new Vector3(first.X, first.Y, first.Z) * packed.PositionStep);
        Assert.Equal((new Vector2(16, 0.5f), 1023), (new Vector2(first.U, first.V) * packed.UvStep, first.Layer));
        var small = MemoryMarshal.Cast<byte, SmallVertex>(packed.Vertices)[2];
        Assert.Equal((0, sbyte.MaxValue), (first.HasFineUv, small.HasFineUv));
        Assert.Equal(new Vector2(0.25f + 1 / 4096f, 0.75f), new Vector2(small.U, small.V) * packed.UvStep / 16);
        Assert.Equal((193f, -6f, 0.75f, 0.5f), ((float)first.R, (float)first.G, (float)first.B, (float)first.A));
    }

    [Fact]
    public void A_mesh_outside_the_quantized_range_keeps_full_precision()
    {
        var mesh = new Mesh();
        mesh.SetVertices([new(1000.123f, 0, 0), default, default]);
        mesh.SetIndices([0, 1, 2]);
        var packed = new PackedMesh();
        packed.Pack(mesh);
        Assert.Equal(1000.123f, MemoryMarshal.Cast<byte, LargeVertex>(packed.Vertices)[0].Position.X);
    }

    [Fact]
    public void A_large_mesh_does_not_inherit_the_uv_scale_of_the_mesh_packed_before_it()
    {
        var (mesh, packed) = (new Mesh(), new PackedMesh());
        mesh.SetVertices([.. Enumerable.Repeat(new Vector3(0.3f), 16)]);
        packed.Pack(mesh);
        mesh.SetVertices([.. Enumerable.Repeat(new Vector3(1000), 8)]);
        packed.Pack(mesh);
        Assert.All(MemoryMarshal.Cast<byte, LargeVertex>(packed.Vertices).ToArray(), vertex => Assert.Equal(0, vertex.HasFineUv));
    }

    [Fact]
    public void Draw_only_bounds_survive_releasing_CPU_data_and_update_with_new_vertices()
    {
        var mesh = new Mesh { IsDrawOnly = true };
        mesh.SetVertices([default, Vector3.One]);
        mesh.ReleaseCpuData();
        Assert.Equal(Vector3.One, mesh.Bounds.Max);
        mesh.SetVertices([default, new(8)]);
        Assert.Equal(new Vector3(8), mesh.Bounds.Max);
    }

    [Fact]
    public void Meshes_with_too_many_vertices_use_32_bit_indices()
    {
        var mesh = new Mesh();
        mesh.SetVertices(new Vector3[98304]);
        mesh.SetIndices([98303, 5, 65536]);
        var packed = new PackedMesh();
        packed.Pack(mesh);
        Assert.Equal([98303, 5, 65536], MemoryMarshal.Cast<byte, int>(packed.Indices).ToArray());
    }
}
