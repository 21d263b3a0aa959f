using System.Collections;

namespace Tamberlyn.Engine;

public static partial class DriveCommands
{
    static Func<IEnumerator> ReadScreenshot(DriveLine line)
    {
        var file = line.Word(1);
        return () => TakeScreenshot(file);
    }

    /// <summary>Saves a screenshot. Fails if it has a single color, which means that nothing was drawn.</summary>
    static IEnumerator TakeScreenshot(string file)
    {
        if (App.IsHeadless)
            throw new DriveException("a screenshot needs a window");
        yield return Engine.Wait.EndOfFrame;
        var screenshot = Screen.Capture();
        SafeFile.Write(file, screenshot.ToPng());
        var isBlank = !screenshot.Pixels.ContainsAnyExcept(screenshot.Pixels[0]);
        EngineObject.DestroyNow(screenshot);
        if (isBlank)
            throw new DriveException($"{file} is blank");
    }
}
