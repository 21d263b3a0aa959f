/*
 * Starts fights for a bot that is not fighting yet. Execute stores the first dangerous creature or
 * villager in reach as target, along with its position and a fresh countdown. It leaves
 * isAgressive alone: BotAttack derives that flag from the target and the timer.
 */
namespace Tamberlyn.Game;

/// <summary>Picks the first dangerous creature nearby as the enemy, or else the first dangerous villager.</summary>
public sealed class BotDecideEntityReact() : BotAction("DecideEntityReact")
{
    public static readonly BotDecideEntityReact Instance = new();

    /// <summary>
    /// Compared with a squared distance, so the reach is 10.
    /// </summary>
    const float ReactDistanceSqr = 100;

    public override void Execute(BotController bot)
    {
        var memory = bot.memory;
        if (!memory.isAgressive && FindEnemy(memory.Position) is { } enemy)
            (memory.aggressionTarget, memory.targetObjectPoint, memory.aggressionTimer) = (enemy, enemy.Position, bot.descriptor.AggressionTime);
    }

    /// <summary>
    /// The first match in list order wins, not the nearest.
    /// </summary>
    static Transform? FindEnemy(Vector3 position)
    {
        var (creatures, characters) = (CreatureSystem.AllActiveCreatures, CharacterSystem.AllActiveCharacters);
        for (var i = 0; i < creatures.Count; i++)
            if (IsInReach(creatures[i], position) && creatures[i].IsDangerous())
                return creatures[i].creatureEntity!.Transform;
        for (var i = 0; i < characters.Count; i++)
            if (IsInReach(characters[i], position) && characters[i].IsDangerous())
                return characters[i].entity!.Transform;
        return null;
    }

    /// <summary>
    /// FindEnemy dereferences the entity right after this test, so HasEntity must stay part of it.
    /// </summary>
    static bool IsInReach(Agent agent, Vector3 position) =>
        Vector3.DistanceSquared(agent.Position, position) < ReactDistanceSqr && agent.HasEntity && !agent.isDead && Agent.CanBeHurtAt(agent.Position);
}
