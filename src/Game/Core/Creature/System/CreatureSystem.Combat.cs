namespace Tamberlyn.Game;

/// <summary>Whom a creature is hostile to, and its attacks.</summary>
public sealed partial class CreatureSystem
{
    const float AgressionDistanceDay = 16, AgressionDistanceNight = 32;

    // Fractions of the day.
    const float AgressionDayTimeStart = 0.82f, AgressionDayTimeEnd = 0.18f;

    const float EnemySearchSeconds = 1;

    /// <summary>The height above a target's feet at which attacks aim.</summary>
    const float TargetHeight = 0.8f;

    /// <summary>Fliers attack from below this height above a target's feet, where they can be seen.</summary>
    const float MaxFlierHeight = 1.6f;

    /// <summary>Hostile creatures attack without being provoked, also by day.</summary>
    public static bool AgressiveCreaturesAlwaysAttack = true;

    public static bool IsAgressionDayTime => LightDayNight.Instance?.realtimeCurrent is < AgressionDayTimeEnd or > AgressionDayTimeStart;

    /// <summary>The distance within which a creature notices a player, and beyond which it gives up a chase.</summary>
    public static float FarPlayerDistance => IsAgressionDayTime ? AgressionDistanceNight : AgressionDistanceDay;

    static bool HasHealth => WorldEntity.Instance is { modeData.noHealth: false };

    /// <summary>Whether a wild creature that is after the player is within the radius, not deep below, and can get to the player.</summary>
    public static bool IsHostileCreatureNear(PlayerEntity player, float radius)
    {
        var position = player.Transform.Position;
        foreach (var creature in creatures.Active)
            if (creature.nearPlayer == player && !creature.isScaryTarget && !creature.isPet && !creature.isTamed
                && creature.Position.Y >= position.Y - 2 && Vector3.Distance(creature.Position, position) < radius
                && (creature.moveState == MoveState.Fly || creature.CanReach(position)))
                return true;
        return false;
    }

    /// <summary>Makes the creature angry at the nearest player in range. It searches once a second.</summary>
    public static void TrySetEnemyPlayer(Creature creature)
    {
        if (!HasHealth || Time.Now < creature.enemyTime)
            return;
        creature.enemyTime = Time.Now + EnemySearchSeconds;
        var (player, distance) = PlayerEntity.FindVictim(creature);
        var isEnemy = player is not null && distance <= FarPlayerDistance && (!creature.IsFish || player.stateData.isUnderwater);
        (creature.nearPlayer, creature.madTime) = isEnemy ? (player, 1) : (null, 0);
    }

    /// <summary>The hostile creature and the hostile villager that are after the creature's owner and nearest to that player, unless they are far away.</summary>
    public static void GetPotentialThreats(Creature creature, out CreatureEntity? creatureTarget, out CharacterEntity? characterTarget)
    {
        (creatureTarget, characterTarget) = (null, null);
        if (creature.masterPlayer is not { } owner)
            return;
        var nearest = AgressionDistanceNight * AgressionDistanceNight;
        foreach (var other in creatures.Active)
            if (other.targetPlayer == owner && !other.isTamed && IsEnemy(other) && IsNearer(other.Position))
                creatureTarget = other.creatureEntity;
        nearest = AgressionDistanceNight * AgressionDistanceNight;
        var characters = CharacterSystem.AllActiveCharacters;
        for (var i = 0; i < characters.Count; i++)
            if (characters[i].IsAttacking(owner) && IsNearer(characters[i].Position))
                characterTarget = characters[i].entity;

        static bool IsEnemy(Creature creature) =>
            creature.CreatureData.behaviourType == CreatureData.BehaviourType.Enemy || creature.creatureStats.isWasSpawnedNearPlayer;

        bool IsNearer(Vector3 position)
        {
            var distance = Vector3.DistanceSquared(position, owner.Transform.Position);
            var isNearer = distance < nearest;
            nearest = MathF.Min(nearest, distance);
            return isNearer;
        }
    }

    /// <summary>Whether wild creatures of that kind attack players who did nothing to them.</summary>
    public static bool AttacksOnSight(CreatureData data) =>
        data.isAlwaysAgressive || data.behaviourType == CreatureData.BehaviourType.Enemy && (AgressiveCreaturesAlwaysAttack || IsAgressionDayTime);

    public static bool IsAttackAvailable(Creature creature) => !creature.isDead && creature.attackCDTime < Time.Now;

    /// <summary>Whether a target with its feet at that position is within reach, with no block in between.</summary>
    /// <param name="approach">How much closer the creature may still come, in blocks.</param>
    public static bool IsCanAttack(Creature creature, Vector3 target, float approach = 0)
    {
        if (creature.moveState == MoveState.Fly && creature.Position.Y > target.Y + MaxFlierHeight)
            return false;
        var range = creature.CreatureData.attackRange;
        var aim = target + Vector3.UnitY * TargetHeight;
        return creature.GetHorizontalDistance(target) <= range + approach && MathF.Abs(aim.Y - creature.Center.Y) <= creature.Size.Y + MathF.Min(range, 2)
            && Agent.IsLineFree(creature.Center, aim);
    }

    /// <summary>Pushes the creature away from a creature or villager that overlaps it.</summary>
    public static void GetOutOfCollisionOtherCreatures(Creature creature)
    {
        if (!creature.IsBird)
            AgentSeparation.Update(creature);
    }

    /// <summary>Starts an attack if one is possible now. The caller deals the damage.</summary>
    static bool TryStartAttack(Creature creature, Vector3 target, PlayerEntity? victim = null)
    {
        if (!IsAttackAvailable(creature) || !IsCanAttack(creature, target))
            return false;
        // Else it would walk on into the target, where it can be neither seen nor hit.
        creature.targetPoint = creature.Position;
        creature.RotateAt(target - creature.Position);
        creature.creatureEntity!.AttackLPC(victim);
        return true;
    }

    static void LookForEnemy(Creature creature)
    {
        var stats = creature.creatureStats;
        // What a guest has hatched behaves like its kind. Others that live near players only were sent to attack them.
        if (!stats.isTamed && (AttacksOnSight(creature.CreatureData) || stats.isWasSpawnedNearPlayer && creature.source == 0))
            TrySetEnemyPlayer(creature);
    }

    static bool IsOutOfReach(PlayerEntity? player) => player.Exists() && (player.IsInvincible || player.IsInVehicle);
}
