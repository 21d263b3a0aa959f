using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Limits catch-up after a slow frame; further ticks are dropped.</summary>
    const int MostTicks = 8;

    /// <summary>Seconds between pose updates.</summary>
    const float PlaceInterval = 1f / 20;

    float tickTime;
    float placeTime;

    /// <summary>Ticks since the session began on this peer.</summary>
    public int Tick { get; private set; }

    /// <summary>True during the first tick of a frame.</summary>
    public bool IsFirstTick { get; private set; }

    /// <summary>True during the last tick of a frame.</summary>
    public bool IsLastTick { get; private set; }

    /// <summary>Interpolation factor between the last tick and the next, 0 to 1.</summary>
    internal float PartOfTick => tickTime * TickRate;

    /// <summary>The local player's input for the current tick.</summary>
    internal TickInput Input { get; } = new();

    void Step()
    {
        browser?.Poll();
        search?.Poll();
        link?.Poll();
        if (IsRunning && !isLoadingScene)
        {
            RunTicks();
            RenderObjects();
            SendChanges();
            SendPlaces();
            SendBlocks();
        }
        link?.Flush();
    }

    void RunTicks()
    {
        tickTime += Time.UnscaledDelta;
        var count = (int)(tickTime * TickRate);
        tickTime -= count * TickDelta;
        count = Math.Min(count, MostTicks);
        for (var i = 0; i < count && IsRunning; i++)
        {
            Tick++;
            IsFirstTick = i == 0;
            IsLastTick = i == count - 1;
            // Input is collected per tick, because the previous tick may affect it.
            Input.Clear();
            Notify(static (listener, runner, input) => listener.OnInput(runner, input), Input);
            for (var o = 0; o < order.Count; o++)
                if (order[o] is { IsSpawned: true } target)
                    RunTick(target);
        }
        IsFirstTick = IsLastTick = false;
    }

    void RunTick(NetworkObject target)
    {
        var movement = target.HasStateAuthority ? target.Movement : null;
        movement?.BeginTick(IsFirstTick);
        foreach (var behaviour in target.Parts)
            behaviour.CallTick();
        if (movement.Exists())
            movement.EndTick();
    }

    void RenderObjects()
    {
        for (var o = 0; o < order.Count; o++)
            if (order[o] is { IsSpawned: true } target)
                foreach (var behaviour in target.Parts)
                    behaviour.CallRender();
        order.RemoveAll(static target => target is null);
    }
}
