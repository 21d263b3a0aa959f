namespace Tamberlyn.Game;

/// <summary>Runs the creatures that some player is near to.</summary>
public sealed partial class CreatureSystem : Component
{
    /// <summary>Monsters don't wait to be provoked.</summary>
    public static bool AgressiveCreaturesAlwaysAttack = true;

    static readonly List<Creature> _AllActiveCreatures = [];

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => _AllActiveCreatures.Clear();

    public static IReadOnlyList<Creature> AllActiveCreatures => _AllActiveCreatures;

    /// <summary>The completion tells whether the creature is active now.</summary>
    public static void AddActiveCreature(Creature creature, TaskCompletionSource<bool> activeCreatureCompletion)
    {
        if (!_AllActiveCreatures.Contains(creature))
            _AllActiveCreatures.Add(creature);
        activeCreatureCompletion.SetResult(true);
    }

    public static void RemoveActiveCreature(Creature creature, bool isAlsoHide) => _AllActiveCreatures.Remove(creature);
}
