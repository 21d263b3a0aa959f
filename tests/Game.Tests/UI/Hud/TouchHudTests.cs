/*
 * Plays the game with touch controls on and checks which buttons are shown, what they do and when
 * they let go. Short presses go through click lines in a script, long ones through Hold, which
 * feeds a raw touch at the centre found by GetCenter and keeps it down while its script runs. The
 * results are read from the player's state, the world or the scene. The constructor turns touch
 * controls on and Dispose turns them off again, because the setting is shared.
 */
namespace Tamberlyn.Game.Tests.UI.Hud;

/// <summary>The HUD in the real game, with touch controls only.</summary>
public class TouchHudTests : SurvivalTest
{
    public TouchHudTests() => Keys.Instance.touchControls = true;

    public override void Dispose()
    {
        Keys.Instance.touchControls = false;
        base.Dispose();
    }

    [Fact]
    public void The_action_buttons_follow_the_move_state()
    {
        EnterSurvival();
        Drive("expect no object FlyButton\nexpect no object UpButton\nclick object CrouchButton\nwait 0.5");
        Assert.True(State.isCrouched);
        Drive("click object CrouchButton\nwait 0.5");
        Assert.False(State.isCrouched);
        Hold("JumpButton", "wait-for grounded = false");

        // God mode brings the FlyButton, and flying replaces the jump and crouch buttons with
        // those for up and down.
        Drive("wait-for grounded = true\nconsole \"god\"\nclick object FlyButton\nwait-for move-state = Fly\nwait-for no object JumpButton\nexpect no object CrouchButton");
        // The height on the ground is the reference for all the heights below, as the player
        // leaves it by flying and diving.
        var ground = PlayerCell.Y;
        Hold("UpButton", $"wait-for y > {ground + 3}");
        Hold("DownButton", $"wait-for y < {ground + 1}");
        Drive("click object FlyButton\nwait-for object JumpButton\nconsole \"god\"\nwait-for grounded = true");

        // The ground under the player becomes a pool, 3 by 3 and six blocks deep, so the player
        // sinks in and swims. Its lowest water is at ground - 6, which leaves room to dive below
        // ground - 4.
        Drive("fill ~-1 ~-6 ~-1 ~1 ~-1 ~1 water\nwait-for move-state = Swim");
        Hold("DownButton", $"wait-for y < {ground - 4}");
        Drive("click object PauseButton\nclick object Stuck\nwait-for object JumpButton");
    }

    [Fact]
    public void The_direction_buttons_replace_the_joystick_and_a_window_releases_them()
    {
        // Set before the world is entered, so that the HUD starts with direction buttons.
        SettingsManager.ControlsType = 1;
        EnterSurvival();
        Drive("expect no object Ring\nteleport ~ ~ ~");
        Hold("Backward", $"wait-for z < {PlayerCell.Z - 2}");

        // This touch is never ended by the test. Opening the map has to release the button,
        // otherwise the player would walk on after the window closes.
        Input.FeedTouch(3, GetCenter("Right"), TouchPhase.Began);
        Drive($"wait-for x > {PlayerCell.X + 1}\nclick object MapButton\nclick object WorldMiniMap/Close");
        Assert.Equal(0, JoystickView.Instance!.horizontal);
    }

    [Fact]
    public void Saved_size_and_transparency_settings_apply_to_both_thumbs_at_once()
    {
        EnterSurvival();
        foreach (var (level, scale, alpha) in ((int, float, float)[])[(0, 0.7f, 1), (2, 1.3f, 0.33f)])
        {
            // Settings saved by earlier versions can hold one step more, which hid the controls.
            (SettingsManager.ControlsSize, SettingsManager.ControlsTransparency) = (level, level == 2 ? 3 : level);
            // No frame runs between saving and the checks, so Save itself has to apply both
            // settings.
            SettingsManager.Save();
            foreach (var controls in (Transform[])[JoystickView.Instance!.Transform, JoystickView.Instance.rightControlsContainer])
            {
                Assert.Equal(scale, controls.LocalScale.X, 0.01f);
                Assert.Equal(alpha, controls.SceneObject.Get<CanvasGroup>()!.Alpha, 0.01f);
            }
        }
    }

    [Fact]
    public void The_use_button_eats_one_item_and_fills_a_flask_at_water()
    {
        EnterSurvival();
        // The player must be hungry for eating to have an effect that can be waited for.
        State.hunger = 10;
        // A torch cannot be used, so the button appears only with the apples. The three seconds
        // after the meal would reveal a second apple being eaten: 3 - 1 leaves 2.
        Drive("give torch\nexpect no object UseButton\ngive appleRed 3\nclick object UseButton\nwait-for hunger > 10\nwait 3");
        Assert.Equal(2, Local.HandSlot!.count);

        // The flask alone does not bring the button; it takes water under the aim.
        Drive("give woodFlask\nfill ~-1 ~-1 ~1 ~1 ~-1 ~3 water\nwait 0.1\nexpect no object UseButton\naim ~ ~-1 ~2 top\nclick object UseButton");
        // The filled flask may end up in the quickbar or in the inventory, so both are searched.
        RunUntil(static () => Local.QuickBar.Stacks.Concat(Local.Inventory.Stacks).Any(static slot => slot.baseData == ItemDataBase.Instance!.woodFlaskWater));
    }

    [Fact]
    public void The_destroy_button_breaks_its_block_only_while_it_is_held()
    {
        EnterSurvival();
        var image = Ui.Icon(Local.playerInterface.Transform, "hammer").Named("Destroy");
        // Without this the image would not receive the touch.
        image.RaycastTarget = true;
        image.SceneObject.Add<DestroyBlockButton>().Init(PlayerCell + new Vector3Int(0, 0, -3));
        // A short click followed by a long wait shows that breaking stops on release.
        Drive("set-block ~ ~ ~-3 dirt\nclick object Destroy\nwait 5\nexpect block ~ ~ ~-3 = dirt");
        Hold("Destroy", "wait-for block ~ ~ ~-3 = air\nwait 1");
    }

    static Vector2 GetCenter(string name)
    {
        // Corners 0 and 2 lie diagonally opposite, so their average is the centre: (100, 40) and
        // (180, 120) give (140, 80).
        Span<Vector3> corners = stackalloc Vector3[4];
        SceneObject.FindAll<Image>().First(image => image.Name == name).Rect.GetWorldCorners(corners);
        return new Vector2(corners[0].X + corners[2].X, corners[0].Y + corners[2].Y) / 2;
    }

    /// <summary>
    /// Keeps a finger on the button while the lines run. The wait comes first because GetCenter
    /// fails if the button does not exist yet, and the two frames at the end let the game handle
    /// the release before the next step.
    /// </summary>
    static void Hold(string button, string lines)
    {
        Drive($"wait-for object {button}");
        var center = GetCenter(button);
        Input.FeedTouch(3, center, TouchPhase.Began);
        Drive(lines);
        Input.FeedTouch(3, center, TouchPhase.Ended);
        RunFrames(2);
    }
}
