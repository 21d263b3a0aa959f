using System.Numerics;

namespace Tamberlyn.Engine.Tests;

public sealed class DrawQueueTests : EngineTest
{
    static readonly Shader shader = Shader.Placeholder;
    readonly Camera camera;
    readonly DrawQueue queue = new();

    public DrawQueueTests() => camera = new SceneObject("Camera").Add<Camera>();

    [Fact]
    public void Solid_things_come_near_to_far_then_transparent_ones_far_to_near()
    {
        var solid = new Material(shader);
        var glass = new Material(shader) { RenderQueue = RenderQueue.Transparent };
        var web = new Material(shader) { RenderQueue = RenderQueue.Geometry + 1 };
        Place("far glass", 30, glass);
        Place("web", 5, web);
        Place("far", 40, solid);
        Place("near glass", 10, glass);
        Place("near", 20, solid);
        Assert.Equal(["near", "far", "web", "far glass", "near glass"], Collect());
    }

    [Fact]
    public void Leaves_out_what_is_behind_beside_hidden_or_on_another_layer()
    {
        var solid = new Material(shader);
        Place("seen", 10, solid);
        Place("behind", -10, solid);
        Place("beside", 10, solid).Transform.Position = new Vector3(50, 0, 10);
        Place("hidden", 10, solid).SceneObject.SetActive(false);
        Place("off", 10, solid).Enabled = false;
        Place("layer", 10, solid).SceneObject.Layer = 8;
        camera.CullingMask = ~(1 << 8);
        Assert.Equal(["seen"], Collect());
    }

    [Fact]
    public void Material_i_draws_part_i_and_parts_without_material_stay_unseen()
    {
        var (first, third) = (new Material(shader), new Material(shader));
        var renderer = Place("parts", 10, first);
        renderer.Get<MeshFilter>()!.SharedMesh!.SubMeshCount = 4;
        renderer.SharedMaterials = [first, null, third];
        Renderer.Collect(camera, queue);
        var drawn = queue.Order.ToArray().Select(index => (SubMesh: queue[index].Part, queue[index].Material)).OrderBy(draw => draw.SubMesh);
        Assert.Equal([(0, first), (2, third)], drawn);
    }

    MeshRenderer Place(string name, float distance, Material material)
    {
        var mesh = new Mesh(name);
        mesh.SetVertices([new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0)]);
        mesh.SetIndices([0, 1, 2]);
        var thing = new SceneObject(name);
        thing.Transform.Position = new Vector3(0, 0, distance);
        thing.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = thing.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        return renderer;
    }

    string[] Collect()
    {
        Renderer.Collect(camera, queue);
        return queue.Order.ToArray().Select(index => queue[index].Mesh.Name).ToArray();
    }
}
