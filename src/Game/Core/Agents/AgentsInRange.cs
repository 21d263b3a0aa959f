namespace Tamberlyn.Game;

/// <summary>The active creatures and villagers near a point, for storms, traps and explosions.</summary>
static class AgentsInRange
{
    /// <summary>Finds all of them before it calls an action, because a victim that dies leaves its list.</summary>
    public static void ForEach(Vector3 center, float radius, Action<Creature> onCreature, Action<Character> onVillager)
    {
        var creatures = Find(CreatureSystem.AllActiveCreatures);
        var villagers = Find(CharacterSystem.AllActiveCharacters);
        creatures.ForEach(onCreature);
        villagers.ForEach(onVillager);
        ListPool<Creature>.Release(creatures);
        ListPool<Character>.Release(villagers);

        List<T> Find<T>(IReadOnlyList<T> agents) where T : Agent
        {
            var found = ListPool<T>.Get();
            for (var i = 0; i < agents.Count; i++)
                if (Vector3.Distance(agents[i].Position, center) <= radius)
                    found.Add(agents[i]);
            return found;
        }
    }
}
