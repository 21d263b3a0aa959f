/*
 * Checks by measurement that sounds come from the correct side, stop when their source is gone,
 * and don't exceed full scale. The first process writes an OpenAL configuration and starts itself
 * again with it; the second plays the scenes in a flat world. It goes from silence through single
 * blocks and a tornado, with music and ambience muted, to music with each of the biome's weathers.
 * For each scene, Record reads what OpenAL has meanwhile appended to the WAV file.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Plays the world's sounds at full volume into a WAV file, and prints the level of each channel and the peak for each scene.</summary>
static class SoundReport
{
    const string ConfigVariable = "ALSOFT_CONF";
    const string MixFile = "out/mix.wav";

    /// <summary>Bytes of one stereo frame of 32-bit floats. Samples are floats so that peaks above 1 show.</summary>
    const int FrameBytes = 8;

    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(ConfigVariable) is null)
        {
            RunWithFileOutput();
            return;
        }
        PlayReport.Start("seed=1 size=Small biome=Steppe type=Flat bare=true", hasDriver: false);
        var player = DriveArguments.PlayerCell with { X = 100, Z = 100 };
        PlayerEntity.Instance!.TeleportPlayerLPC(player, Vector2.Zero);
        SetVolumes(background: 0);
        PlayReport.Play(3);
        // The baseline with which the later recordings, made after a source is removed, can be
        // compared.
        Record("Nothing");
        // The number is the distance along x from the player; negative means left. Each block is
        // removed before the next is placed, so one source sounds at a time.
        foreach (var (block, side) in (ReadOnlySpan<(string, int)>)[("bonfire", -3), ("torch", 2), ("dynamiteTriggered", -2)])
        {
            var cell = player + new Vector3Int(side, 0, 0);
            NetworkManager.SendUpdateBlockOthers(cell, 4, (ushort)DriveArguments.FindBlock(block).id, dropReplaced: false);
            Record($"{block} on the {(side < 0 ? "left" : "right")}");
            NetworkManager.SendUpdateBlockOthers(cell, 0, BlockDataBase.AirID, dropReplaced: false);
        }
        Record("Blocks removed");

        var weathers = WorldEntity.Instance!.biome!.generalWeather;
        // Relies on the last weather in the biome's list having tornado data.
        WeatherSystem.SpawnTornado(weathers[^1].tornadoData!, new Vector2(player.X + 25, player.Z));
        Record("Tornado on the right");
        WeatherSystem.DespawnTornados();
        Record("Tornado gone");

        SetVolumes(background: 1);
        Record("Music and forest");
        foreach (var (index, weather) in weathers.Index())
        {
            // Takes the position in the biome's list, so the list has to be enumerated unfiltered
            // and in order.
            WeatherSystem.Instance!.SetGeneralWeatherManually(index);
            Record($"Music and {weather.Name}", seconds: 6);
        }
        WeatherSystem.Instance!.SetGeneralWeatherManually(WeatherInstance.Clear);
        // Gives the last weather time to fade before the recording that should be clear.
        PlayReport.Play(6);
        Record("Clear again");
        App.Stop();
    }

    /// <summary>OpenAL reads its configuration from the native environment, which only a new process can be given.</summary>
    static void RunWithFileOutput()
    {
        Directory.CreateDirectory("out");
        // Without the limiter, samples above 1 reach the file and can be reported as clipping.
        // Stereo and float32 make up the 8 bytes of FrameBytes.
        File.WriteAllText("out/mix.conf", $"drivers=wave\nchannels=stereo\nstereo-encoding=basic\nsample-type=float32\noutput-limiter=false\n[wave]\nfile={MixFile}\n");
        var start = new ProcessStartInfo("dotnet", [typeof(SoundReport).Assembly.Location, "sound"]) { Environment = { [ConfigVariable] = Path.GetFullPath("out/mix.conf") } };
        using var process = Process.Start(start)!;
        process.WaitForExit();
    }

    static void SetVolumes(float background)
    {
        (SettingsManager.SoundVolume, SettingsManager.MusicVolume, SettingsManager.AmbientVolume) = (1, background, background);
        AudioManager.Instance.UpdateSettings();
    }

    static void Record(string scene, double seconds = 1.5)
    {
        // Not recorded, so that the end of the scene before doesn't count towards this one.
        PlayReport.Play(0.5);
        using var file = new FileStream(MixFile, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var header = new byte[128];
        file.ReadExactly(header);
        var dataStart = header.AsSpan().IndexOf("data"u8) + 8;
        // Begins at the last whole frame written so far; an offset within a frame would swap or
        // garble the channels.
        file.Position = file.Length - (file.Length - dataStart) % FrameBytes;
        PlayReport.Play(seconds);
        var bytes = new byte[(file.Length - file.Position) / FrameBytes * FrameBytes];
        file.ReadExactly(bytes);

        var frames = MemoryMarshal.Cast<byte, Vector2>(bytes);
        var (energy, peak) = (Vector2.Zero, Vector2.Zero);
        foreach (var frame in frames)
            (energy, peak) = (energy + frame * frame, Vector2.Max(peak, Vector2.Abs(frame)));
        // The root of the mean square, for each channel: left samples of 0.6 and -0.8 give (0.36 +
        // 0.64) / 2 = 0.5, so 0.707, with a peak of 0.8.
        var rms = Vector2.SquareRoot(energy / frames.Length);
        var max = Math.Max(peak.X, peak.Y);
        Console.WriteLine($"{scene,-32} RMS left {rms.X:0.000}, right {rms.Y:0.000}, peak {max:0.00}{(max > 1 ? " CLIPS" : "")}");
    }
}
