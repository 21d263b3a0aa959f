/*
 * Moves the landscape camera and measures the frame time of each view. Build creates the camera
 * and shows the first view; after that OnFrame reads keys and mouse, and a number key calls Show.
 * Show sets position, light and fog directly but puts the direction into lookAngles, which OnFrame
 * turns into the rotation every frame. It also logs the averages for the view being left and
 * restarts the counters.
 */
using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>The camera of the landscape scene: preset viewpoints, each with its own lighting.</summary>
sealed class LandscapeViews : Component
{
    static readonly View[] views =
    [
        new(new(116, 76, 108), new(24, 18), Lighting.Noon),
        new(new(116, 76, 108), new(24, 18), Lighting.Dusk),
        new(new(122, 71, 114), new(20, 4), Lighting.Night),
        new(new(151.5f, 39.6f, 150), new(4, 2), Lighting.Noon),
        new(new(96, 58, 106), new(20, -8), Lighting.Noon, IsUnderWater: true),
        new(new(127.5f, 70.6f, 119), new(12, 10), Lighting.Noon),
        new(new(70, 118, 60), new(45, 26), Lighting.Noon),
        new(new(130, 71, 128.6f), new(-150, 12), Lighting.Night),
        new(new(112, 67.2f, 111), new(-80, 14), Lighting.Noon),
        new(LandscapeShowroom.Origin + new Vector3(-8, 6, -6), new(0, 30), Lighting.Noon),
    ];

    /// <summary>
    /// X is the yaw and Y the pitch, in degrees; Transform.Euler takes them the other way round.
    /// </summary>
    Vector2 lookAngles;
    int frames;
    double startTime;
    TimeSpan startCpuTime;

    static Process Process => Process.GetCurrentProcess();

    readonly record struct View(Vector3 Position, Vector2 LookAngles, Lighting Lighting, bool IsUnderWater = false);

    /// <summary>The sun and sky settings for one time of day.</summary>
    sealed record Lighting(float Intensity, Vector3 SunDirection, Color SunColor, Color AmbientColor, Color SkyColor, Color HorizonColor)
    {
        public static readonly Lighting Noon = new(1, new(0.45f, 0.8f, -0.35f), new(1, 0.96f, 0.86f), new(0.66f, 0.74f, 0.88f), new(0.27f, 0.52f, 0.86f), new(0.72f, 0.84f, 0.94f));
        public static readonly Lighting Dusk = new(0.62f, new(-0.7f, 0.12f, 0.6f), new(1, 0.72f, 0.48f), new(0.56f, 0.56f, 0.78f), new(0.25f, 0.3f, 0.56f), new(0.86f, 0.58f, 0.44f));
        public static readonly Lighting Night = new(0.2f, new(0.3f, 0.7f, 0.3f), new(0.62f, 0.74f, 1), new(0.4f, 0.5f, 0.8f), new(0.02f, 0.035f, 0.09f), new(0.05f, 0.08f, 0.16f));
    }

    public static void Build()
    {
        var holder = new SceneObject("Camera");
        var camera = holder.Add<Camera>();
        (camera.IsMain, camera.FarPlane) = (true, 400);
        holder.Add<LandscapeViews>().Show(views[0]);
    }

    protected override void OnFrame()
    {
        frames++;
        // Indexes 0 to 8 are the keys 1 to 9 and index 9 is the key 0, so the array's order
        // decides the keys.
        for (var i = 0; i < views.Length; i++)
            if (Input.KeyDown(i == 9 ? Key.Digit0 : Key.Digit1 + i))
                Show(views[i]);
        if (Input.GetMouse(1))
            lookAngles += new Vector2(Input.Axis("Mouse X"), -Input.Axis("Mouse Y")) * 3;
        // Stopping at 89 degrees keeps the camera from looking straight up or down.
        Transform.Euler = new Vector3(Math.Clamp(lookAngles.Y, -89, 89), lookAngles.X, 0);
        Transform.Position += (Transform.Right * Input.Axis("Horizontal") + Transform.Forward * Input.Axis("Vertical")) * (12 * Time.Delta);
    }

    void Show(View view)
    {
        // Averages over the frames since the last Show: 200 frames in 2 s log 10.0 ms. The CPU
        // time adds up all threads, so it can exceed the frame time. The call from Build has no
        // frames behind it and logs nothing.
        if (frames > 5)
            Log.Info($"{(Time.RealTimeSeconds - startTime) * 1000 / frames:0.0} ms per frame, {(Process.TotalProcessorTime - startCpuTime).TotalMilliseconds / frames:0.0} ms CPU time");
        (frames, startTime, startCpuTime) = (0, Time.RealTimeSeconds, Process.TotalProcessorTime);
        Transform.Position = view.Position;
        lookAngles = view.LookAngles;
        var lighting = view.Lighting;
        ShaderGlobals.SetFloat("_SunLightIntensity", lighting.Intensity);
        RenderSettings.SunDirection = Vector3.Normalize(lighting.SunDirection);
        (RenderSettings.SunColor, RenderSettings.AmbientColor) = (lighting.SunColor, lighting.AmbientColor);
        (RenderSettings.SkyColor, RenderSettings.HorizonColor) = (lighting.SkyColor, lighting.HorizonColor);
        (RenderSettings.FogStart, RenderSettings.FogEnd) = (90, 150);
        // The normal sky and fog are written first in every case, so leaving the underwater view
        // restores them.
        if (!view.IsUnderWater)
            return;
        RenderSettings.SkyColor = RenderSettings.HorizonColor = new Color(0.06f, 0.25f, 0.42f);
        (RenderSettings.FogStart, RenderSettings.FogEnd) = (0, 28);
    }
}
