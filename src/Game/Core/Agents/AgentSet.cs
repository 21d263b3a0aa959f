namespace Tamberlyn.Game;

/// <summary>The active agents of one kind, their distance classes, and the ring of nearby ones that get the larger time slices.</summary>
public sealed class AgentSet<T>(int ringSize) where T : Agent
{
    const int EvaluationsPerFrame = 50;
    const float HighPrioDistanceSq = 32 * 32, PhysicsDistanceSq = 48 * 48, VisibleDistanceSq = 64 * 64;

    readonly List<T> active = [];
    readonly T?[] ring = new T?[ringSize];
    int nextRingSlot;
    int cursor;

    /// <summary>In the order of admission.</summary>
    public List<T> Active => active;

    /// <summary>A member counts only while its <see cref="Agent.isHighPrioUpdate"/> is set.</summary>
    public IReadOnlyList<T?> Ring => ring;

    /// <summary>Returns false if it is active already.</summary>
    public bool Add(T agent)
    {
        if (agent.isActive)
            return false;
        agent.isActive = true;
        active.Add(agent);
        return true;
    }

    /// <summary>Returns false if it is not active.</summary>
    public bool Remove(T agent)
    {
        if (!agent.isActive)
            return false;
        active.Remove(agent);
        if (agent.isAddedToHighPrioUpdate)
            ring[Array.IndexOf(ring, agent)] = null;
        agent.isActive = agent.isAddedToHighPrioUpdate = agent.isHighPrioUpdate = false;
        return true;
    }

    public void Clear()
    {
        active.Clear();
        Array.Clear(ring);
        nextRingSlot = cursor = 0;
    }

    /// <summary>Evaluates the next few agents. Call it once per frame.</summary>
    public void UpdateDistances()
    {
        for (var i = Math.Min(EvaluationsPerFrame, active.Count); i > 0; i--)
        {
            cursor = (cursor + 1) % active.Count;
            Classify(active[cursor]);
        }
    }

    public void Classify(T agent)
    {
        if (!agent.HasEntity)
            return;
        agent.specialUpdateMode = GetSquaredDistanceToPlayers(agent.Position) switch
        {
            > VisibleDistanceSq => Agent.SpecialUpdateMode.Hide,
            > PhysicsDistanceSq => Agent.SpecialUpdateMode.RenderRotationGravity,
            >= HighPrioDistanceSq => Agent.SpecialUpdateMode.RenderRotationMove,
            _ => Agent.SpecialUpdateMode.HighPrioUpdate,
        };
        agent.isHighPrioUpdate = agent.specialUpdateMode == Agent.SpecialUpdateMode.HighPrioUpdate;
        if (agent.isHighPrioUpdate && !agent.isAddedToHighPrioUpdate)
            AddToRing(agent);
        agent.ApplyUpdateMode();
    }

    /// <summary>The master simulates for all players. A guest gets movement only for agents near its own.</summary>
    static float GetSquaredDistanceToPlayers(Vector3 position)
    {
        var (players, isMaster, min) = (PlayerEntity.All, NetworkManager.IsMasterClient, float.MaxValue);
        for (var i = 0; i < players.Count; i++)
            if (isMaster || players[i].IsMine)
                min = MathF.Min(min, Vector3.DistanceSquared(players[i].Transform.Position, position));
        return min;
    }

    /// <summary>Evicts the oldest member, which the normal passes then run.</summary>
    void AddToRing(T agent)
    {
        if (ring[nextRingSlot] is { } evicted)
            evicted.isAddedToHighPrioUpdate = evicted.isHighPrioUpdate = false;
        ring[nextRingSlot] = agent;
        agent.isAddedToHighPrioUpdate = true;
        nextRingSlot = (nextRingSlot + 1) % ring.Length;
    }
}
