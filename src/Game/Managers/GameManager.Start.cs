using System.Diagnostics;

namespace Tamberlyn.Game;

public sealed partial class GameManager
{
    /// <summary>How long start-up steps may run before a frame is drawn.</summary>
    const double FrameBudgetSeconds = 0.03;

    const float PreloadProgressShare = 0.8f;

    static readonly StartStep[] startSteps = [.. GameStart.Areas.SelectMany(static area => area.StartSteps).OrderBy(static step => step.Order)];

    /// <summary>A retry after a failure resumes here, so that steps such as the launch counter run only once.</summary>
    static int nextStep;

    /// <summary>
    /// Runs the start-up steps over several frames, reports progress from 0 to 1, and raises <see cref="OnInitialized"/>.
    /// A failed required step throws <see cref="StartStepException"/>; other failed steps are logged and skipped.
    /// </summary>
    public static async Task Initialize(Action<float>? progress = null)
    {
        if (IsInitialized)
            RaiseInitialized();
        Log.D(isDebug, "");
        _ = Instance;
        await PreloadContent(progress);
        var frameTimer = Stopwatch.StartNew();
        for (; nextStep < startSteps.Length; nextStep++)
        {
            progress?.Invoke(PreloadProgressShare + (1 - PreloadProgressShare) * nextStep / startSteps.Length);
            if (frameTimer.Elapsed.TotalSeconds > FrameBudgetSeconds)
            {
                await NextFrame();
                frameTimer.Restart();
            }
            Run(startSteps[nextStep]);
        }
        nextStep = 0;
        await NextFrame();
        Log.D(isDebug, "GameManager.InitializeCoroutine() Complete");
        IsInitialized = true;
        RaiseInitialized();
    }

    /// <summary>
    /// Preloads definitions and textures on a worker. The duration is unknown, so progress approaches its share asymptotically.
    /// Load errors surface again in the step that uses the content.
    /// </summary>
    static async Task PreloadContent(Action<float>? progress)
    {
        var preloadTask = ContentPreloader.Begin();
        for (var time = Stopwatch.StartNew(); !preloadTask.IsCompleted; await NextFrame())
            progress?.Invoke(PreloadProgressShare * (1 - MathF.Exp(-(float)time.Elapsed.TotalSeconds)));
    }

    static void Run(StartStep step)
    {
        Log.D(isDebug, $"{step.Name} after {Time.RealTimeSeconds:F2} s");
        try
        {
            step.Run();
        }
        catch (Exception error)
        {
            CrashReporter.SendLog(step.Name);
            CrashReporter.SendException(error);
            if (step.IsRequired)
                throw new StartStepException(step.Name, error);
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

/// <summary>A required start-up step failed.</summary>
public sealed class StartStepException(string step, Exception cause) : Exception($"{step}: {cause.Message}", cause);
