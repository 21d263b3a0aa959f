/*
 * Starts the game once with a temporary data folder and takes shots one by one. Take applies the
 * settings of a shot, enters its world, passes the session to the shot's Run callback and goes
 * back to the lobby, where the next shot begins. The callback calls Capture, or Render and then
 * Save, which rely on the current shot and on the camera that EnterWorld creates for each world.
 * Frames run only when this class asks for them, so waiting means running frames in RunUntil until
 * a condition holds.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Runs the real game and captures it through a free camera, without the UI and the first-person hand.</summary>
sealed class ScreenshotSession : IDisposable
{
    const int JpegQuality = 80;
    const double TimeoutSeconds = 180;

    readonly string outputFolder;
    readonly string dataFolder = Directory.CreateTempSubdirectory("world-images").FullName;
    /// <summary>
    /// Set at the start of Take; EnterWorld, Capture and Save read it, so they work only during a
    /// shot.
    /// </summary>
    Shot shot = null!;

    public ScreenshotSession(string outputFolder)
    {
        this.outputFolder = outputFolder;
        App.Start(new EngineOptions { Name = "Tamberlyn", Width = 1920, Height = 1080, DataFolder = dataFolder });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        GameStart.Begin(null);
        WaitForLobby();
    }

    /// <summary>Enabled only while capturing, because drawing would slow down the loading of chunks.</summary>
    public Camera Camera { get; private set; } = null!;

    static bool IsLoadingScreenShown => LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true };

    public void Take(Shot next)
    {
        shot = next;
        SettingsManager.Quality = 2;
        SettingsManager.ViewDistance = shot.ViewDistance;
        SettingsManager.IsShadowsEnabled = SettingsManager.IsPostProcessEnabled = shot.UsesEffects;
        SettingsManager.IsDepthEnabled = false;
        SettingsManager.Save();
        if (shot.TexturePack != BlockTextureManager.DEFAULT_TEXTURE_PACK_NAME)
            BlockTextureManager.SetTexturePack(shot.TexturePack);
        EnterWorld();
        shot.Run(this);
        // Not awaited: the frames that WaitForLobby runs let it finish.
        GameManager.QuitToMainMenu().Forget();
        WaitForLobby();
        if (shot.TexturePack != BlockTextureManager.DEFAULT_TEXTURE_PACK_NAME)
            BlockTextureManager.ReapplyActiveTexturePack();
    }

    /// <summary>Moves the player and the camera, and waits for the chunks in view.</summary>
    public void MoveTo(Vector3 eye)
    {
        // Render compares the wanted eye with this position, so the camera has to move together
        // with the player.
        Camera.Transform.Position = eye;
        // The player looks straight up, so that no block is highlighted.
        LocalPlayer.Instance!.PerformTeleport(eye, new Vector2(0, 90));
        RunUntil(static () => !LocalPlayer.Instance!.NeedTeleport);
        WaitForChunks();
    }

    /// <summary>Saves a JPEG named after the shot, plus the suffix.</summary>
    public void Capture(Vector3 eye, Vector3 target, float hour, string suffix = "")
    {
        using var screenshot = Render(eye, target, hour);
        // Keeps the 16:9 shape of the rendered frame: a width of 1280 gives a height of 720, and
        // 512 gives 288.
        using var scaled = screenshot.Resize(new SKImageInfo(shot.Width, shot.Width * 9 / 16), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        Save(scaled, suffix + ".jpg", SKEncodedImageFormat.Jpeg);
    }

    public SKBitmap Render(Vector3 eye, Vector3 target, float hour)
    {
        // A second picture from the same eye skips the teleport and the wait for chunks, so only
        // the first one pays for them.
        if (eye != Camera.Transform.Position)
            MoveTo(eye);
        Camera.Transform.Rotation = Angles.LookRotation(target - eye, Vector3.UnitY);
        // SetTime takes the fraction of a day, so 18 becomes 0.75. EnterWorld has stopped the
        // clock, so the hour stays while the frames below run.
        LightDayNight.Instance!.SetTime(hour / 24);
        foreach (var canvas in Canvas.All.ToArray())
            canvas.SceneObject.SetActive(false);
        RunFor(0.2);
        Camera.Enabled = true;
        // The fog depends on where the main camera is, and fades in over a moment in caves.
        Camera.CullingMask = 0;
        // Workers model the distant buildings around the main camera.
        RunFor(1);
        for (var i = 0; i < 6; i++)
            App.RunFrame(0.3);
        // Up to here the camera was on but drew no layers. Now it takes over the layers of the
        // player's camera, while the camera for the hands gets none.
        Camera.CullingMask = LocalPlayer.Instance!.camera!.CullingMask;
        LocalPlayer.Instance!.handsCamera!.CullingMask = 0;
        var png = Screen.Capture().ToPng();
        Camera.Enabled = false;
        return SKBitmap.Decode(png);
    }

    public void Save(SKBitmap image, string suffix, SKEncodedImageFormat format)
    {
        // Shot names contain a folder, as in "Biomes/taiga", so the directory is taken from the
        // whole path and created if needed.
        var path = Path.Combine(outputFolder, shot.Name + suffix);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = File.Create(path);
        image.Encode(file, format, JpegQuality);
        Console.WriteLine($"Saved {path}");
    }

    public void Dispose()
    {
        // The game has to stop before its data folder is deleted.
        App.Stop();
        Directory.Delete(dataFolder, recursive: true);
    }

    void EnterWorld()
    {
        shot.OpenWorld();
        RunUntil(static () =>
        {
            // Repeated on each pass, because the player may not exist yet when the wait begins;
            // until then the assignment does nothing.
            LocalPlayer.Instance?.camera!.Enabled = false;
            return WorldEntity.IsGameReady && !IsLoadingScreenShown;
        });
        // Flying keeps the player at the height it is teleported to.
        LocalPlayer.Instance!.SetMoveStateFly();
        LightDayNight.Instance!.SetTimeSpeed(0);
        Camera = new SceneObject("ScreenshotSession camera").Add<Camera>();
        (Camera.Enabled, Camera.IsMain, Camera.PostProcessing, Camera.FieldOfView) = (false, true, true, 62);
    }

    static void WaitForChunks()
    {
        // Gives the game time to notice the new position, as the condition below could still be
        // true for the old one.
        RunFor(0.5);
        RunUntil(static () => WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork);
        RunFor(1);
    }

    static void WaitForLobby() => RunUntil(static () => LobbyScene.Instance is not null && !IsLoadingScreenShown);

    static void RunFor(double seconds)
    {
        var end = Time.NowExact + seconds;
        RunUntil(() => Time.NowExact >= end);
    }

    /// <summary>
    /// Checks the condition before running a frame, so one that already holds returns at once. A
    /// logged error or 180 seconds without success throws, which ends the whole run; RunFor is
    /// bound by the same limits.
    /// </summary>
    static void RunUntil(Func<bool> condition)
    {
        for (var deadline = Time.RealTimeSeconds + TimeoutSeconds; !condition(); Thread.Sleep(10))
        {
            if (Log.ErrorCount > 0)
                throw new InvalidOperationException("The game has logged an error");
            if (Time.RealTimeSeconds > deadline)
                throw new TimeoutException("The game did not reach the expected state");
            App.RunFrame();
        }
    }
}
