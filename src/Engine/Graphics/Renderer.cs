using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Draws all cameras and interface batches. Without <see cref="Start"/> the same calls work and nothing is drawn.
/// </summary>
public static class Renderer
{
    static readonly DrawQueue queue = new();
    static readonly DrawQueue shadowQueue = new();
    static IGraphicsDevice device = new NullDevice();

    /// <summary>True while there is a graphics card to draw with.</summary>
    public static bool IsRunning => device is not NullDevice;

    /// <summary>Begins to draw in every frame, with the GL context that is current on the calling thread.</summary>
    public static void Start(Func<string, nint> getProcAddress, int width, int height)
    {
        Stop();
        Screen.Resize(width, height);
        device = new GlDevice(getProcAddress);
    }

    public static void Stop()
    {
        device.Dispose();
        device = new NullDevice();
    }

    /// <summary>Draws one picture into the window; it shows when the window swaps its buffers.</summary>
    public static void DrawFrame()
    {
        if (!IsRunning)
            return;
        device.BeginFrame();
        var cameras = Camera.Active;
        if (!HasScreenCamera(cameras))
            device.Clear();
        for (var i = 0; i < cameras.Count; i++)
            Draw(cameras[i]);
        DrawOverlays(null);
        DebugLines.EndFrame();
    }

    internal static void Draw(Camera camera) => Draw(camera, camera.Target);

    internal static Texture2D Read(RenderTexture texture) => device.Read(texture);

    /// <summary>Draws the screen's cameras and interface once more, into a texture that can be read whenever it is asked for.</summary>
    internal static Texture2D Capture()
    {
        var target = new RenderTexture(Screen.Width, Screen.Height);
        if (IsRunning)
        {
            device.BeginFrame();
            foreach (var camera in Camera.Active)
                if (camera.Target is null)
                    Draw(camera, target);
            DrawOverlays(target);
        }
        var picture = device.Read(target);
        EngineObject.DestroyNow(target);
        return picture;
    }

    /// <summary>Picks what the camera sees and sorts it.</summary>
    internal static void Collect(Camera camera, DrawQueue into)
    {
        var frustum = new Frustum(camera.ViewProjection);
        var mask = camera.CullingMask;
        into.Begin(camera.Transform);
        foreach (var drawable in DrawableList.Items)
        {
            if ((mask >> drawable.SceneObject.Layer & 1) == 0)
                continue;
            var bounds = drawable.Bounds;
            if (!frustum.Sees(bounds))
                continue;
            into.Focus(bounds.Center);
            drawable.Collect(into);
        }
        DebugLines.Collect(into);
        into.Sort();
    }

    static void Draw(Camera camera, RenderTexture? target)
    {
        if (!IsRunning)
            return;
        if (camera.IsMain && ShadowView.Strength > 0)
            DrawShadows(camera);
        Collect(camera, queue);
        var view = new View(camera.WorldToCamera, camera.Projection, camera.Transform.Position, target,
            camera.Background, camera.BackgroundColor, camera.PostProcessing && !camera.IsOrthographic);
        device.Draw(view, queue);
        DrawCanvasesInWorld(camera, target);
        device.Finish(view);
    }

    static void DrawShadows(Camera camera)
    {
        var sun = ShadowView.From(camera.Transform.Position);
        var frustum = new Frustum(sun.WorldToCamera * sun.Projection);
        shadowQueue.Begin(camera.Transform);
        foreach (var drawable in DrawableList.Items)
        {
            if (!drawable.CastShadows || (camera.CullingMask >> drawable.SceneObject.Layer & 1) == 0 || !frustum.Sees(drawable.Bounds))
                continue;
            drawable.Collect(shadowQueue);
        }
        shadowQueue.Sort();
        device.DrawShadows(sun, shadowQueue);
    }

    static bool HasScreenCamera(IReadOnlyList<Camera> cameras)
    {
        for (var i = 0; i < cameras.Count; i++)
            if (cameras[i].Target is null)
                return true;
        return false;
    }

    static void DrawOverlays(RenderTexture? target)
    {
        var toClip = Matrix4x4.CreateScale(2f / Screen.Width, 2f / Screen.Height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);
        var canvases = Canvas.All;
        for (var i = 0; i < canvases.Count; i++)
            if (canvases[i] is { Overlay: true, IsRoot: true } canvas)
                device.Draw(canvas.GetPicture(), toClip, target, testsDepth: false);
    }

    /// <summary>Signs and labels that stand in the scene, behind what is nearer.</summary>
    static void DrawCanvasesInWorld(Camera camera, RenderTexture? target)
    {
        var canvases = Canvas.All;
        for (var i = 0; i < canvases.Count; i++)
            if (canvases[i] is { Overlay: false, IsRoot: true } canvas && (camera.CullingMask >> canvas.SceneObject.Layer & 1) != 0)
                device.Draw(canvas.GetPicture(), canvas.Transform.LocalToWorld * camera.ViewProjection, target, testsDepth: true);
    }
}
