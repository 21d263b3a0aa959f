namespace Tamberlyn.Engine;

/// <summary>
/// The life of a frame. Order: system events, main-thread queue, network, physics steps, frame updates, routines and resumed awaits,
/// animation, late updates, the interface's layout, drawing, end-of-frame waits, destruction, scene change.
/// </summary>
public static class FrameLoop
{
    const int MostPhysicsSteps = 8;
    static double physicsLeft;

    /// <summary>After the window, the input and the pointer events of the interface.</summary>
    public static event Action? SystemEvents;

    /// <summary>Network receive and network ticks.</summary>
    public static event Action? Network;

    /// <summary>After all late updates, before the cameras draw.</summary>
    public static event Action? Draw;

    /// <summary>Runs one frame.</summary>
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

    /// <summary>Puts everything back to the state before the first frame, between tests or sessions of a server.</summary>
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
            // After a long stall the world goes on from here instead of running after the clock.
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
