namespace Tamberlyn.Game;

/// <summary>Updates the creatures that are near a player.</summary>
public sealed partial class CreatureSystem : Component
{
    /// <summary>Hostile creatures attack without being provoked.</summary>
    public static bool AgressiveCreaturesAlwaysAttack = true;

    static readonly List<Creature> _AllActiveCreatures = [];

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => _AllActiveCreatures.Clear();

    public static IReadOnlyList<Creature> AllActiveCreatures => _AllActiveCreatures;

    /// <summary>The completion source receives whether the creature is now active.</summary>
    public static void AddActiveCreature(Creature creature, TaskCompletionSource<bool> activeCreatureCompletion)
    {
        if (!_AllActiveCreatures.Contains(creature))
            _AllActiveCreatures.Add(creature);
        activeCreatureCompletion.SetResult(true);
    }

    public static void RemoveActiveCreature(Creature creature, bool isAlsoHide) => _AllActiveCreatures.Remove(creature);
}
