/*
 * Registers the held-model and projectile content, a sample screen of the power-up menu, and the
 * drive commands and values that change or report what the local player holds and does.
 */
namespace Tamberlyn.Game;

/// <summary>Held items, projectiles, potions and power-ups.</summary>
sealed class HeldItemsArea : GameArea
{
    public override IEnumerable<ScreenSample> Screens =>
    [
        new("power-ups", static canvas => PowerUpsMenu.Build(canvas, static powerUp => Log.Info($"Chosen: {powerUp.id}")).Show()),
    ];

    public override void RegisterContent()
    {
        HeldModel.RegisterContent();
        ProjectileEntity.RegisterTemplate();
    }

    public override void RegisterDriveCommands()
    {
        DriveCommands.RegisterAction("enchant LEVEL", static line =>
        {
            var level = line.Integer(1);
            // The slot is looked up when the returned action runs, not when the line is read, so
            // the item held at that moment gets the level.
            return () => (DriveArguments.Local.HandSlot as SlotItem ?? throw new DriveException("The held item can't be enchanted")).enchantment = level;
        });
        DriveValues.Register("projectiles", static () => SceneObject.FindAll<ProjectileEntity>().Count());
        DriveValues.Register("power-up", static () => PowerUpManager.Instance?.current?.id);
        // The first match wins, so fishing hides charging. Without a local player, or with an idle
        // one, the value is null.
        DriveValues.Register("activity", static () => LocalPlayer.Instance switch
        {
            { restInBedInteraction.IsResting: true } => "sleeping",
            { sitInChairInteraction.IsInChair: true } => "sitting",
            { fishingInteraction.IsFishing: true } => "fishing",
            { dragInteraction.IsDragging: true } => "dragging",
            { } player when player.Actions.IsEating() => "consuming",
            { } player when player.Actions.rangedInfo.IsCharging() => "charging",
            _ => null,
        });
    }
}
