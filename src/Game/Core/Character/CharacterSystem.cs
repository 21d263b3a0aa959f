/*
 * Keeps the one static list of active villagers, which other code reads to find those in play.
 */
namespace Tamberlyn.Game;

/// <summary>Updates the villagers that are near a player.</summary>
public sealed partial class CharacterSystem : Component
{
    static readonly List<Character> _AllActiveCharacters = [];

    /// <summary>
    /// This is the live list and not a copy, so adding or removing a villager inside a foreach over
    /// it makes the loop throw.
    /// </summary>
    public static IReadOnlyList<Character> AllActiveCharacters => _AllActiveCharacters;

    public static Task AddActiveCharacter(Character character)
    {
        // A villager may be added repeatedly but is listed once, so a single Remove is enough to
        // take it out.
        if (!_AllActiveCharacters.Contains(character))
            _AllActiveCharacters.Add(character);
        return Task.CompletedTask;
    }

    public static void RemoveActiveCharacter(Character character, bool isAlsoHide) => _AllActiveCharacters.Remove(character);
}
