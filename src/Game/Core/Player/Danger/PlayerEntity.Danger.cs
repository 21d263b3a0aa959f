namespace Tamberlyn.Game;

/// <summary>Whom enemies may attack. Master only.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Nobody makes out a creature from further away at night.</summary>
    const float MaxSightDistance = 64;

    /// <summary>The cosine of the widest angle from the middle of the view at which something may be on screen.</summary>
    const float MinSightCosine = 0.4f;

    /// <summary>After a death, only those whom the player has hit since attack for so long, or the killer would strike again over the lost belongings.</summary>
    const float TruceSeconds = 120;

    /// <summary>In blocks. Otherwise an archer could set a beast on somebody far away.</summary>
    const float MaxChaseDistance = 64;

    readonly List<Agent> provokedAgents = [];

    float truceEnd;

    /// <summary>After a death, and by day in a village, only those whom the player has hit attack.</summary>
    internal bool HasTruce => Time.Now < truceEnd || !CreatureSystem.IsAgressionDayTime && IsInVillage;

    /// <summary>Not in a cellar or cave below it.</summary>
    bool IsInVillage => VillageSystemStandard.Instance?.villageSystem.FindVillage(Transform.Position) is { generalLevel: var level } && Transform.Position.Y > level;

    internal NightHunt nightHunt => field ??= new(this);

    internal ClosedRoom room => field ??= new(this);

    /// <summary>The nearest living player whom an enemy would attack: one who is awake, outside the adventure area, not in a closed room, and has no truce with it.</summary>
    internal static (PlayerEntity? Player, float Distance) FindVictim(Agent enemy) =>
        FindClosestAlive(enemy.Position, static (player, enemy) => !player.IsAsleep && player.IsOpenTo(enemy!), enemy);

    /// <summary>Whether any player may see something at that position.</summary>
    internal static bool IsSeenByAny(Vector3 position)
    {
        foreach (var player in spawnedPlayers)
        {
            var offset = position - player.EyePosition;
            if (offset.Length() < MaxSightDistance && Vector3.Dot(Vector3.Normalize(offset), player.Transform.Forward) > MinSightCosine && Agent.IsLineFree(player.EyePosition, position))
                return true;
        }
        return false;
    }

    /// <summary>Whether the player spends the night in the open, where enemies may come.</summary>
    internal bool IsExposedAtNight => CharacterSystem.IsRobberTime && !isNetDied && IsVulnerable && !IsInvincible && !IsInVehicle && !IsAsleep && !IsInsideAdventureArea && !room.IsClosed && !HasTruce;

    internal void Provoke(Agent agent)
    {
        if ((HasTruce || agent.IsAstray) && !provokedAgents.Contains(agent))
            provokedAgents.Add(agent);
    }

    void BeginTruce()
    {
        truceEnd = Time.Now + TruceSeconds;
        provokedAgents.Clear();
    }

    /// <summary>Whether an enemy may chase the player, asleep or not.</summary>
    internal bool IsOpenTo(Agent enemy) => !IsInsideAdventureArea && (!HasTruce && !enemy.IsAstray || provokedAgents.Contains(enemy)) && !room.IsClosedTo(enemy.Cell)
        && !(enemy.attackerPosition is { } provoker && Vector3.Distance(provoker, Transform.Position) > MaxChaseDistance);
}
