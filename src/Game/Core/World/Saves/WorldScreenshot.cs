using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Captures the screenshot shown as a thumbnail in the world list.</summary>
static class WorldScreenshot
{
    const int Width = 256;
    const int Height = 144;

    /// <summary>More than any thumbnail of that size takes.</summary>
    const int MaxBytes = 1 << 20;

    public static string GetPath(string worldName) => WorldSaveUtil.GetPath(worldName, ".png");

    /// <summary>Renders one frame without UI and hands, and saves it next to the world's files. Errors are logged, not thrown.</summary>
    public static IEnumerator Capture(string worldName)
    {
        var overlays = Canvas.All.Where(static canvas => canvas.Overlay).ToArray();
        foreach (var overlay in overlays)
            overlay.Enabled = false;
        var cameras = LocalPlayer.Instance?.cameras;
        var showsHands = cameras?.ShowsHands == true;
        if (showsHands)
            cameras!.ShowsHands = false;
        yield return Wait.EndOfFrame;
        Texture2D? screenshot = null;
        try
        {
            screenshot = Screen.Capture();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        foreach (var overlay in overlays)
            if (overlay.Exists())
                overlay.Enabled = true;
        if (showsHands && LocalPlayer.Instance is not null)
            cameras!.ShowsHands = true;
        if (screenshot is not null)
            yield return TaskProxy.Run(() => Save(screenshot, GetPath(worldName)));
    }

    /// <summary>Null if the file is missing or damaged.</summary>
    public static Texture2D? GetWorldImage(string worldName)
    {
        try
        {
            return RecordFile.IsRegular(GetPath(worldName), MaxBytes) ? Texture2D.FromPng(File.ReadAllBytes(GetPath(worldName)), maxSize: Width) : null;
        }
        catch (Exception error) when (error is InvalidDataException || WorldSaveUtil.IsFileError(error))
        {
            return null;
        }
    }

    static void Save(Texture2D screenshot, string path)
    {
        try
        {
            WorldSaveUtil.Write(path, screenshot.Scaled(Width, Height).ToPng());
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            Log.Warning($"The world's thumbnail could not be saved: {error.Message}");
        }
    }
}
