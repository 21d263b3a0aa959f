using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>The commands of a drive file. Each parses its line up front, so syntax errors are found before the run, and returns the coroutine to run.</summary>
static partial class DriveCommands
{
    static readonly Dictionary<string, (string Usage, Func<DriveLine, Func<IEnumerator>> Read)> commands = new()
    {
        ["wait"] = ("wait SECONDS", ReadWait),
        ["wait-for"] = ("wait-for \"TEXT\" | wait-for scene NAME", ReadWaitFor),
        ["key"] = ("key NAME [SECONDS], with Control+ and the like before the name", ReadKey),
        ["type"] = ("type \"TEXT\"", ReadType),
        ["click"] = ("click \"CAPTION\" | click X Y, then right or middle for another button", ReadClick),
        ["drag"] = ("drag X Y TO-X TO-Y [SECONDS [BUTTON]]", ReadDrag),
        ["mouse"] = ("mouse X Y", ReadMouse),
        ["look"] = ("look RIGHT UP [SECONDS]", ReadLook),
        ["hold"] = ("hold left|right|middle SECONDS", ReadHold),
        ["wheel"] = ("wheel NOTCHES", ReadWheel),
        ["screenshot"] = ("screenshot FILE.png", ReadScreenshot),
        ["expect"] = ("expect \"TEXT\" | expect no \"TEXT\" | expect scene NAME", ReadExpect),
        ["quit"] = ("quit", static _ => Quit),
    };

    public static Func<IEnumerator> Read(DriveLine line)
    {
        if (!commands.TryGetValue(line.Word(0), out var command))
            throw line.Error($"there is no '{line.Word(0)}'; there are {string.Join(", ", commands.Keys)}");
        try
        {
            return command.Read(line);
        }
        catch (DriveException error)
        {
            throw new DriveException($"{error.Message} ({command.Usage})");
        }
    }

    static Func<IEnumerator> ReadWait(DriveLine line)
    {
        var seconds = line.Number(1);
        return () => Wait(seconds);
    }

    static Func<IEnumerator> ReadWaitFor(DriveLine line)
    {
        var isTrue = ReadCondition(line, 1, out _);
        return () => WaitUntil(isTrue);
    }

    static Func<IEnumerator> ReadExpect(DriveLine line)
    {
        var isTrue = ReadCondition(line, 1, out var text);
        return () => Expect(isTrue, text);
    }

    static Func<bool> ReadCondition(DriveLine line, int index, out string text)
    {
        var word = line.Word(index);
        text = $"\"{word}\"";
        if (line.IsQuoted(index))
            return () => Captions.Find(word) is not null;
        var value = line.Word(index + 1);
        text = $"{word} \"{value}\"";
        return word switch
        {
            "scene" => () => Scene.Active.Name == value,
            "no" => () => Captions.Find(value) is null,
            _ => throw line.Error($"'{word}' is nothing to look for"),
        };
    }

    static IEnumerator Wait(float seconds)
    {
        yield return Engine.Wait.Seconds(seconds);
    }

    static IEnumerator WaitUntil(Func<bool> isTrue)
    {
        while (!isTrue())
            yield return null;
    }

    static IEnumerator Expect(Func<bool> isTrue, string text)
    {
        if (!isTrue())
            throw new DriveException($"expected {text}");
        yield break;
    }

    static IEnumerator Quit()
    {
        App.Quit();
        while (!App.IsQuitting)
            yield return null;
    }
}
