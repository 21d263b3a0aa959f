using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Draws all cameras and UI canvases. Before <see cref="Start"/>, calls succeed but draw nothing.
/// </summary>
public static class Renderer
{
    static readonly DrawQueue queue = new();
    static readonly DrawQueue shadowQueue = new();
    static IGraphicsDevice device = new NullDevice();

    /// <summary>True while a GPU device is active.</summary>
    public static bool IsRunning => device is not NullDevice;

    /// <inheritdoc cref="IGraphicsDevice.CountObjects"/>
    internal static int CountObjects() => device.CountObjects();

    /// <summary>Creates the graphics device for the calling thread's current GL context.</summary>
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

    /// <summary>Draws nothing any more, and makes no further call to the graphics driver. For when the driver can't be used.</summary>
    internal static void Abandon() => device = new NullDevice();

    /// <summary>Draws one frame to the back buffer, which the window presents. Nothing is drawn while nobody would see it.</summary>
    public static void DrawFrame()
    {
        if (!IsRunning)
            return;
        device.BeginFrame();
        if (App.IsFrameDrawn)
            DrawScreen();
        DebugLines.EndFrame();
    }

    static void DrawScreen()
    {
        var cameras = Camera.Active;
        if (!HasScreenCamera(cameras))
            device.Clear();
        for (var i = 0; i < cameras.Count; i++)
            Draw(cameras[i]);
        DrawOverlays(null);
    }

    internal static void Draw(Camera camera) => Draw(camera, camera.Target);

    internal static Texture2D ReadPixels(RenderTexture texture) => device.ReadPixels(texture);

    /// <summary>Takes a screenshot by redrawing the screen cameras and UI offscreen, so it works at any point in the frame.</summary>
    internal static Texture2D CaptureScreenshot()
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
        var screenshot = device.ReadPixels(target);
        EngineObject.DestroyNow(target);
        return screenshot;
    }

    /// <summary>Culls the drawables for a camera and fills the queue in sorted order.</summary>
    internal static void CollectDraws(Camera camera, DrawQueue drawQueue)
    {
        var frustum = new Frustum(camera.ViewProjection);
        var mask = camera.CullingMask;
        drawQueue.Begin(camera.Transform);
        drawQueue.IsHidden = camera.IsOrthographic ? null : camera.IsHidden;
        foreach (var drawable in DrawableList.Items)
        {
            if (drawable.IsOccluded && camera.IsMain || (mask >> drawable.SceneObject.Layer & 1) == 0)
                continue;
            var bounds = drawable.Bounds;
            if (!frustum.Intersects(bounds))
                continue;
            drawQueue.SetSortPosition(bounds.Center);
            drawQueue.ReceivesShadows = drawable.ReceiveShadows;
            drawable.CollectDraws(drawQueue);
        }
        DebugLines.CollectDraws(drawQueue);
        drawQueue.Sort();
    }

    static void Draw(Camera camera, RenderTexture? target)
    {
        if (!IsRunning)
            return;
        if (camera.IsMain && ShadowView.Strength > 0)
            DrawShadows(camera);
        CollectDraws(camera, queue);
        var view = new RenderView(camera.WorldToCamera, camera.Projection, camera.Transform.Position, target,
            camera.Background, camera.BackgroundColor, camera.PostProcessing && !camera.IsOrthographic);
        device.Draw(view, queue);
        DrawWorldCanvases(camera, target);
        device.EndView(view);
    }

    static void DrawShadows(Camera camera)
    {
        var sun = ShadowView.From(camera.Transform.Position);
        var frustum = new Frustum(sun.WorldToCamera * sun.Projection);
        var mask = camera.CullingMask | camera.ShadowOnlyMask;
        shadowQueue.Begin(camera.Transform);
        foreach (var drawable in DrawableList.Items)
        {
            if (!drawable.CastShadows || (mask >> drawable.SceneObject.Layer & 1) == 0 || !frustum.Intersects(drawable.Bounds))
                continue;
            drawable.CollectDraws(shadowQueue);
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
                device.Draw(canvas.GetDrawList(), toClip, target, testsDepth: false);
    }

    /// <summary>Draws world-space canvases, such as signs and labels, with depth testing.</summary>
    static void DrawWorldCanvases(Camera camera, RenderTexture? target)
    {
        var canvases = Canvas.All;
        var viewProjection = camera.ViewProjection;
        var frustum = new Frustum(viewProjection);
        for (var i = 0; i < canvases.Count; i++)
        {
            if (canvases[i] is not { Overlay: false, IsRoot: true } canvas || (camera.CullingMask >> canvas.SceneObject.Layer & 1) == 0)
                continue;
            var (drawList, toWorld) = (canvas.GetDrawList(), canvas.Transform.LocalToWorld);
            if (!drawList.Vertices.IsEmpty && frustum.Intersects(drawList.Bounds.Transform(toWorld)))
                device.Draw(drawList, toWorld * viewProjection, target, testsDepth: true);
        }
    }
}
