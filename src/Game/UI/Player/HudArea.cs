/*
 * Supplies screen samples and drive commands for the HUD. The samples build the views with fixed
 * data and callbacks that at most write to the log, while the drive commands act on the running
 * game's local player and key settings.
 */
namespace Tamberlyn.Game;

/// <summary>Previews and drive commands of the HUD.</summary>
sealed class HudArea : GameArea
{
    public override IEnumerable<ScreenSample> Screens =>
    [
        new("hud", static _ => OpenHud(touchControls: false)),
        new("hud-touch", static _ => OpenHud(touchControls: true)),
        new("pause", static canvas => PauseMenu.Build(canvas, showsKeys: true, static () => Log.Info("Chosen: leave"), static () => Log.Info("Chosen: stuck")).Show()),
        new("death", OpenDeath),
        new("emotes", static canvas => PlayAnimationView.Build(canvas, static state => Log.Info($"Chosen: {state}")).Show()),
        new("world-map", static canvas => WorldMiniMap.Build(canvas).Show()),
    ];

    /// <summary>
    /// Looked up on each use, so it is null while there is no local player and follows a new one.
    /// </summary>
    static PlayerInterface? Hub => LocalPlayer.Instance?.playerInterface;

    public override void RegisterDriveCommands()
    {
        // The outer lambda ignores the command's arguments and returns the action, so the local
        // player is looked up when the action runs, not at registration.
        DriveCommands.RegisterAction("respawn", static _ => static () => DriveArguments.Local.playerInterface.deathView.Respawn());
        DriveCommands.RegisterAction("touch-controls", static _ => static () => Keys.Instance.touchControls = true);
        // Gives "drawing" or "ready" only while the world map is active, and null if it is hidden
        // or there is no player or map.
        DriveValues.Register("world-map", static () => Hub?.worldMap is { SceneObject.ActiveSelf: true } map ? map.IsDrawing ? "drawing" : "ready" : null);
    }

    static void OpenDeath(Transform canvas)
    {
        var view = DeathView.Build(canvas, static () => Log.Info("Chosen: respawn"), static () => Log.Info("Chosen: pause"));
        // Needs at least one entry in the resource list; only its icon is used.
        view.AddBonusButton(GameDataBase.Instance.resourcesItemDataList[0].icon, static () => Log.Info("Chosen: bonus"));
        LocalizationText.Bind(view.SceneObject, _ => view.SetMessage(PlayerEntity.FormDeathMessage("Tom", "Tom", PlayerEntity.DeathCause.Fall)));
        view.Show();
    }

    /// <summary>
    /// Takes no canvas, unlike the other samples, because PlayerInterface.Build is given no parent.
    /// </summary>
    static void OpenHud(bool touchControls)
    {
        var quickbar = new QuickBar();
        // Take cuts a configured list that is longer than the quickbar.
        foreach (var data in PlayerConfigData.Load().quickbar.Take(QuickBar.SlotCount))
            quickbar.TryAdd(SlotProvider.Create(data, 12));
        var hud = PlayerInterface.Build(quickbar, touchControls, static () => Log.Info("Chosen: leave"), static () => { }, static () => { });
        hud.UpdatePlayerStatsView(new PlayerStateData { health = 13, hunger = 80, thirst = 45, air = 60, armor = 25, exp = 60 }, maxHealth: 20, maxAir: 100);
        hud.AddVoiceButtons(static () => Log.Info("Chosen: microphone"), static () => Log.Info("Chosen: voice chat"));
        hud.mainView.interactionProgress.Show(0.65f);
        hud.ShowToolTip("<b>Old Harbor</b>\nTwo villages, 14 chests and a lighthouse.");
        hud.privateMessageView.SendPrivateMessage("The lighthouse is under construction.");
    }
}
