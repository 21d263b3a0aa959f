using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Captures the screenshot shown as a thumbnail in the world list.</summary>
static class WorldPicture
{
    const int Width = 256;
    const int Height = 144;

    public static string PathOf(string worldName) => Path.Combine(App.PersistentPath, "Save", WorldFileName.Of(worldName) + ".png");

    /// <summary>Renders one frame without UI and saves it next to the world's files. Errors are logged, not thrown.</summary>
    public static IEnumerator Take(string worldName)
    {
        var screens = Canvas.All.Where(static canvas => canvas.Overlay).ToArray();
        foreach (var screen in screens)
            screen.Enabled = false;
        yield return Wait.EndOfFrame;
        Texture2D? picture = null;
        try
        {
            picture = Screen.Capture();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        foreach (var screen in screens)
            if (screen.Exists())
                screen.Enabled = true;
        if (picture is not null)
            TaskProxy.Run(() => SafeFile.Write(PathOf(worldName), picture.Scaled(Width, Height).ToPng())).Forget();
    }
}
