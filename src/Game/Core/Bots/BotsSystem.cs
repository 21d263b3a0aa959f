namespace Tamberlyn.Game;

/// <summary>The bots of the world.</summary>
public static class BotsSystem
{
    internal static readonly List<BotController> Bots = [];

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += Bots.Clear;

    /// <summary>Ignores dead bots. Without a result, the distance is <see cref="float.MaxValue"/>.</summary>
    public static (BotController? Bot, float Distance) GetClosestBot(Vector3 position)
    {
        (BotController? Bot, float Distance) closest = (null, float.MaxValue);
        foreach (var bot in Bots)
            if (!bot.stateData.IsDead && Vector3.Distance(bot.Transform.Position, position) is var distance && distance < closest.Distance)
                closest = (bot, distance);
        return closest;
    }
}
