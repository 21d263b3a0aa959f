/*
 * Registers the commands and values through which a drive acts on creatures and reads their state.
 * Each registration has two stages: the outer function reads the kind from the line, and the
 * delegate it returns does the work. An unknown kind therefore fails before anything runs, while
 * the nearest creature is searched anew on each call. The private RegisterAction and RegisterValue
 * add that search for whatever needs an existing creature.
 */
namespace Tamberlyn.Game;

/// <summary>Drive commands and values for creatures; tools/drives/README.md lists them. A KIND stands for the nearest active creature of that kind.</summary>
static class CreatureDriveCommands
{
    public static void Register()
    {
        DriveCommands.RegisterAction("spawn KIND X Y Z", static line =>
        {
            // The cell is a function too, and is evaluated only when the creature is spawned.
            var (kind, getCell) = (ReadKind(line), line.Cell(2));
            return () => CreatureEntity.SpawnCreatureLPC(kind.id, getCell());
        });
        RegisterAction("hit KIND DAMAGE", static (entity, line) => entity.TakeDamageForceLPC(line.Integer(2), 0, 0));
        RegisterAction("tame KIND", static (entity, _) => DriveArguments.Local.TameCreatureLPC(entity));
        RegisterAction("mount KIND", static (entity, _) => DriveArguments.Local.MountCreatureLPC(entity));
        RegisterAction("aim-at KIND", static (entity, _) => PlayerDriveCommands.LookAt(entity.creature.Center));
        // Registered directly, because the pet need not exist yet and a search for the nearest
        // would fail.
        DriveCommands.RegisterAction("pet KIND", static line =>
        {
            var kind = ReadKind(line);
            return () => DriveArguments.Local.SpawnPet(kind.id, kind.title);
        });

        DriveValues.Register("creatures", static () => CreatureSystem.CreaturesCount);
        RegisterValue("creature-position", static creature => creature.Position);
        RegisterValue("creature-distance", static creature => Vector3.Distance(creature.Position, DriveArguments.Player.Transform.Position));
        RegisterValue("creature-health", static creature => creature.creatureStats.health);
        RegisterValue("creature-state", static creature => creature.visibleState);
        RegisterValue("creature-owner", static creature => creature.masterPlayer?.Nickname);
    }

    /// <summary>
    /// Throws if no creature of the kind is active or the nearest has no entity.
    /// </summary>
    static void RegisterAction(string usage, Action<CreatureEntity, DriveLine> action) => DriveCommands.RegisterAction(usage, line =>
    {
        var kind = ReadKind(line);
        return () => action(FindNearest(kind)?.creatureEntity ?? throw new DriveException($"there is no active {kind.Name}"), line);
    });

    /// <summary>
    /// Unlike an action, a value is null when there is no such creature, so a drive can read it
    /// before one appears.
    /// </summary>
    static void RegisterValue(string name, Func<Creature, object?> read) => DriveValues.Register(name, line =>
    {
        var kind = ReadKind(line);
        return () => FindNearest(kind) is { } creature ? read(creature) : null;
    });

    static CreatureData ReadKind(DriveLine line) => CreatureDataBase.Find(line.Word(1)) ?? throw line.Error($"there is no creature '{line.Word(1)}'");

    /// <summary>
    /// Null if none is active. Squared distances give the same order as real ones.
    /// </summary>
    static Creature? FindNearest(CreatureData kind) => CreatureSystem.AllActiveCreatures.Where(creature => creature.CreatureData == kind)
        .MinBy(static creature => Vector3.DistanceSquared(creature.Position, DriveArguments.Player.Transform.Position));
}
