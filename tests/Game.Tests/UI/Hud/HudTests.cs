namespace Tamberlyn.Game.Tests.UI.Hud;

/// <summary>The HUD in the real game, with mouse and keyboard.</summary>
public class HudTests : SurvivalTest
{
    /// <summary>
    /// Read anew on each use, since every test enters a world of its own.
    /// </summary>
    static PlayerInterface Hub => Local.playerInterface;

    [Fact]
    public void Windows_take_the_input_and_close_by_their_kind()
    {
        EnterSurvival();
        var closed = new List<string>();
        // The callback notes the names in the order of closing, which the assertions below
        // compare.
        Image Add(string name, WindowKind kind) => Hub.AddWindow(Ui.Image(Hub.windows, null, name: name), kind, () => closed.Add(name));
        var (chest, station, trade) = (Add("chest", WindowKind.Stacked), Add("station", WindowKind.Workspace), Add("trade", WindowKind.Exclusive));

        Hub.ShowView(chest);
        Hub.ShowView(trade);
        Hub.ShowView(station);
        // The workspace window closes the exclusive one but leaves the stacked chest open beneath
        // it.
        Assert.Equal(["trade"], closed);
        Assert.False(Local.inputEnable || Input.CursorLock || Hub.mainView.SceneObject.ActiveSelf);

        // Escape closes the front window and must not open the pause menu as well. The chest still
        // holds the input afterwards.
        Drive("key Escape\nexpect no object Resume");
        Assert.Equal(["trade", "station"], closed);
        Assert.False(Local.inputEnable);

        // A window that removes itself also gives the input back.
        EngineObject.DestroyNow(chest.SceneObject);
        Assert.True(Local.inputEnable && Input.CursorLock && Hub.mainView.SceneObject.ActiveSelf);
    }

    [Fact]
    public void A_hit_flashes_in_front_of_open_windows_and_lets_clicks_through()
    {
        EnterSurvival();
        Drive("key M\nexpect object WorldMiniMap");
        TimeRewardDialog.ShowDialog();
        RunFrames(2);
        Player.DamageSelf(2);
        Drive("click object TimeRewardDialog/Close\nexpect no object TimeRewardDialog\nexpect object WorldMiniMap");
        // The last canvas in the list is the one in front, so the flash covers the dialog, and yet
        // the click above reached its button.
        Assert.Equal(((RectTransform)Hub.takeDamageView.Transform).Canvas, Canvas.All[^1]);
        Drive("wait 1.1");
        Assert.False(Hub.takeDamageView.SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(PlayerEntity.DamagerSource.Creature)]
    [InlineData(PlayerEntity.DamagerSource.None)]
    public void A_bite_or_an_arrow_closes_everything_that_keeps_the_player_from_moving(PlayerEntity.DamagerSource source)
    {
        EnterSurvival();
        Drive("key I");
        ShopMenu.Show(CurrencyType.Gold);
        Hub.SceneObject.GetInChildren<MarketMenu>(includeInactive: true)!.Show();
        SettingsMenu.Existing!.TryShowView();
        // The action fails the test, because being closed by a hit must not count as a yes.
        YesNoDialogView.Show(CanvasUtil.GetCanvasTransform()!, static _ => "Sale", static _ => "Sell the horse?", static () => Assert.Fail("Sold"));
        Drive("wait 0.1\nexpect \"Sell the horse?\"");
        Player.TakeDamagePlayerLPC("Spider", 2, 0, 0, damagerSource: source);
        Drive("wait 0.2");
        Assert.True(Local.inputEnable);
        // With everything closed, the HUD itself is the next to receive the back key.
        Assert.Same(Hub, BackHandler.Front!.Get<PlayerInterface>());
    }

    [Fact]
    public void A_window_that_is_opened_during_an_attack_stays_open_until_the_next_one()
    {
        EnterSurvival();
        Bite();
        Drive("key I");
        // These hits come three seconds apart and belong to the same attack. The third is nine
        // seconds after the first bite, longer than the six-second pause that starts a new attack
        // below, so every hit has to extend it.
        for (var hit = 0; hit < 3; hit++)
        {
            Drive("wait 3");
            Bite();
            Assert.False(Local.inputEnable);
        }
        Drive("wait 6");
        Bite();
        Assert.True(Local.inputEnable);

        void Bite() => Player.TakeDamagePlayerLPC("Spider", 2, 0, 0, damagerSource: PlayerEntity.DamagerSource.Creature);
    }

    [Fact]
    public void Keys_and_the_freed_pointer_operate_the_hud()
    {
        EnterSurvival();
        Drive("key M\nexpect object WorldMiniMap\nkey X\nexpect no object PlayAnimationView\nkey M\nexpect no object WorldMiniMap");
        // The number key still selects while the HUD is hidden: Digit3 gives index 2, as indexes
        // start at zero.
        Drive("key H\nexpect no object Quickbar\nkey Digit3");
        Assert.False(Local.cameras.Hands.Enabled);
        Drive("key H\nexpect object Quickbar");
        Assert.True(Local.cameras.Hands.Enabled);
        Assert.Equal(2, Hub.quickbarView!.GetActiveEntryIndex());
        Drive("teleport 40 ~ 50\nkey Backquote\nwait-for \"(40, \"\nkey Backquote\nexpect no object PlayerPosition");

        // With the keyboard switched off, the same key must not hide the quick bar.
        KeyboardInput.SetInputEnable(false);
        Drive("key H\nkey M\nexpect object Quickbar");
        KeyboardInput.SetInputEnable(true);

        // Alt frees the pointer as long as it is held, so it is fed outside the scripts and
        // released only after the clicks.
        Input.FeedKey(Key.LeftAlt, true);
        Drive("wait 0.1\nmouse object CameraViewButton\nwait-for object ToolTip\nclick object CameraViewButton\nclick object QuickbarSlot5\nexpect view = ThirdBack\nclick 600 200");
        Assert.False(Input.CursorLock);
        Input.FeedKey(Key.LeftAlt, false);
        Drive("wait 0.1\nexpect no object ToolTip");
        Assert.True(Input.CursorLock);
        // Space follows the choice of a slot to show that it doesn't press the control that was
        // clicked last, which would change the index again.
        Drive("key Digit1\nkey Space");
        Assert.Equal(0, Hub.quickbarView.GetActiveEntryIndex());
    }

    [Fact]
    public void Death_closes_the_emotes_and_unlocks_the_respawn_after_the_countdown()
    {
        EnterSurvival();
        // The second round proves that the countdown starts at 10 again after a respawn.
        for (var death = 0; death < 2; death++)
        {
            Drive("key X\nexpect object PlayAnimationView\nconsole \"suicide\"\nwait-for \"in 10\"");
            Assert.Null(Hub.currentView);
            // The first click comes during the last second and must do nothing. After 0.5 + 0.6
            // seconds the countdown is over, and the same button works.
            Drive("wait-for \"in 1 s\"\nclick object Respawn\nwait 0.5\nexpect dead = true\nwait 0.6\nexpect no \"in 0\"\nclick object Respawn\nwait-for dead = false\nexpect object Quickbar");
            Assert.True(Local.inputEnable);
        }
    }

    [Fact]
    public void The_mount_key_works_on_an_own_rideable_creature_within_reach()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~");
        var cell = PlayerCell + new Vector3Int(0, 0, 2);
        var horse = TestCreatures.SpawnStill("horse", cell);
        RunUntil(() => horse.creatureEntity.Exists());
        string AimAtHorse(int distance) => $"teleport {cell.X} {cell.Y} {cell.Z - distance}\naim {cell.X} {cell.Y + 1} {cell.Z}\nwait 0.05\n";
        // The same distance is tried before and after the player owns the horse, so that only
        // ownership makes the difference. Six cells are then too far even for the owner.
        Drive(AimAtHorse(2) + "expect no object MountButton");
        horse.SetOwner(Player);
        Drive(AimAtHorse(6) + "expect no object MountButton");
        // Beside its neck the player stands in its hit box, and sees only the ground.
        Drive($"teleport {cell.X} {cell.Y} {cell.Z}\naim {cell.X} {cell.Y - 1} {cell.Z + 3}\nwait 0.05\nexpect object MountButton");
        Drive(AimAtHorse(2) + "expect object MountButton\nkey R\nwait-for move-state = Mounted\nwait-for object DismountButton\nkey R\nwait-for move-state = Walk");
    }

    [Fact]
    public void Leaving_twice_raises_the_exit_event_once()
    {
        EnterSurvival();
        var count = 0;
        PauseMenu.onGameExit += () => count++;
        PauseMenu.ExitWorld();
        // Added between the two calls, so a second event would be counted by both handlers and
        // give 3 instead of 1.
        PauseMenu.onGameExit += () => count++;
        PauseMenu.ExitWorld();
        Drive("wait-for scene LobbyScene");
        Assert.Equal(1, count);
    }

    [Fact]
    public void The_hand_points_at_a_highlighted_control_unless_a_menu_is_open()
    {
        EnterSurvival();
        // Until the inventory has been opened once, its button has a frame of its own.
        Drive("key I\nkey I");
        // Index 3 is the fourth slot, which the script calls QuickbarSlot4.
        var cell = (RectTransform)Hub.quickbarView!.quckbarEntryArray[3].Transform;
        Hub.HighlightElementWithHand(cell, 0);
        Drive("expect object QuickbarSlot4/Highlight");
        var hand = Hub.Transform.Find("HighlightHand")!;
        Assert.True(hand.SceneObject.ActiveSelf && cell.Contains(new(hand.Position.X, hand.Position.Y)));

        Hub.ClearHighLights();
        Drive("expect no object Highlight\nkey Escape");
        Hub.HighlightElementWithHand(cell, 0);
        Assert.False(hand.SceneObject.ActiveSelf);
        // The control is still highlighted behind the pause menu, just without the hand, and no
        // highlight is left over from before.
        Assert.Single(SceneObject.FindAll<Highlightable>());
    }

    [Fact]
    public void The_tool_tip_skips_once_and_names_a_missing_level()
    {
        EnterSurvival();
        var (tips, torch) = (Hub.tipsView, DriveArguments.FindItemOrBlock("torch"));
        // Skip swallows the next tip, and the recipe shown after it appears normally.
        tips.Skip();
        tips.Show("first");
        Assert.Null(tips.Message);
        tips.ShowRecipe(torch, levelCraft: 1);
        Assert.Equal(torch.GetTranslatedTitle(), tips.Message);
        tips.ShowRecipe(torch, levelCraft: 2);
        Assert.EndsWith("<color=red> You can make this from level 2 on.</color>", tips.Message);

        // Sending the same text twice must leave one message, not two.
        Hub.privateMessageView.SendPrivateMessage("Not here");
        Hub.privateMessageView.SendPrivateMessage("Not here");
        Assert.Single(Hub.privateMessageView.Messages);
        Drive("wait 3.1\nexpect no \"Not here\"\nexpect no object ToolTip");
    }

    /// <summary>
    /// The list holds the experience at which each level ends. At level 1, 250 points give (250 -
    /// 100) / (300 - 100) = 0.75. Level 2 lies beyond the list and counts as full.
    /// </summary>
    [Theory]
    [InlineData(0, 25, 0.25f)]
    [InlineData(1, 100, 0)]
    [InlineData(1, 250, 0.75f)]
    [InlineData(2, 300, 1)]
    public void The_experience_bar_measures_from_the_start_of_the_level(int level, int exp, float expected) =>
        Assert.Equal(expected, PlayerStatsView.GetLevelProgress(level, exp, [100, 300]));
}
