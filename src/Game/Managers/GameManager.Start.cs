using System.Diagnostics;

namespace Tamberlyn.Game;

public sealed partial class GameManager
{
    /// <summary>How long the screen may stand still while data is prepared.</summary>
    const double LongestStill = 0.03;

    const float ReadingShare = 0.8f;

    /// <summary>The order matters: later steps use what earlier ones have prepared. Without a step marked as needed the game can't be played.</summary>
    static readonly (string Name, bool IsNeeded, Action Run)[] startSteps =
    [
        ("MaterialAnimator.Initialize", false, MaterialAnimator.Initialize),
        ("GameDataBase.Initialize", true, GameDataBase.Initialize),
        ("LocalizationManager.InitCurrentLocale", true, LocalizationManager.InitCurrentLocale),
        ("InventoryDataBase.Initialize", true, () => InventoryDataBase.Instance.Initialize()),
        ("LevelDatabase.Initialize", true, LevelDatabase.Initialize),
        ("LaunchManager.AddLaunchAmount", false, LaunchManager.AddLaunchAmount),
        ("LaunchManager.SetEnterTime", false, static () => LaunchManager.SetEnterTime(DateTime.UtcNow)),
        ("PhysicSap.InitStaticColliders", true, PhysicSap.InitStaticColliders),
        ("WorldData.Initialize", true, WorldData.Initialize),
        ("LightGeneration.Initialize", true, LightGeneration.Initialize),
        ("ChunkCustomMesh.Initialize", false, static () => ChunkCustomMesh.Initialize().Forget()),
        ("AddonDataBase.Init", true, static () => AddonDataBase.Instance.Init()),
        ("SettingsManager.IsFogEnabled", false, static () => ShaderGlobals.SetKeyword("FOG_KEYWORD", SettingsManager.IsFogEnabled)),
    ];

    /// <summary>After a failure the next attempt goes on here: what was done must not happen twice, such as counting the start.</summary>
    static int nextStep;

    /// <summary>
    /// Prepares all data, a little in each frame, and raises <see cref="OnInitialized"/>. Tells how far it has come, from 0 to 1.
    /// An error in a step that the game needs is the caller's; the others are reported and left out.
    /// </summary>
    public static async Task Initialize(Action<float>? progress = null)
    {
        if (IsInitialized)
            RaiseInitialized();
        Log.D(isDebug, "");
        _ = Instance;
        await ReadContent(progress);
        var still = Stopwatch.StartNew();
        for (; nextStep < startSteps.Length; nextStep++)
        {
            progress?.Invoke(ReadingShare + (1 - ReadingShare) * nextStep / startSteps.Length);
            if (still.Elapsed.TotalSeconds > LongestStill)
            {
                await NextFrame();
                still.Restart();
            }
            var (name, isNeeded, run) = startSteps[nextStep];
            Run(name, isNeeded, run);
        }
        nextStep = 0;
        await NextFrame();
        Log.D(isDebug, "GameManager.InitializeCoroutine() Complete");
        IsInitialized = true;
        RaiseInitialized();
    }

    /// <summary>
    /// Reading hundreds of definitions and pictures takes longest, so a worker does it while the bar moves on. How long it will take is unknown:
    /// the bar slows down towards its share. What goes wrong comes up again in the step that uses the content.
    /// </summary>
    static async Task ReadContent(Action<float>? progress)
    {
        var reading = ContentReader.Begin();
        for (var time = Stopwatch.StartNew(); !reading.IsCompleted; await NextFrame())
            progress?.Invoke(ReadingShare * (1 - MathF.Exp(-(float)time.Elapsed.TotalSeconds)));
    }

    static void Run(string name, bool isNeeded, Action step)
    {
        Log.D(isDebug, $"{name} after {Time.SinceStart:F2} s");
        try
        {
            step();
        }
        catch (Exception error)
        {
            CrashReporter.SendLog(name);
            CrashReporter.SendException(error);
            if (isNeeded)
                throw new StartStepException(name, error);
            Log.Exception(error);
        }
    }

    static void RaiseInitialized()
    {
        var listeners = OnInitialized;
        OnInitialized = null;
        listeners?.Invoke();
    }

    static async Task NextFrame() => await Task.Yield();
}

/// <summary>Something that the game can't do without failed while it started.</summary>
public sealed class StartStepException(string step, Exception cause) : Exception($"{step}: {cause.Message}", cause);
