namespace Tamberlyn.Game;

/// <summary>Travels from village to village, and fights and greets on the way.</summary>
public sealed class BotWanderPhase() : BotPhase("Wander")
{
    static readonly BotAction[] actions = [BotDecideEntityReact.Instance, BotMove.Instance, BotAttack.Instance, BotGreetPlayer.Instance, BotStuckHandle.Instance];

    public override void Prepare(BotController bot)
    {
        bot.memory.Position = Agent.ClampToWorld(bot.Transform.Position);
        bot.memory.targetObjectPoint = GetNextPos(bot.memory);
    }

    public override void Execute(BotController bot)
    {
        if (!ValidatePhase(bot))
            return;
        foreach (var action in actions)
            action.Execute(bot);
        if (bot.memory.moveTargetReached)
            (bot.memory.targetObjectPoint, bot.memory.moveTargetReached) = (GetNextPos(bot.memory), false);
    }

    /// <summary>A random village; or a random column, if there is none or the bot was heading for that one.</summary>
    static Vector3 GetNextPos(BotMemory memory)
    {
        if (VillageSystemStandard.Instance?.villageSystem.villages is not { Count: > 0 } villages)
            return BotMemory.GetRandomSunCell();
        var corner = Vector3Int.CellOf(Agent.ClampToWorld(villages[Random.Shared.Next(villages.Count)].cornerBlock));
        var isCurrent = corner.X == memory.targetObjectPoint.X && corner.Z == memory.targetObjectPoint.Z;
        return isCurrent ? BotMemory.GetRandomSunCell() : BotMemory.GetSunCell(corner.X, corner.Z);
    }
}
