/*
 * Connects the content packs to the game: their registry loads at start, and each world scene
 * passes the session's add-on lists to AddonSystem.
 */
namespace Tamberlyn.Game;

sealed class AddonArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
        [new(StartOrder.ContentPacks, "AddonDataBase.Init", static () => AddonDataBase.Instance.Init())];

    public override void BuildWorldScene() => AddonSystem.LoadExistingWorldAddons(SessionManager.WorldAddons, SessionManager.WorldInittedAddons);

    public override void RegisterDriveCommands() => DriveCommands.RegisterAction("enable-pack ID", static line =>
    {
        var id = line.Word(1);
        return () =>
        {
            // TurnAddon flips, so a pack that is already on must be skipped.
            if (!AddonManager.AddonEnabled(id))
                AddonManager.TurnAddon(id);
            if (!AddonManager.AddonEnabled(id))
                throw new DriveException($"there is no content pack '{id}'");
        };
    });
}
