namespace Tamberlyn.Game;

/// <summary>
/// Sends an enemy to a player who spends the night in the open: a robber or animal that lives nearby, or else a hostile animal of the landscape that
/// arrives unseen. Master only.
/// </summary>
sealed class NightHunt(PlayerEntity player)
{
    const float UpdateSeconds = 1;

    /// <summary>Seconds in the open at night until the first attack.</summary>
    static readonly FloatRange firstInterval = new(90, 240);

    /// <summary>The same between two attacks. A night has 430 seconds. On the hardest difficulty the enemies are stronger, but not more.</summary>
    static readonly FloatRange easyInterval = new(330, 430), interval = new(200, 320);

    /// <summary>Whoever is closer notices the player without help.</summary>
    const float MinDistance = 33;

    /// <summary>Where animals arrive, so that they are heard and seen for a while before they bite.</summary>
    const float MinArrivalDistance = 40;

    /// <summary>After so many failed tries they arrive closer, as on a small island.</summary>
    const int MaxDistantTries = 30;

    /// <summary>Animals are not simulated further away.</summary>
    const float MaxAnimalDistance = 47;

    const float MaxRobberDistance = 80;

    /// <summary>On its own, before it is sent.</summary>
    const float MaxWalk = 16;

    /// <summary>An enemy that has come this close has found the player.</summary>
    const float ContactDistance = 6;

    /// <summary>After this long on its way, an enemy is given up as lost.</summary>
    const float MaxHuntSeconds = 90;

    /// <summary>Of those who live nearby, so many are examined at a time, as each needs a path.</summary>
    const int MaxCandidates = 3;

    /// <summary>Of one bite. Whoever bites harder may live here, but isn't sent.</summary>
    const int MaxDamage = 6;

    /// <summary>Those that didn't arrive, until somebody does.</summary>
    readonly List<Agent> lost = [];

    Agent? hunter;
    float huntEnd;
    float secondsLeft = firstInterval.PickRandom();
    float updateTime;

    /// <summary>In blocks. How far from where it lives an enemy can have gone by itself to whoever is outside.</summary>
    internal static float GetRange(Agent enemy) => GetMaxDistance(enemy) + MaxWalk;

    public void Update()
    {
        if (Time.Now < updateTime)
            return;
        updateTime = Time.Now + UpdateSeconds;
        if (hunter is not null && (hunter.isDead || !hunter.isActive || Time.Now > huntEnd || !player.IsExposedAtNight))
        {
            if (Time.Now > huntEnd)
                lost.Add(hunter);
            (hunter.prey, hunter) = (null, null);
        }
        // It follows nobody across the land, or a player could lead it through somebody else's home.
        if (hunter is not null)
            hunter.prey = GetDistance(hunter.Position) <= GetMaxDistance(hunter) ? player : null;
        if (!player.IsExposedAtNight)
            return;
        secondsLeft -= UpdateSeconds;
        if (IsUnderAttack())
        {
            secondsLeft = (WorldEntity.Instance!.difficulty == WorldDifficulty.Easy ? easyInterval : interval).PickRandom();
            lost.Clear();
        }
        if (secondsLeft > 0 || hunter is not null || (FindRobber() ?? FindAnimal() ?? Arrive()) is not { } found)
            return;
        (hunter, found.prey, huntEnd) = (found, player, Time.Now + MaxHuntSeconds);
    }

    static float GetMaxDistance(Agent enemy) => enemy is Creature ? MaxAnimalDistance : MaxRobberDistance;

    bool IsUnderAttack()
    {
        foreach (var creature in CreatureSystem.AllActiveCreatures)
            if (IsAttacker(creature))
                return true;
        foreach (var character in CharacterSystem.AllActiveCharacters)
            if (IsAttacker(character))
                return true;
        return false;

        bool IsAttacker(Agent agent) => agent.nearPlayer == player && agent.madTime > 0 && GetDistance(agent.Position) < ContactDistance;
    }

    Agent? FindRobber() => FindNearest(CharacterSystem.AllActiveCharacters, static character => character.data.IsHostile && character.visualState != CharacterState.Trader && character.enemyTime < Time.Now + UpdateSeconds * 2, MaxRobberDistance);

    Agent? FindAnimal() => FindNearest(CreatureSystem.AllActiveCreatures,
        static creature => !creature.creatureStats.isTamed && !creature.isPet && creature.visibleState != Creature.VisibleState.Still && IsHunter(creature.CreatureData), MaxAnimalDistance);

    /// <summary>The nearest one from which a path leads to the player.</summary>
    T? FindNearest<T>(IReadOnlyList<T> agents, Func<T, bool> filter, float maxDistance) where T : Agent =>
        agents.Where(agent => GetDistance(agent.Position) is var distance && distance >= MinDistance && distance <= maxDistance
                && agent is { isDead: false, IsAstray: false, chunk.isFilledBlockData: true } && !lost.Contains(agent) && filter(agent))
            .OrderBy(agent => GetDistance(agent.Position)).Take(MaxCandidates).FirstOrDefault(agent => agent.CanReach(player.Transform.Position));

    /// <summary>Tries one random place. The animal is temporary: it doesn't respawn, and goes when the player has left it behind or the day has come.</summary>
    Creature? Arrive()
    {
        if (WorldEntity.Instance is not { isGenerateAnimals: true } || PickKind() is not { } kind)
            return null;
        var minDistance = secondsLeft > -MaxDistantTries ? MinArrivalDistance : MinDistance;
        var point = player.Transform.Position + Agent.GetRandomDirection() * float.Lerp(minDistance, MaxAnimalDistance, Random.Shared.NextSingle());
        if (BlockUtil.IsOutsideWorld((int)point.X, (int)point.Z))
            return null;
        var cell = OpenLand.FindStandingCell(new((int)point.X, PerlinNoise.GetHeightMap((int)point.X, (int)point.Z) + 1, (int)point.Z));
        return IsWildAndUnseen(cell) && CreatureData.CreateCreature(kind.id, cell, 0) is { } scout && scout.CanReach(player.Transform.Position)
            ? CreatureSystem.SpawnCreatureAt(cell, kind.id, static creature => creature.creatureStats.isWasSpawnedNearPlayer = creature.creatureStats.destroyOnDeath = true)
            : null;
    }

    bool IsWildAndUnseen(Vector3Int cell) =>
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isFilledBlockData: true, observersCount: > 0 } && OpenLand.Contains(cell) && !Agent.IsWater(cell)
        && !LightProvider.IsLampLit(cell) && GetDistance(cell) <= MaxAnimalDistance
        && PlayerEntity.GetClosestAlivePlayerToPoint(cell) is { } nearest && Vector3.Distance(nearest.Transform.Position, cell) >= MinDistance && !WorldEntity.IsInsideAdventureArea(cell) && !PlayerEntity.IsSeenByAny(cell + Vector3.UnitY);

    /// <summary>A hostile animal of the landscape. Where there is none, as on islands, one leaves the caves.</summary>
    static CreatureData? PickKind()
    {
        return Pick(WorldEntity.Instance!.biome.creatures) ?? Pick(WorldData.Instance!.caveData!.creatures);

        static CreatureData? Pick(List<ProbabilityObject<InhabitantData>> kinds) =>
            ProbabilityUtil.GetObjectProbabilityIndex(kinds, new SeededRandom(Random.Shared.Next()), static kind => IsHunter((CreatureData)kind)) is >= 0 and var index
                ? (CreatureData)kinds[index].obj
                : null;
    }

    static bool IsHunter(CreatureData data) => data is { creatureType: CreatureData.CreatureType.Animal, Damage: <= MaxDamage } && CreatureSystem.AttacksOnSight(data);

    float GetDistance(Vector3 position) => Vector3.Distance(position, player.Transform.Position);
}
