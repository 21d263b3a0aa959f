using System.Numerics;
using SDL;

namespace Tamberlyn.Engine.Tests.Graphics;

/// <summary>Renders with the real device in an offscreen window. The tests return early on machines without an OpenGL driver.</summary>
public sealed class CaptureTests : EngineTest, IDisposable
{
    readonly bool hasDriver;
    readonly int errors = Log.ErrorCount;

    public CaptureTests()
    {
        try
        {
            OpenWindow();
            hasDriver = true;
        }
        catch (StartupException)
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
    public void Opaque_and_blended_quads_render_at_the_right_position_and_colour()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Blue);
        (camera.IsOrthographic, camera.OrthographicSize) = (true, 2);
        AddQuad(new Vector3(1, 1, 5), new Color(1, 0, 0), "ParticleSolid");
        AddQuad(new Vector3(-1, -1, 5), new Color(0, 1, 0), "ParticleSolid");
        // A half-transparent red quad in front of the green one.
        AddQuad(new Vector3(-1, -1, 3), new Color(1, 0, 0, 0.5f), "Particle");
        RenderSettings.Fog = false;
        App.RunFrame();
        var screenshot = Screen.Capture();
        RenderSettings.Fog = true;
        Assert.Equal(new Pixel(255, 0, 0), screenshot[48, 48]);
        Assert.Equal(new Pixel(0, 0, 255), screenshot[16, 48]);
        Assert.InRange(screenshot[16, 16].R, 126, 129);
        Assert.InRange(screenshot[16, 16].G, 126, 129);
        Assert.Equal(errors, Log.ErrorCount);
    }

    [Fact]
    public void Mesh_and_texture_changes_show_in_the_next_frame()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.IsOrthographic, camera.OrthographicSize) = (true, 2);
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
        RenderSettings.Fog = false;
        var texture = new Texture2D(1, 1);
        var quad = AddQuad(new Vector3(0, 0, 5), Color.White, "ParticleSolid");
        quad.SharedMaterial!.MainTexture = texture;
        texture.Fill(Color.Red);
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
        texture.Fill(Color.Green);
        Assert.Equal(new Pixel(0, 255, 0), Screen.Capture()[32, 32]);
        quad.Get<MeshFilter>()!.Mesh.Clear();
        Assert.Equal(new Pixel(0, 0, 0), Screen.Capture()[32, 32]);
        RenderSettings.Fog = true;
    }

    [Fact]
    public void A_draw_only_mesh_still_renders_after_its_CPU_data_is_released()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
        var quad = AddQuad(new Vector3(0, 0, 1), Color.Red, "ParticleSolid");
        var mesh = quad.Get<MeshFilter>()!.Mesh;
        mesh.IsDrawOnly = true;
        App.RunFrame();
        Assert.True(mesh.Vertices.IsEmpty);
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
        mesh.Clear();
        Assert.Equal(new Pixel(0, 0, 0), Screen.Capture()[32, 32]);
    }

    [Fact]
    public void Sampling_an_unused_render_texture_keeps_the_current_framebuffer_bound()
    {
        if (!hasDriver)
            return;
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
        AddQuad(new Vector3(1, 1, 3), Color.White, "ParticleSolid").SharedMaterial!.MainTexture = new RenderTexture(8, 8);
        AddQuad(new Vector3(0, 0, 1), Color.Red, "Particle");
        Assert.Equal(new Pixel(255, 0, 0), Screen.Capture()[32, 32]);
    }

    [Fact]
    public void Uploading_a_texture_does_not_unbind_another_texture_of_the_material()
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
        AddQuad(new Vector3(0, 0, 1), Color.White, "ParticleSolid").SharedMaterial = material;
        Assert.Equal(new Pixel(255, 255, 0), Screen.Capture()[32, 32]);
    }

    [Fact]
    public void Finalizing_resources_of_an_old_GL_context_does_not_affect_the_new_one()
    {
        if (!hasDriver)
            return;
        for (var window = 0; window < 2; window++)
        {
            App.Stop();
            OpenWindow();
            var camera = new SceneObject("Camera").Add<Camera>();
            (camera.Background, camera.BackgroundColor) = (CameraBackground.Color, Color.Black);
            AddQuad(new Vector3(0, 0, 1), Color.Red, "ParticleSolid");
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

    static MeshRenderer AddQuad(Vector3 position, Color color, string shader)
    {
        var quad = new SceneObject("Thing");
        quad.Transform.Position = position;
        quad.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Quad;
        var renderer = quad.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material(Shader.Find(shader)) { Color = color };
        return renderer;
    }
}
