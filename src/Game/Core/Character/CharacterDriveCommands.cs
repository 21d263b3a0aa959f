namespace Tamberlyn.Game;

/// <summary>Drive commands and values for villagers; tools/drives/README.md lists them. A KIND stands for the nearest active villager of that kind.</summary>
static class CharacterDriveCommands
{
    public static void Register()
    {
        DriveCommands.RegisterAction("villager KIND X Y Z", static line =>
        {
            var (kind, getCell) = (ReadKind(line), line.Cell(2));
            return () => CharacterEntity.SpawnCharacterLPC(kind.id, getCell());
        });
        DriveCommands.RegisterAction("hit-villager KIND DAMAGE", static line =>
        {
            var (kind, damage) = (ReadKind(line), line.Integer(2));
            return () => (FindNearest(kind)?.entity ?? throw new DriveException($"there is no active {kind.Name}")).TakeDamageForceCharacterLPC(damage, 0, 0);
        });

        DriveValues.Register("villagers", static () => CharacterSystem.CharactersCount);
        RegisterValue("villager-position", static character => character.Position);
        RegisterValue("villager-distance", static character => Vector3.Distance(character.Position, DriveArguments.Player.Transform.Position));
        RegisterValue("villager-health", static character => character.stats.health);
        RegisterValue("villager-state", static character => character.visualState);
        RegisterValue("villager-look", static character => string.Join('/', character.entity!.characterSMR.GetSkinIndexes()));
    }

    static void RegisterValue(string name, Func<Character, object?> read) => DriveValues.Register(name, line =>
    {
        var kind = ReadKind(line);
        return () => FindNearest(kind) is { } character ? read(character) : null;
    });

    static CharacterData ReadKind(DriveLine line) => CharacterDataBase.Find(line.Word(1)) ?? throw line.Error($"there is no villager '{line.Word(1)}'");

    static Character? FindNearest(CharacterData kind) => CharacterSystem.AllActiveCharacters.Where(character => character.data == kind)
        .MinBy(static character => Vector3.DistanceSquared(character.Position, DriveArguments.Player.Transform.Position));
}
