namespace Tamberlyn.Game;

/// <summary>The active creatures and villagers near a point, for storms, traps and explosions.</summary>
static class AgentsInRange
{
    /// <summary>Finds all of them before it calls the action, because a victim that dies leaves its list.</summary>
    public static void ForEach(Vector3 center, float radius, Action<Agent> action)
    {
        var found = ListPool<Agent>.Get();
        Find(CreatureSystem.AllActiveCreatures);
        Find(CharacterSystem.AllActiveCharacters);
        found.ForEach(action);
        ListPool<Agent>.Release(found);

        void Find(IReadOnlyList<Agent> agents)
        {
            for (var i = 0; i < agents.Count; i++)
                if (Vector3.Distance(agents[i].Position, center) <= radius)
                    found.Add(agents[i]);
        }
    }
}
