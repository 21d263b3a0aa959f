using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>
/// The commands of a drive: the engine's own, and those that the game registers. Each parses its line up front, so syntax errors are found
/// before the run, and returns what to run. A step fails by throwing <see cref="DriveException"/>.
/// </summary>
public static partial class DriveCommands
{
    static readonly Dictionary<string, (string Usage, Func<DriveLine, Func<IEnumerator>> Read)> commands = new()
    {
        ["wait"] = ("wait SECONDS", ReadWait),
        ["wait-for"] = ($"wait-for {DriveCondition.Usage}", ReadWaitFor),
        ["key"] = ("key NAME [SECONDS], with Control+ and the like before the name", ReadKey),
        ["type"] = ("type \"TEXT\"", ReadType),
        ["click"] = ("click [\"CAPTION\" | object NAME | X Y] [left|right|middle]", ReadClick),
        ["drag"] = ("drag FROM TO [SECONDS [BUTTON]], with targets as for click", ReadDrag),
        ["mouse"] = ("mouse \"CAPTION\" | object NAME | X Y", ReadMouse),
        ["look"] = ("look RIGHT UP [SECONDS]", ReadLook),
        ["hold"] = ("hold left|right|middle SECONDS", ReadHold),
        ["press"] = ("press left|right|middle|KEY", static line => ReadButtonChange(line, isDown: true)),
        ["release"] = ("release left|right|middle|KEY", static line => ReadButtonChange(line, isDown: false)),
        ["wheel"] = ("wheel NOTCHES", ReadWheel),
        ["screenshot"] = ("screenshot FILE.png", ReadScreenshot),
        ["expect"] = ($"expect {DriveCondition.Usage}", ReadExpect),
        ["print"] = ("print VALUE", ReadPrint),
        ["quit"] = ("quit", static _ => Quit),
    };

    /// <summary>Adds a command that runs as a coroutine. The first word of the usage, such as "teleport X Y Z", is its name.</summary>
    public static void Register(string usage, Func<DriveLine, Func<IEnumerator>> read) => commands.Add(usage.Split(' ')[0], (usage, read));

    /// <summary>Adds a command that completes within the frame.</summary>
    public static void RegisterAction(string usage, Func<DriveLine, Action> read) => Register(usage, line =>
    {
        var action = read(line);
        return () => RunOnce(action);
    });

    internal static Func<IEnumerator> Read(DriveLine line)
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
        var findMismatch = DriveCondition.Read(line.Slice(1, line.Count));
        return WaitUntilTrue;

        IEnumerator WaitUntilTrue()
        {
            while ((line.Status = findMismatch()) is not null)
                yield return null;
        }
    }

    static Func<IEnumerator> ReadExpect(DriveLine line)
    {
        var findMismatch = DriveCondition.Read(line.Slice(1, line.Count));
        return () => RunOnce(() =>
        {
            if (findMismatch() is { } mismatch)
                throw new DriveException(mismatch);
        });
    }

    static Func<IEnumerator> ReadPrint(DriveLine line)
    {
        var value = DriveValues.Read(line.Slice(1, line.Count));
        return Print;

        IEnumerator Print()
        {
            yield return new DriveOutput(value());
        }
    }

    static IEnumerator Wait(float seconds)
    {
        yield return Engine.Wait.UnscaledSeconds(seconds);
    }

    static IEnumerator RunOnce(Action action)
    {
        action();
        yield break;
    }

    static IEnumerator Quit()
    {
        App.Quit();
        while (!App.IsQuitting)
            yield return null;
    }
}
