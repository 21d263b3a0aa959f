namespace Tamberlyn.Engine;

/// <summary>
/// Runs the phases of a frame in order: input and UI events, queued main-thread actions, networking, physics steps, frame callbacks,
/// routines and await continuations, animation, late callbacks, UI layout, rendering, end-of-frame routines, destruction, scene loading.
/// The window's events have been polled before.
/// </summary>
public static class FrameLoop
{
    const int MaxPhysicsSteps = 8;
    static double physicsAccumulator; // Game time, in seconds, that physics steps have not simulated yet.

    /// <summary>Raised after input and UI pointer events are processed.</summary>
    public static event Action? InputProcessed;

    /// <summary>Raised before physics, for receiving network messages and running network ticks.</summary>
    public static event Action? NetworkUpdate;

    /// <summary>Raised after the late callbacks and UI layout, just before the cameras render.</summary>
    public static event Action? BeforeRender;

    /// <summary>Runs one frame. <paramref name="elapsedSeconds"/> is the real time since the previous frame.</summary>
    public static void Run(double elapsedSeconds)
    {
        MainThreadContext.Instance?.MakeCurrent();
        Time.Advance(elapsedSeconds);
        Input.BeginFrame();
        EventSystem.Update();
        SafeEvent.Raise(InputProcessed);
        MainThreadQueue.RunAll();
        SafeEvent.Raise(NetworkUpdate);
        RunPhysicsSteps();
        ComponentCallbacks.RunStart();
        ComponentCallbacks.RunFrame();
        Routine.ResumeDue();
        MainThreadContext.Instance?.RunContinuations();
        ComponentCallbacks.RunStart();
        Animator.UpdateAll();
        ComponentCallbacks.RunLateFrame();
        Canvas.UpdateAll();
        SafeEvent.Raise(BeforeRender);
        App.DecideDrawing();
        Renderer.DrawFrame();
        Routine.ResumeEndOfFrame();
        DestructionQueue.DestroyDue();
        Scenes.ApplyPendingLoad();
    }

    /// <summary>Restores the state before the first frame. Called when the engine starts and stops, so also between tests.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Canvas.Reset();
        EventSystem.Reset();
        DestructionQueue.Clear();
        ComponentCallbacks.Clear();
        Routine.Clear();
        MainThreadQueue.Clear();
        Time.Reset();
        MainThreadContext.Install();
        physicsAccumulator = 0;
        InputProcessed = null;
        NetworkUpdate = null;
        BeforeRender = null;
    }

    static void RunPhysicsSteps()
    {
        physicsAccumulator += Time.Delta;
        for (var step = 0; physicsAccumulator >= Time.PhysicsDelta; step++)
        {
            // After a long stall, drop the backlog: catching up would make the next frames slow too.
            if (step == MaxPhysicsSteps)
            {
                physicsAccumulator = 0;
                return;
            }
            physicsAccumulator -= Time.PhysicsDelta;
            ComponentCallbacks.RunStart();
            Time.RunWithDelta(Time.PhysicsDelta, ComponentCallbacks.RunPhysicsStep);
        }
    }
}
