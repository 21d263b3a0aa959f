using System.Numerics;
using SDL;

namespace Tamberlyn.Engine.Tests;

/// <summary>Renders with the real device in an offscreen window. The tests return early on machines without an OpenGL driver.</summary>
public sealed class CaptureTests : EngineTest, IDisposable
{
    readonly bool hasDriver;
    readonly int errors = Log.Errors;

    public CaptureTests()
    {
        try
        {
            OpenWindow();
            hasDriver = true;
        }
        catch (StartException)
        {
        }
    }

    public void Dispose()
    {
        if (hasDriver)
            App.Stop();
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_VIDEO_DRIVER);
    }

    [Fact]
    public void Things_appear_where_they_are_in_their_colours_and_glass_shows_what_is_behind()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Blue);
        (camera.IsOrthographic, camera.OrthographicSize) = (true, 2);
        Place(new Vector3(1, 1, 5), new Color(1, 0, 0), "ParticleSolid");
        Place(new Vector3(-1, -1, 5), new Color(0, 1, 0), "ParticleSolid");
        // A half-transparent red quad in front of the green one.
        Place(new Vector3(-1, -1, 3), new Color(1, 0, 0, 0.5f), "Particle");
        RenderSettings.Fog = false;
        App.RunFrame();
        var picture = Screen.Capture();
        RenderSettings.Fog = true;
        Assert.Equal(new Pixel(255, 0, 0), picture[48, 48]);
        Assert.Equal(new Pixel(0, 0, 255), picture[16, 48]);
        Assert.InRange(picture[16, 16].R, 126, 129);
        Assert.InRange(picture[16, 16].G, 126, 129);
        Assert.Equal(errors, Log.Errors);
    }

    [Fact]
    public void A_changed_mesh_and_a_changed_texture_show_in_the_next_picture()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.IsOrthographic, camera.OrthographicSize) = (true, 2);
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
        RenderSettings.Fog = false;
        var texture = new Texture2D(1, 1);
        var thing = Place(new Vector3(0, 0, 5), Color.White, "ParticleSolid");
        thing.SharedMaterial!.MainTexture = texture;
        texture.Fill(Color.Red);
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
        texture.Fill(Color.Green);
        Assert.Equal(new Pixel(0, 255, 0), Screen.Capture()[32, 32]);
        thing.Get<MeshFilter>()!.Mesh.Clear();
        Assert.Equal(new Pixel(0, 0, 0), Screen.Capture()[32, 32]);
        RenderSettings.Fog = true;
    }

    [Fact]
    public void A_mesh_for_drawing_only_stays_in_the_picture_after_its_contents_are_gone()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
        var thing = Place(new Vector3(0, 0, 1), Color.Red, "ParticleSolid");
        var mesh = thing.Get<MeshFilter>()!.Mesh;
        mesh.IsDrawOnly = true;
        App.RunFrame();
        Assert.True(mesh.Vertices.IsEmpty);
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
        mesh.Clear();
        Assert.Equal(new Pixel(0, 0, 0), Screen.Capture()[32, 32]);
    }

    [Fact]
    public void Showing_a_target_that_no_camera_has_drawn_into_does_not_take_the_picture_away()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
        Place(new Vector3(1, 1, 3), Color.White, "ParticleSolid").SharedMaterial!.MainTexture = new RenderTexture(8, 8);
        Place(new Vector3(0, 0, 1), Color.Red, "Particle");
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
    }

    [Fact]
    public void A_texture_on_its_way_to_the_card_does_not_take_the_place_of_the_material_s_other_one()
    {
        if (!hasDriver)
            return;
        new SceneObject("Camera").Add<Camera>();
        var material = new Material(new Shader(ShaderFile.Parse("Both", """
            #pragma property texture _First
            #pragma property texture _Second
            #pragma stage vertex
            void main() { gl_Position = vec4(gl_VertexID % 4 < 2 ? -1.0 : 1.0, (gl_VertexID + 1) % 4 < 2 ? -1.0 : 1.0, 0.0, 1.0); }
            #pragma stage fragment
            out vec4 Result;
            void main() { Result = texture(_First, vec2(0.5)) + texture(_Second, vec2(0.5)); }
            """)));
        foreach (var (name, color) in new[] { ("_First", Color.Red), ("_Second", Color.Green) })
        {
            var texture = new Texture2D(1, 1);
            texture.Fill(color);
            material.SetTexture(name, texture);
        }
        Place(new Vector3(0, 0, 1), Color.White, "ParticleSolid").SharedMaterial = material;
        Assert.Equal(new Pixel(255, 255, 0), Screen.Capture()[32, 32]);
    }

    [Fact]
    public void What_an_earlier_window_left_behind_does_not_harm_the_next_one()
    {
        if (!hasDriver)
            return;
        for (var window = 0; window < 2; window++)
        {
            App.Stop();
            OpenWindow();
            var camera = new SceneObject("Camera").Add<Camera>();
            (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
            Place(new Vector3(0, 0, 1), Color.Red, "ParticleSolid");
            App.RunFrame();
        }
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
    }

    static void OpenWindow()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        App.Start(new EngineOptions { Name = "Capture", Width = 64, Height = 64, DataFolder = Path.GetTempPath() });
    }

    static MeshRenderer Place(Vector3 place, Color color, string shader)
    {
        var thing = new SceneObject("Thing");
        thing.Transform.Position = place;
        thing.Add<MeshFilter>().SharedMesh = MeshShapes.Quad;
        var renderer = thing.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material(Shader.Find(shader)) { Color = color };
        return renderer;
    }
}
