/*
 * Connects bots to the game: registers their database and template, adds BotsSystem to the world
 * scene, and offers drive commands and values for observing and hitting bots. The commands read
 * their arguments first and return a delegate that does the work, so bots are looked up only when
 * that delegate runs.
 */
namespace Tamberlyn.Game;

sealed class BotArea : GameArea
{
    public override void RegisterContent()
    {
        Assets.Register(BotsDatabase.AssetPath, BotsDatabase.Load);
        BotController.RegisterTemplate();
    }

    public override void BuildWorldScene() => new SceneObject("Bots").Add<BotsSystem>();

    /// <summary>tools/drives/README.md lists them. N is a bot's position in the spawn order, from 0.</summary>
    public override void RegisterDriveCommands()
    {
        DriveCommands.RegisterAction("bot X Y Z", static line =>
        {
            var getCell = line.Cell(1);
            return () => _ = BotsSystem.SpawnBot(getCell()) ?? throw new DriveException("only the master of an online world spawns bots");
        });
        DriveCommands.RegisterAction("hit-bot N DAMAGE", static line =>
        {
            var (index, damage) = (line.Integer(1), line.Integer(2));
            // Takes the same path as a player's hit, so CanBeHurt still applies and the bot turns
            // on the local player. Zero force means no knock-back strength is passed.
            return () => (Find(index) ?? throw new DriveException($"there is no bot {index}")).TakeDamageForceCharacterLPC(damage, 0, 0, isPlayerAttack: true);
        });

        DriveValues.Register("bots", static () => BotsSystem.activeControllers.Count);
        RegisterValue("bot-name", static bot => bot.smr.GetNickLabel());
        RegisterValue("bot-look", static bot => string.Join('/', bot.smr.GetSkinIndexes()));
        RegisterValue("bot-health", static bot => bot.stateData.health);
        RegisterValue("bot-position", static bot => bot.Transform.Position);
        RegisterValue("bot-distance", static bot => Vector3.Distance(bot.Transform.Position, DriveArguments.Player.Transform.Position));
    }

    static void RegisterValue(string name, Func<BotController, object?> read) => DriveValues.Register(name, line =>
    {
        var index = line.Integer(1);
        // A missing bot reads as null here, whereas hit-bot throws.
        return () => Find(index) is { } bot ? read(bot) : null;
    });

    /// <summary>
    /// An index out of range, even a negative one, gives null, and so does a bot without identity.
    /// </summary>
    static BotController? Find(int index) => BotsSystem.activeControllers.ElementAtOrDefault(index) is { HasIdentity: true } bot ? bot : null;
}
