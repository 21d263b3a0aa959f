/*
 * Lets drive scripts spawn and hit villagers, go to a village and read values about villagers.
 * Most registrations work in two steps: an outer function reads the line, and the function it
 * returns does the work later. A misspelt villager name therefore fails while the line is read,
 * but a missing active villager shows only at the second step. Commands and values that take a
 * KIND pick their villager through FindNearest, measured from the player.
 */
namespace Tamberlyn.Game;

/// <summary>Drive commands and values for villagers; tools/drives/README.md lists them. A KIND stands for the nearest active villager of that kind.</summary>
static class CharacterDriveCommands
{
    public static void Register()
    {
        DriveCommands.RegisterAction("villager KIND X Y Z", static line =>
        {
            // The cell stays a function here and is evaluated when the action runs, not when the
            // line is read.
            var (kind, getCell) = (ReadKind(line), line.Cell(2));
            return () => CharacterEntity.SpawnCharacterLPC(kind.id, getCell());
        });
        DriveCommands.RegisterAction("hit-villager KIND DAMAGE", static line =>
        {
            var (kind, damage) = (ReadKind(line), line.Integer(2));
            // With no villager of this kind active the action fails, whereas the values below give
            // null. Direction and force are 0, so the hit brings no knock-back.
            return () => (FindNearest(kind)?.entity ?? throw new DriveException($"there is no active {kind.Name}")).TakeDamageForceCharacterLPC(damage, 0, 0);
        });
        DriveCommands.Register("goto-village", static _ => static () =>
        {
            var village = VillageSystemStandard.Instance?.villageSystem.villages.FirstOrDefault() ?? throw new DriveException("the world has no village");
            var center = village.occupiedTerritory.posCenter;
            // Uses the planned positions, so no villager of the village has to be active yet.
            return PlayerDriveCommands.Teleport(village.characters.MinBy(planned => Vector3.DistanceSquared(planned.pos, center))!.pos);
        });

        DriveValues.Register("villagers", static () => CharacterSystem.CharactersCount);
        DriveValues.Register("villager-corpses", static () => CharacterEntity.All.Count(static entity => entity.character is { isDead: true }));
        // Sorting makes the text independent of the order of the entities. It sorts as text, so a
        // look starting with "10:" comes before one starting with "2:".
        DriveValues.Register("villager-looks", static () => string.Join(' ', CharacterEntity.All.Where(static entity => entity.IsLinked).Select(DescribeLook).Order()));
        RegisterValue("villager-position", static character => character.Position);
        RegisterValue("villager-distance", static character => Vector3.Distance(character.Position, DriveArguments.Player.Transform.Position));
        RegisterValue("villager-health", static character => character.stats.health);
        RegisterValue("villager-state", static character => character.visualState);
    }

    static string DescribeLook(CharacterEntity entity) => $"{entity.character.data.id}:{string.Join('/', entity.characterSMR.GetSkinIndexes())}";

    /// <summary>
    /// Null means that no such villager is active, which keeps that case apart from a real 0.
    /// </summary>
    static void RegisterValue(string name, Func<Character, object?> read) => DriveValues.Register(name, line =>
    {
        var kind = ReadKind(line);
        return () => FindNearest(kind) is { } character ? read(character) : null;
    });

    static CharacterData ReadKind(DriveLine line) => CharacterDataBase.Find(line.Word(1)) ?? throw line.Error($"there is no villager '{line.Word(1)}'");

    /// <summary>
    /// Squared distances give the same order as distances and need no square root. MinBy returns
    /// null when nothing matches, and the callers rely on that.
    /// </summary>
    static Character? FindNearest(CharacterData kind) => CharacterSystem.AllActiveCharacters.Where(character => character.data == kind)
        .MinBy(static character => Vector3.DistanceSquared(character.Position, DriveArguments.Player.Transform.Position));
}
