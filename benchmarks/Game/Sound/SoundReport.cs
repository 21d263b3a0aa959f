/*
 * Records scripted scenes of the real game into a WAV file and prints a loudness table from it.
 * The first process only writes an OpenAL configuration and starts itself again with it; the
 * second one finds the variable set and plays the scenes. Each is prepared by Drive, then Record
 * repeats its script while OpenAL appends to the file, and feeds the new part to a LoudnessMeter.
 * The game advances while Drive runs frames, so the scenes follow one another in one world and
 * inherit its state.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Plays typical situations at default volumes into a WAV file, and prints how loud each is.</summary>
static class SoundReport
{
    public const string World = "seed=7 size=Small biome=MixedForest mode=Survival hour=10";

    const string ConfigVariable = "ALSOFT_CONF";
    const string MixFile = "out/mix.wav";
    const int Channels = 2;
    const double SceneSeconds = 20;
    const double LoudestSeconds = 3;

    /// <summary>The mix is recorded this much quieter than it plays, so that the limiter doesn't hide its peaks.</summary>
    const double HeadroomDecibels = 20;

    /// <param name="arguments">The beginnings of the scenes' names; none for all.</param>
    public static void Run(string[] arguments)
    {
        if (Environment.GetEnvironmentVariable(ConfigVariable) is null)
        {
            RunWithFileOutput(arguments);
            return;
        }
        // Matches beginnings regardless of case: "forest" selects all three forest scenes.
        bool IsWanted(string scene) => arguments.Length == 0 || arguments.Any(start => scene.StartsWith(start, StringComparison.OrdinalIgnoreCase));

        Console.WriteLine($"{"",-24} {"LUFS",6} {$"loudest {LoudestSeconds} s",12} {"peak dB",8}   (above 0 dB, the limiter lowers the mix)");
        PlayReport.StartLobby();
        // A factor of 0.1 for 20 dB. Record adds the same 20 dB to each printed value, so both
        // have to use the one constant.
        AudioListener.Volume = (float)Math.Pow(10, -HeadroomDecibels / 20);
        if (IsWanted("Lobby"))
            Record("Lobby", "wait 1");
        Drive("enable-pack vehicle_addon");
        WorldOptions.Parse(World).Open();
        Drive("wait-for loaded = true");
        foreach (var scene in SoundScene.All.Where(scene => IsWanted(scene.Name)))
        {
            Drive(scene.Preparation);
            if (scene.HasMusic)
                AudioManager.Instance.PlayMusic(GameDataBase.Instance.worldSceneMusic[0], looping: true);
            else
                AudioManager.Instance.StopMusic();
            Record(scene.Name, scene.Play);
        }
        App.Stop();
    }

    /// <summary>OpenAL reads its configuration from the native environment, which only a new process can be given.</summary>
    static void RunWithFileOutput(string[] arguments)
    {
        Directory.CreateDirectory("out");
        // Channels and sample type have to agree with Channels and the float samples that Record
        // reads. The relative path works because the new process inherits the working directory.
        File.WriteAllText("out/mix.conf", $"drivers=wave\nchannels=stereo\nstereo-encoding=basic\nsample-type=float32\n[wave]\nfile={MixFile}\n");
        var start = new ProcessStartInfo("dotnet", [typeof(SoundReport).Assembly.Location, "sound", .. arguments]) { Environment = { [ConfigVariable] = Path.GetFullPath("out/mix.conf") } };
        using var process = Process.Start(start)!;
        process.WaitForExit();
    }

    static void Record(string scene, string lines)
    {
        // What was mixed before the last change of volume is still being written.
        Drive("wait 1");
        using var file = new FileStream(MixFile, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var header = new byte[128];
        file.ReadExactly(header);
        // The samples start after the chunk's four-letter name and its 4-byte length. In the
        // format chunk, the sample rate comes another 4 bytes later, hence 12.
        var dataStart = header.AsSpan().IndexOf("data"u8) + 8;
        var sampleRate = BitConverter.ToInt32(header, header.AsSpan().IndexOf("fmt "u8) + 12);
        const int FrameBytes = Channels * sizeof(float);
        // Starts at the current end, rounded down to a whole frame so that left and right aren't
        // mixed up. With data from byte 80 and a length of 1,005, that is byte 1,000.
        file.Position = file.Length - (file.Length - dataStart) % FrameBytes;
        // The time is checked between repetitions only, so the last one is played to its end and a
        // recording may exceed 20 seconds.
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < SceneSeconds;)
            Drive(lines);
        var bytes = new byte[(file.Length - file.Position) / FrameBytes * FrameBytes];
        file.ReadExactly(bytes);

        var samples = MemoryMarshal.Cast<byte, float>(bytes);
        var meter = new LoudnessMeter(Channels, sampleRate);
        meter.Add(samples);
        var peak = 0f;
        foreach (var sample in samples)
            peak = Math.Max(peak, Math.Abs(sample));
        // A peak sample of 0.05 is -26 dB in the file and prints as -6.0.
        Console.WriteLine($"{scene,-24} {meter.Integrated + HeadroomDecibels,6:0.0} {meter.GetLoudest(LoudestSeconds) + HeadroomDecibels,12:0.0} {20 * Math.Log10(peak) + HeadroomDecibels,8:0.0}");
    }

    static void Drive(string lines)
    {
        var run = new DriveRun(DriveFile.Parse("scene", lines), static (_, _) => { });
        var host = new SceneObject(nameof(SoundReport)).Add<RoutineHost>();
        // The script has to go on while the game changes from the lobby to the world.
        Scenes.MakePersistent(host.SceneObject);
        var routine = host.StartRoutine(run.Execute());
        while (!routine.IsDone)
            PlayReport.Play(0.05, []);
        // Removes the host before a script error is thrown, so a failed script doesn't leave it
        // behind either.
        EngineObject.DestroyNow(host.SceneObject);
        if (run.Error is { } error)
            throw new DriveException(error);
    }

    /// <summary>
    /// Adds nothing of its own; it gives the script's routine a component to run on.
    /// </summary>
    sealed class RoutineHost : Component;
}
