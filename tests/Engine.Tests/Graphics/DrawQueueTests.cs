using System.Numerics;

namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class DrawQueueTests : EngineTest
{
    static readonly Shader shader = Shader.Placeholder;
    readonly Camera camera;
    readonly DrawQueue queue = new();

    public DrawQueueTests() => camera = new SceneObject("Camera").Add<Camera>();

    [Fact]
    public void Opaque_draws_sort_front_to_back_then_transparent_ones_back_to_front()
    {
        var opaque = new Material(shader);
        var glass = new Material(shader) { RenderQueue = RenderQueue.Transparent };
        var web = new Material(shader) { RenderQueue = RenderQueue.Geometry + 1 };
        AddRenderer("far glass", 30, glass);
        AddRenderer("web", 5, web);
        AddRenderer("far", 40, opaque);
        AddRenderer("near glass", 10, glass);
        AddRenderer("near", 20, opaque);
        Assert.Equal(["near", "far", "web", "far glass", "near glass"], Collect());
    }

    [Fact]
    public void Culls_objects_that_are_outside_the_frustum_disabled_or_on_a_masked_layer()
    {
        var opaque = new Material(shader);
        AddRenderer("seen", 10, opaque);
        AddRenderer("behind", -10, opaque);
        AddRenderer("beside", 10, opaque).Transform.Position = new Vector3(50, 0, 10);
        AddRenderer("hidden", 10, opaque).SceneObject.SetActive(false);
        AddRenderer("off", 10, opaque).Enabled = false;
        AddRenderer("layer", 10, opaque).SceneObject.Layer = 8;
        camera.CullingMask = ~(1 << 8);
        Assert.Equal(["seen"], Collect());
    }

    [Fact]
    public void Material_i_draws_submesh_i_and_submeshes_without_a_material_are_skipped()
    {
        var (first, third) = (new Material(shader), new Material(shader));
        var renderer = AddRenderer("parts", 10, first);
        renderer.Get<MeshFilter>()!.SharedMesh!.SubMeshCount = 4;
        renderer.SharedMaterials = [first, null, third];
        Renderer.CollectDraws(camera, queue);
        var drawn = queue.Order.ToArray().Select(index => (SubMesh: queue[index].SubMesh, queue[index].Material)).OrderBy(draw => draw.SubMesh);
        Assert.Equal([(0, first), (2, third)], drawn);
    }

    MeshRenderer AddRenderer(string name, float distance, Material material)
    {
        var mesh = new Mesh(name);
        mesh.SetVertices([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0)]);
        mesh.SetIndices([0, 1, 2]);
        var sceneObject = new SceneObject(name);
        sceneObject.Transform.Position = new Vector3(0, 0, distance);
        sceneObject.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = sceneObject.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        return renderer;
    }

    string[] Collect()
    {
        Renderer.CollectDraws(camera, queue);
        return queue.Order.ToArray().Select(index => queue[index].Mesh.Name).ToArray();
    }
}
