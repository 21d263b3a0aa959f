using System.Collections;

namespace Tamberlyn.Engine;

static partial class DriveCommands
{
    static Func<IEnumerator> ReadPicture(DriveLine line)
    {
        var file = line.Word(1);
        return () => TakePicture(file);
    }

    /// <summary>Saves a screenshot. Fails if it has a single color, which means that nothing was drawn.</summary>
    static IEnumerator TakePicture(string file)
    {
        if (App.IsHeadless)
            throw new DriveException("a screenshot needs a window");
        yield return Engine.Wait.EndOfFrame;
        var picture = Screen.Capture();
        SafeFile.Write(file, picture.ToPng());
        var isBlank = !picture.Pixels.ContainsAnyExcept(picture.Pixels[0]);
        EngineObject.DestroyNow(picture);
        if (isBlank)
            throw new DriveException($"{file} is blank");
    }
}
