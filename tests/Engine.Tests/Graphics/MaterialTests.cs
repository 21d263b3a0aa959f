namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class MaterialTests : EngineTest
{
    static readonly Shader shader = new(ShaderFile.Parse("Test", """
        #pragma property color _Color 1 0.5 0 1
        #pragma property float _Light 0.25
        #pragma keywords A B
        #pragma queue 2450
        #pragma state cull=off blend=add
        #pragma stage vertex
        void main() { }
        """));

    [Fact]
    public void A_material_instance_replaces_the_shared_material_without_changing_it()
    {
        var shared = new Material(shader);
        var renderer = new SceneObject("Thing").Add<MeshRenderer>();
        renderer.SharedMaterial = shared;
        renderer.Material!.Color = Color.Red;
        Assert.Equal(new Color(1, 0.5f, 0), shared.Color);
        Assert.Same(renderer.Material, renderer.SharedMaterial);
        EngineObject.DestroyNow(renderer.SharedMaterial);
        Assert.True(shared.Exists());
    }

    [Fact]
    public void Changing_the_shader_keeps_property_values()
    {
        var material = new Material(shader);
        Assert.Equal(0.25f, material.GetFloat("_Light"));
        material.SetFloat("_Light", 0.75f);
        material.Shader = Shader.Placeholder;
        Assert.Equal(0.75f, material.GetFloat("_Light"));
        Assert.False(material.HasProperty("_Color"));
    }

    [Fact]
    public void Shader_parse_errors_report_the_file_and_line()
    {
        var error = Assert.Throws<DataException>(() => ShaderFile.Parse("Broken", "// fine\n#pragma property colour _Color 1"));
        Assert.Contains("Broken.glsl:2", error.Message);
    }

    [Fact]
    public void Destroying_an_object_destroys_its_mesh_instance_but_not_the_shared_mesh()
    {
        var mesh = new Mesh();
        var filter = new SceneObject("Thing").Add<MeshFilter>();
        filter.SharedMesh = mesh;
        var instance = filter.Mesh;
        EngineObject.DestroyNow(filter.SceneObject);
        Assert.True(mesh.Exists());
        Assert.False(instance.Exists());
    }
}
