namespace Tamberlyn.Engine;

/// <summary>
/// Runs the phases of a frame in order: input and UI events, queued main-thread actions, networking, physics steps, frame callbacks,
/// routines and await continuations, animation, late callbacks, UI layout, rendering, end-of-frame routines, destruction, scene loading.
/// </summary>
public static class FrameLoop
{
    const int MostPhysicsSteps = 8;
    static double physicsLeft; // Game time, in seconds, that physics steps have not simulated yet.

    /// <summary>Raised after window events, input and UI pointer events are processed.</summary>
    public static event Action? SystemEvents;

    /// <summary>Raised before physics, for receiving network messages and running network ticks.</summary>
    public static event Action? Network;

    /// <summary>Raised after the late callbacks and UI layout, just before the cameras render.</summary>
    public static event Action? Draw;

    /// <summary>Runs one frame. <paramref name="elapsedSeconds"/> is the real time since the previous frame.</summary>
    public static void Run(double elapsedSeconds)
    {
        MainContext.Instance?.Enter();
        Time.Advance(elapsedSeconds);
        App.Window.ReadEvents();
        Input.BeginFrame();
        EventSystem.Update();
        Notice.Raise(SystemEvents);
        MainQueue.Drain();
        Notice.Raise(Network);
        RunPhysics();
        ComponentCalls.RunStarts();
        ComponentCalls.RunFrames();
        Routine.RunFrame();
        MainContext.Instance?.Pump();
        ComponentCalls.RunStarts();
        Animator.UpdateAll();
        ComponentCalls.RunLates();
        Canvas.UpdateAll();
        Notice.Raise(Draw);
        Renderer.DrawFrame();
        Routine.RunEndOfFrame();
        DestructionQueue.Run();
        Scenes.Change();
    }

    /// <summary>Restores the state before the first frame. Called when the engine starts and stops, so also between tests.</summary>
    public static void Reset()
    {
        Scenes.Reset();
        Canvas.Reset();
        EventSystem.Reset();
        DestructionQueue.Clear();
        ComponentCalls.Clear();
        Routine.Clear();
        MainQueue.Clear();
        Time.Reset();
        MainContext.Install();
        physicsLeft = 0;
        SystemEvents = null;
        Network = null;
        Draw = null;
    }

    static void RunPhysics()
    {
        physicsLeft += Time.Delta;
        for (var step = 0; physicsLeft >= Time.PhysicsDelta; step++)
        {
            // After a long stall, drop the backlog: catching up would make the next frames slow too.
            if (step == MostPhysicsSteps)
            {
                physicsLeft = 0;
                return;
            }
            physicsLeft -= Time.PhysicsDelta;
            ComponentCalls.RunStarts();
            Time.During(Time.PhysicsDelta, ComponentCalls.RunPhysics);
        }
    }
}
