namespace Tamberlyn.Game;

/// <summary>Spawns and simulates the bots of an online world. It works only on the master; the other peers just show them.</summary>
public sealed class BotsSystem : Component
{
    /// <summary>Every bot known on this peer, dead or alive, in spawn order.</summary>
    public static readonly List<BotController> activeControllers = [];

    /// <summary>Null until the world is ready.</summary>
    float? nextSpawnTimer;

    static bool IsSimulating => WorldEntity.IsGameReady && NetworkManager.IsRunning && NetworkManager.IsMasterClient;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += activeControllers.Clear;

    /// <summary>Ignores dead bots. Without a result, the distance is <see cref="float.MaxValue"/>.</summary>
    public static (BotController? Bot, float Distance) GetClosestBot(Vector3 position)
    {
        (BotController? Bot, float Distance) closest = (null, float.MaxValue);
        foreach (var bot in activeControllers)
            if (!bot.stateData.IsDead && Vector3.Distance(bot.Transform.Position, position) is var distance && distance < closest.Distance)
                closest = (bot, distance);
        return closest;
    }

    /// <summary>Returns null in an offline world and on a guest.</summary>
    public static BotController? SpawnBot(Vector3 position) => IsSimulating && WorldEntity.Instance is { online: true }
        ? NetworkManager.Instance!.Runner!.Spawn(BotController.TemplatePath, Agent.ClampToWorld(position), Quaternion.Identity)?.GetBehaviour<BotController>()
        : null;

    /// <summary>Spawns a batch at random places, if the world has bots switched on.</summary>
    public static void Prespawn()
    {
        if (!IsSimulating || WorldEntity.Instance is not { spawnBots: true })
            return;
        var settings = BotsDatabase.Instance;
        for (var count = Random.Shared.Next(settings.prespawnedMin, settings.prespawnedMax); count > 0; count--)
            SpawnBot(FindSpawnPosition());
    }

    /// <summary>The lowest place of a random column that is open to the sky and has two cells of air.</summary>
    internal static Vector3 FindSpawnPosition()
    {
        var cell = BotMemory.GetRandomSunCell();
        while (cell.Y < WorldConstants.WorldBlockSizeY - 1 && !(BlockUtil.IsAir(Agent.GetBlock(cell)) && BlockUtil.IsAir(Agent.GetBlock(cell + Vector3Int.Up))))
            cell += Vector3Int.Up;
        return cell;
    }

    protected override void OnFrame()
    {
        if (!WorldEntity.IsGameReady)
            return;
        if (nextSpawnTimer is null || Time.Now >= nextSpawnTimer && activeControllers.Count < BotsDatabase.Instance.maxNaturalBots)
        {
            nextSpawnTimer = Time.Now + BotsDatabase.Instance.GetNextConnectTimer();
            Prespawn();
        }
        ForEachSimulatedBot(static bot => bot.Simulate());
    }

    protected override void OnPhysicsStep() => ForEachSimulatedBot(static bot => bot.StepPhysics());

    /// <summary>An exception affects only one bot.</summary>
    static void ForEachSimulatedBot(Action<BotController> step)
    {
        if (activeControllers.Count == 0 || !IsSimulating)
            return;
        for (var i = 0; i < activeControllers.Count; i++)
            SafeEvent.Raise(step, activeControllers[i]);
    }
}
