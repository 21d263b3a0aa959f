namespace Tamberlyn.Game;

/// <summary>Counts the fight down, and strikes the enemy when it is within reach.</summary>
public sealed class BotAttack() : BotAction("Attack")
{
    public static readonly BotAttack Instance = new();

    const int Damage = 1;
    const float KickForce = 1.5f;

    public override void Execute(BotController bot)
    {
        var memory = bot.memory;
        memory.isAgressive = memory.aggressionTarget is { } target && target.SceneObject.Exists() && memory.aggressionTimer > 0;
        if (!memory.isAgressive)
        {
            // A hit by a creature names no enemy, and must not revive an old fight.
            memory.aggressionTarget = null;
            return;
        }
        var enemy = memory.aggressionTarget!;
        memory.targetObjectPoint = enemy.Position;
        memory.aggressionTimer -= Time.Delta;
        if (memory.nextAttackTime >= Time.Now || Vector3.DistanceSquared(memory.Position, enemy.Position) >= bot.descriptor.attackDistanceSqr)
            return;
        memory.nextAttackTime = Time.Now + bot.descriptor.attackDelay;
        if (!Strike(bot, enemy.SceneObject))
            (memory.isAgressive, memory.aggressionTarget) = (false, null);
        bot.AttackLPC();
    }

    /// <summary>Returns whether the fight goes on.</summary>
    static bool Strike(BotController bot, SceneObject enemy)
    {
        var direction = bot.GetKickDirection();
        if (PlayerEntity.TryGetPlayer(enemy, out var player))
        {
            player.TakeDamagePlayerLPC(bot.memory.name, Damage, direction, KickForce);
            return !player.stateData.IsDead;
        }
        // The damage calls would show their refusal to the master's player.
        if (!Agent.CanBeHurtAt(enemy.Transform.Position))
            return false;
        if (enemy.GetInParents<AgentEntity>() is not { LinkedAgent: { } agent } target)
            return false;
        target.HitFor(null, () => target.TakeDamageForceLPC(Damage, direction, KickForce), isByBot: true);
        return !agent.isDead;
    }
}
