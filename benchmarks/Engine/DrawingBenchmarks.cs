/*
 * Two costs are measured apart: a whole frame over a scene that stands still, and the packing of a
 * single mesh. CreateWorld starts the renderer on SilentDriver, then fills the scene with chunks
 * from CreateChunkMesh, which also supplies the mesh that PackOneMesh packs again and again. Stop
 * shuts the renderer down after each benchmark.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Benchmarks;

/// <summary>CPU time of a frame, excluding the driver, for visible chunks with three materials each.</summary>
[MemoryDiagnoser]
public class DrawingBenchmarks
{
    const int Quads = 40;
    /// <summary>
    /// Built by the field initializer, so before CreateWorld starts the renderer.
    /// </summary>
    readonly Mesh meshToPack = CreateChunkMesh();
    readonly PackedMesh packed = new();

    [Params(3000)]
    public int Chunks { get; set; }

    [GlobalSetup]
    public void CreateWorld()
    {
        FrameLoop.Reset();
        Renderer.Start(SilentDriver.GetProcAddress, 1280, 720);
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.FarPlane = 2000;
        // All chunks share these three materials, one for each submesh; two of them use the same
        // shader but remain separate materials.
        var materials = new[] { "Chunk", "Chunk", "Water" }.Select(shader => new Material(Shader.Find(shader))).ToArray();
        for (var i = 0; i < Chunks; i++)
        {
            var chunk = new SceneObject("Chunk");
            // A wall of chunks in front of the camera, so none is culled.
            chunk.Transform.Position = new Vector3((i % 50 - 25) * 16, (i / 50 % 10 - 5) * 16, 500 + i / 500 * 16);
            chunk.Add<MeshFilter>().SharedMesh = CreateChunkMesh();
            chunk.Add<MeshRenderer>().SharedMaterials = materials;
        }
        // Draws once here, so that work done only for a first frame stays out of the results.
        Renderer.DrawFrame();
    }

    [GlobalCleanup]
    public void Stop() => Renderer.Stop();

    [Benchmark]
    public void DrawFrame() => Renderer.DrawFrame();

    [Benchmark]
    public void PackOneMesh() => packed.Pack(meshToPack);

    static Mesh CreateChunkMesh()
    {
        var mesh = new Mesh { SubMeshCount = 3, Bounds = new Bounds(new Vector3(8), new Vector3(8.5f)) };
        mesh.SetVertices(Enumerable.Range(0, Quads * 4).Select(i => new Vector3(i % 16, i / 16, i % 4)).ToArray());
        mesh.SetColors(Enumerable.Repeat(Color.White, Quads * 4).ToArray());
        mesh.SetUvs(Enumerable.Repeat(Vector3.One, Quads * 4).ToArray());
        for (var subMesh = 0; subMesh < 3; subMesh++)
            mesh.SetIndices(Enumerable.Range(0, Quads * 2).ToArray(), subMesh);
        return mesh;
    }
}
