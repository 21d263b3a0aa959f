using System.Collections;
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>
/// Plays with keys, mouse and console commands that it chooses at random, on whatever screen is open. Each step is a drive line, and is logged
/// before it runs, so that a failure can be traced and repeated.
/// </summary>
sealed class RandomPlayer(int seed)
{
    /// <summary>In canvas units; wider elements are mostly backdrops, and get fewer clicks.</summary>
    const float MaxControlWidth = 900;

    public const string LogPrefix = "[Random] ";

    /// <summary>It would erase the settings that the test has made.</summary>
    const string AvoidedControl = "ResetProgress";

    /// <summary>Banned players could not come back, and the river switch changes how the rest of the world is generated.</summary>
    static readonly string[] avoidedCommands = ["ban", "SaveWithoutRivers"];

    static readonly string[] movementKeys = ["W", "W", "W", "A", "S", "D", "Space", "Control", "E", "Q"];

    /// <summary>They open windows or change how the player moves and sees.</summary>
    static readonly string[] screenKeys = ["I", "J", "U", "P", "M", "K", "L", "N", "X", "T", "O", "Tab", "Escape", "C", "R", "F", "G", "Z", "H", "Enter", "Digit0"];

    static readonly string[] texts = ["hello", "a:b", "<b>bold", "{0}", "-1", "99999999999", "0.5", "ё Ж 日本 🙂", "\"\\", "x x x x x x x x x x x x x x x x x x x x x x x x", "/", "help"];

    static readonly string[] consoleArguments = ["0", "1", "2", "7", "40", "100", "255", "256", "-1", "2147483647", "0.25", "1.5", "true", "1,2,3", "100,90,100", "?", "nobody"];

    readonly Random random = new(seed);
    bool isPointerFreed;
    bool isNewItemHeld;

    /// <summary>Runs until the time is up or another scene is loaded. Meanwhile, buttons can neither quit the game nor open web pages.</summary>
    public IEnumerator Play(float seconds)
    {
        var launcher = WebUtil.Launcher;
        WebUtil.Launcher = static _ => { };
        App.QuitRequested += RefuseToQuit;
        var scene = Scene.Active;
        for (var end = Time.UnscaledNow + seconds; Time.UnscaledNow < end && Scene.Active == scene;)
        {
            var line = ChooseLine();
            Log.Info($"{LogPrefix}{line}");
            var run = new DriveRun(DriveFile.Parse("random", line), static (_, _) => { });
            yield return run.Execute();
            if (run.Error is { } error)
                throw new DriveException($"{line}: {error}");
        }
        Input.FeedKey(Key.LeftAlt, false);
        App.QuitRequested -= RefuseToQuit;
        WebUtil.Launcher = launcher;
    }

    string ChooseLine()
    {
        if (EventSystem.IsTyping && random.Next(2) == 0)
            return random.Next(3) == 0 ? "key Enter" : $"type {Quote(Choose(texts))}";
        if (isPointerFreed && random.Next(5) == 0)
            return FreePointer(false);
        return Input.CursorLock && PlayerEntity.Instance.Exists() ? ChooseAction() : ChooseScreenInput();
    }

    /// <summary>Holds the key that frees the pointer for the HUD's buttons.</summary>
    string FreePointer(bool isFreed)
    {
        isPointerFreed = isFreed;
        return isFreed ? "press Alt" : "release Alt";
    }

    /// <summary>While the player controls the figure.</summary>
    string ChooseAction()
    {
        if (isNewItemHeld)
        {
            isNewItemHeld = false;
            return random.Next(3) switch { 0 => $"hold right {Seconds(2)}", 1 => $"hold left {Seconds(1)}", _ => "click right" };
        }
        return random.Next(100) switch
        {
            < 12 => $"key {Choose(movementKeys)} {Seconds(1)}",
            < 22 => $"look {random.Next(-900, 900)} {random.Next(-300, 300)} {Seconds(0.2)}",
            < 32 => $"aim ~{random.Next(-2, 3)} ~{random.Next(-1, 2)} ~{random.Next(-2, 3)}",
            < 38 => $"hold {(random.Next(3) == 0 ? "right" : "left")} {Seconds(1)}",
            < 46 => "click right",
            < 49 => $"key Digit{random.Next(1, 7)}",
            < 52 => FreePointer(true),
            < 65 => $"key {Choose(screenKeys)}",
            < 70 => $"key {ChooseKey()}",
            < 86 => GiveItem(),
            < 88 => $"spawn {Choose(CreatureDataBase.All.ToArray()).Name} ~{random.Next(-5, 6)} ~1 ~{random.Next(-5, 6)}",
            < 90 when VehicleDatabase.GetInitializedVehicles() is { Count: > 0 } vehicles && random.Next(2) == 0 => $"vehicle {Choose(vehicles).id} ~2 ~1 ~",
            < 90 => $"villager {Choose(CharacterDataBase.All.ToArray()).Name} ~{random.Next(-5, 6)} ~1 ~{random.Next(-5, 6)}",
            _ => $"console {Quote(ChooseCommand())}",
        };
    }

    /// <summary>The next action uses it.</summary>
    string GiveItem()
    {
        isNewItemHeld = true;
        var data = random.Next(2) == 0 ? (BaseData)Choose(DefinitionLibrary.Instance.Items.ToArray()) : Choose(DefinitionLibrary.Instance.Blocks.ToArray());
        return $"give {data.Name} {random.Next(1, 20)}";
    }

    /// <summary>While the pointer is free.</summary>
    string ChooseScreenInput()
    {
        var roll = random.Next(100);
        if (roll < 8)
            return "key Escape";
        if (roll < 12)
            return $"key {ChooseKey()}";
        if (roll < 16)
            return $"wheel {random.Next(-5, 6)}";
        if (FindControl() is not { } control)
            return "wait 0.2";
        return roll < 28 && FindControl() is { } target ? $"drag {control} {target} 0.2" : $"click {control}{(roll > 88 ? " right" : "")}";
    }

    /// <summary>The center of a UI element that would receive a click, in screenshot pixels.</summary>
    string? FindControl()
    {
        var graphics = SceneObject.FindAll<Graphic>().Where(graphic => graphic is { IsActiveAndEnabled: true, RaycastTarget: true }
            && (graphic.Rect.Width < MaxControlWidth || random.Next(10) == 0)).ToArray();
        random.Shuffle(graphics);
        foreach (var graphic in graphics)
        {
            var center = graphic.Rect.ScreenCenter;
            if (center.X >= 0 && center.Y >= 0 && center.X < Screen.Width && center.Y < Screen.Height
                && EventSystem.RaycastAll(center) is [var front, ..] && front.Transform.IsSelfOrDescendantOf(graphic.Transform) && front.SceneObject.Name != AvoidedControl)
                return string.Create(CultureInfo.InvariantCulture, $"{center.X:0} {Screen.Height - center.Y:0}");
        }
        return null;
    }

    static bool RefuseToQuit() => false;

    string ChooseKey()
    {
        var key = (Key)random.Next(1, (int)Key.PadPeriod);
        return key is Key.LeftCommand or Key.RightCommand ? nameof(Key.Tab) : $"{key}";
    }

    string ChooseCommand()
    {
        var command = Choose(ConsoleManager.Commands.Keys.Except(avoidedCommands).ToArray());
        var arguments = Enumerable.Range(0, random.Next(4)).Select(_ => random.Next(4) == 0 ? Choose(PlayerEntity.All).Nickname : Choose(consoleArguments));
        return string.Join(' ', arguments.Prepend(command));
    }

    static string Quote(string text) => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"")}\"";

    T Choose<T>(IReadOnlyList<T> values) => values[random.Next(values.Count)];

    string Seconds(double max) => (random.NextDouble() * max).ToString("0.00", CultureInfo.InvariantCulture);
}
