namespace Tamberlyn.Game;

/// <summary>Keeps creatures and villagers near a player from standing in each other and in the player.</summary>
static class AgentSeparation
{
    const float IntervalSeconds = 0.15f;
    const float PushSpeed = 1.16f;

    /// <summary>As fast as a walking player, or that would overtake an animal in a doorway.</summary>
    const float PlayerPushSpeed = 5;

    /// <summary>Half the width of a player's body.</summary>
    const float PlayerRadius = 0.3f;

    const float PlayerHeight = 1.8f;

    static readonly IReadOnlyList<Agent>[] kinds = [CreatureSystem.AllActiveCreatures, CharacterSystem.AllActiveCharacters];

    /// <summary>Pushes the agent away from a player it stands in, or else from the nearest agent whose footprint overlaps its own.</summary>
    public static void Update(Agent agent)
    {
        if (agent.specialUpdateMode != Agent.SpecialUpdateMode.HighPrioUpdate)
            return;
        // In every update: a running player would be past its middle before the next check, and push it back into the doorway.
        if (FindOverlappingPlayer(agent) is { } player)
            Push(agent, player, PlayerPushSpeed);
        else if (Time.Now >= agent.separationTime)
        {
            agent.separationTime = Time.Now + IntervalSeconds;
            if (FindNearestOverlap(agent) is { } other)
                Push(agent, other.Position, PushSpeed);
        }
    }

    static void Push(Agent agent, Vector3 from, float speed)
    {
        var offset = (agent.Position - from) with { Y = 0 };
        // Two that spawned in one cell part in random directions.
        var push = (offset == default ? Agent.GetRandomDirection() : Steering.Normalize(offset)) * speed;
        // A stronger push, such as a knock-back, is kept.
        if (agent.worldVelocity.LengthSquared() < push.LengthSquared())
            agent.worldVelocity = push with { Y = agent.worldVelocity.Y };
    }

    /// <summary>Returns the player's position. Whoever rides or drives is elsewhere than the body that collides.</summary>
    static Vector3? FindOverlappingPlayer(Agent agent)
    {
        if (PlayerEntity.GetClosestAlivePlayerToPoint(agent.Position) is not { IsMounted: false, IsInVehicle: false } player)
            return null;
        var offset = agent.Position - player.Transform.Position;
        var reach = (agent.Size.X + agent.Size.Z) * 0.5f + PlayerRadius;
        return (offset with { Y = 0 }).LengthSquared() < reach * reach && offset.Y < PlayerHeight && -offset.Y < agent.Size.Y * 2 ? player.Transform.Position : null;
    }

    static Agent? FindNearestOverlap(Agent agent)
    {
        var (nearest, minDistance) = ((Agent?)null, float.MaxValue);
        foreach (var agents in kinds)
            for (var i = 0; i < agents.Count; i++)
            {
                var other = agents[i];
                if (other == agent || other.specialUpdateMode != Agent.SpecialUpdateMode.HighPrioUpdate || !Overlap(agent, other, out var distance) || distance >= minDistance)
                    continue;
                (nearest, minDistance) = (other, distance);
            }
        return nearest;
    }

    /// <param name="distance">The squared horizontal distance.</param>
    static bool Overlap(Agent agent, Agent other, out float distance)
    {
        var offset = agent.Position - other.Position;
        var reach = agent.Size.X + other.Size.X + agent.Size.Z + other.Size.Z;
        distance = (offset with { Y = 0 }).LengthSquared();
        return distance < reach * reach * 0.5f && offset.Y < other.Size.Y * 2 && -offset.Y < agent.Size.Y * 2;
    }
}
