using System.Collections;

namespace Tamberlyn.Engine;

static partial class DriveCommands
{
    static Func<IEnumerator> ReadPicture(DriveLine line)
    {
        var file = line.Word(1);
        return () => TakePicture(file);
    }

    /// <summary>Saves what the window shows. A picture of one colour means that nothing was drawn, which is a failure.</summary>
    static IEnumerator TakePicture(string file)
    {
        if (App.IsHeadless)
            throw new DriveException("there is no picture without a window");
        yield return Engine.Wait.EndOfFrame;
        var picture = Screen.Capture();
        SafeFile.Write(file, picture.ToPng());
        var isBlank = IsBlank(picture);
        EngineObject.DestroyNow(picture);
        if (isBlank)
            throw new DriveException($"{file} is blank");
    }

    static bool IsBlank(Texture2D picture)
    {
        var pixels = picture.GetPixels(0, 0, picture.Width, picture.Height);
        return !pixels.AsSpan().ContainsAnyExcept(pixels[0]);
    }
}
