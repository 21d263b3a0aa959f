namespace Tamberlyn.Game;

/// <summary>The commands for the clock, the game mode and the display.</summary>
public static partial class ConsoleManager
{
    static LightDayNight Clock => LightDayNight.Instance!;

    /// <summary>The argument is a fraction of the day; whole days are dropped.</summary>
    static void SetTime(string[] words)
    {
        if (!TryParseFloat(words[1], out var time))
            return;
        Clock.SetTime(time - MathF.Floor(time));
        Print($"Set time to {words[1]}");
    }

    static void SetTimeSpeed(string[] words)
    {
        if (!TryParseFloat(words[1], out var speed))
            return;
        Clock.SetTimeSpeed(speed);
        Print($"Set time speed to {words[1]}");
    }

    static void SetTimeOfDay(Action setTime, TextSource answer)
    {
        setTime();
        Print(answer(LocalizationManager.GetLocalizeData()));
    }

    static void PassTime(string[] words)
    {
        if (!TryParseInt(words[1], out var hours))
            Print("Wrong format: pass_time time_in_hours");
        // The line is repeated on the master, which raises the hour events for all.
        else if (!NetworkManager.IsClient)
            Clock.PassTime(hours);
    }

    static void SetGameMode(string[] words)
    {
        if (!TryParseInt(words[1], out var number) || number is < (int)WorldMode.Survival or > (int)WorldMode.Battle)
            return;
        WorldEntity.Instance!.ChangeWorldMode((WorldMode)number);
        Print($"Set game mode to: {(WorldMode)number}");
    }

    static void SetViewDistance(string[] words)
    {
        if (!TryParseInt(words[1], out var chunks))
            return;
        // With 1, the chunks at the corners of the player's own one would never be generated.
        SettingsManager.SaveViewDistance(Math.Clamp(chunks, 2, (int)ChunkSphere.MaxRadius));
        WorldEntity.Instance!.RedrawWorld();
    }

    static void ShowDevice() => Local.playerInterface.ShowToolTip($"GraphicsAPI: OpenGL Device: {SystemInfo.GpuName}");
}
