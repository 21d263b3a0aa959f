namespace Tamberlyn.Engine.Tests;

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
    public void An_own_copy_leaves_the_shared_material_alone_and_becomes_the_shared_one()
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
    public void Another_shader_keeps_the_values()
    {
        var material = new Material(shader);
        Assert.Equal(0.25f, material.GetFloat("_Light"));
        material.SetFloat("_Light", 0.75f);
        material.Shader = Shader.Placeholder;
        Assert.Equal(0.75f, material.GetFloat("_Light"));
        Assert.False(material.Has("_Color"));
    }

    [Fact]
    public void A_wrong_line_in_a_shader_file_is_named()
    {
        var error = Assert.Throws<DataException>(() => ShaderFile.Parse("Broken", "// fine\n#pragma property colour _Color 1"));
        Assert.Contains("Broken.glsl:2", error.Message);
    }

    [Fact]
    public void An_own_mesh_goes_with_its_object_and_a_shared_one_stays()
    {
        var mesh = new Mesh();
        var filter = new SceneObject("Thing").Add<MeshFilter>();
        filter.SharedMesh = mesh;
        var own = filter.Mesh;
        EngineObject.DestroyNow(filter.SceneObject);
        Assert.True(mesh.Exists());
        Assert.False(own.Exists());
    }
}
