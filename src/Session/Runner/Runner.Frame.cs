using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Limits catch-up after a slow frame; further ticks are dropped.</summary>
    const int MaxTicksPerFrame = 8;

    /// <summary>Seconds between pose updates.</summary>
    const float PoseSendInterval = 1f / 20;

    float tickAccumulator;
    float poseAccumulator;

    /// <summary>Ticks since the session began on this peer.</summary>
    public int Tick { get; private set; }

    /// <summary>True during the first tick of a frame.</summary>
    public bool IsFirstTick { get; private set; }

    /// <summary>True during the last tick of a frame.</summary>
    public bool IsLastTick { get; private set; }

    /// <summary>Interpolation factor between the last tick and the next, 0 to 1.</summary>
    internal float TickAlpha => tickAccumulator * TickRate;

    /// <summary>The local player's input for the current tick.</summary>
    internal TickInput Input { get; } = new();

    void UpdateNetwork()
    {
        processingSeconds = 0;
        // What the last frame had no time for.
        if (!inbox.IsEmpty)
            ProcessInbox();
        browser?.Poll();
        searchBrowser?.Poll();
        connection?.Poll();
        SendBlockPolicy();
        if (IsRunning && !isLoadingScene)
        {
            RunTicks();
            RenderObjects();
            SendChanges();
            SendPoses();
            if (Outbox is not null)
                uploads.Send(connection!, players, packetWriter);
        }
        connection?.Flush();
    }

    void RunTicks()
    {
        // Single player can be paused. In a shared world, time goes on for everyone.
        tickAccumulator += IsOnline ? Time.UnscaledDelta : Time.Delta;
        var count = (int)(tickAccumulator * TickRate);
        tickAccumulator -= count * TickDelta;
        count = Math.Min(count, MaxTicksPerFrame);
        for (var i = 0; i < count && IsRunning; i++)
        {
            Tick++;
            IsFirstTick = i == 0;
            IsLastTick = i == count - 1;
            // Input is collected per tick, because the previous tick may affect it.
            Input.Clear();
            Notify(static (listener, runner, input) => listener.OnInput(runner, input), Input);
            for (var o = 0; o < orderedObjects.Count; o++)
                if (orderedObjects[o] is { IsSpawned: true } target)
                    RunTick(target);
        }
        IsFirstTick = IsLastTick = false;
    }

    void RunTick(NetworkObject target)
    {
        var networkTransform = target.HasStateAuthority ? target.NetworkTransform : null;
        networkTransform?.BeginTick(IsFirstTick);
        foreach (var behaviour in target.BehaviourSpan)
            behaviour.CallTick();
        if (networkTransform.Exists())
            networkTransform.EndTick();
    }

    void RenderObjects()
    {
        for (var o = 0; o < orderedObjects.Count; o++)
            if (orderedObjects[o] is { IsSpawned: true } target)
                foreach (var behaviour in target.BehaviourSpan)
                    behaviour.CallRender();
        orderedObjects.RemoveAll(static target => target is null);
    }
}
