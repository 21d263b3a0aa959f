/*
 * Runs a survival player through fishing, sleeping, respawning at a bed and sitting on a chair.
 * The tests steer the game by text scripts passed to Drive, whose ~ coordinates count from the
 * player, and then read game state directly. Scripts build on each other: a block placed by one is
 * aimed at by the next, so the player's cell matters at the start of each script. Between scripts
 * the tests change state such as health, fishing duration or the respawn generator to make an
 * outcome quick, visible or repeatable.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class FishingAndRestTests : SurvivalTest
{
    /// <summary>
    /// Expects a chair two blocks ahead at foot level. It returns only after the Sit animation has
    /// begun, so a following script can move or disturb a seated player.
    /// </summary>
    const string SitDown = "aim ~ ~ ~2\nclick right\nwait-for animation-of me = Sit\nwait 0.1";

    /// <summary>
    /// Aims at the middle of the pool, which is filled from three to five blocks ahead, and needs
    /// the rod in the hand.
    /// </summary>
    const string Cast = "aim ~ ~-1 ~4 top\nclick right\nexpect activity = fishing";

    [Fact]
    public void A_cast_needs_water_breaks_when_disturbed_and_catches_fish()
    {
        EnterSurvival();
        // The first click has no water in reach and the second hits dry ground, so both are
        // refused. Three casts follow and are broken by a click, by changing the slot and by
        // moving ten blocks away. From the second cast on, a lily and reeds stand between player
        // and target and must not stop the line.
        Drive($"""
            teleport ~ ~ ~
            fill ~-1 ~-2 ~3 ~1 ~-1 ~5 water 248
            give rod
            click right
            wait-for "Too far"
            aim ~ ~-1 ~1 top
            click right
            wait-for "Can catch fish only in water"
            {Cast}
            click right
            expect activity = none
            set-block ~ ~ ~3 waterlilly
            set-block ~ ~ ~2 reeds
            {Cast}
            key 2
            wait 0.1
            expect activity = none
            key 1
            {Cast}
            teleport ~ ~ ~-10
            wait-for "Too far"
            expect activity = none
            teleport ~ ~ ~10
            """);
        Assert.False(Player.bobber.Exists());
        // The pool holds 3 x 2 x 3 = 18 blocks, yet the volume comes back as 4, so counting stops
        // at the threshold.
        Assert.Equal((2, 4), LocalPlayer.FishingInteraction.AnalizeWater(PlayerCell + new Vector3Int(0, -1, 4), thresholdDepth: 2, thresholdVolume: 4));

        Player.configData.fishing.fishingDuration = 0.3f;
        FishWhile(static () => Read("slot 2") == "none");
        Drive("expect slot 2 = \"fishRaw 1\"\nexpect \"You caught a fish\"");

        // Index 1 is the script's slot 2, where the first fish went. Swords then fill all the free
        // room until adding fails, so the next fish has to land on the ground.
        Local.QuickBar.Clear(1);
        while (Local.TryAddSlot(CreateSlot("swordIron")))
        {
        }
        FishWhile(static () => DropEntity.All.Count == 0);
        Assert.Equal("fishRaw", Assert.Single(DropEntity.All).drop!.baseData!.Name);

        void FishWhile(Func<bool> condition)
        {
            // A cast need not bring a fish, so it is repeated. The limit of 40 lets a failure show
            // in the caller's assertion instead of hanging the test.
            for (var i = 0; i < 40 && condition(); i++)
            {
                Drive(Cast);
                Assert.Same(Player.bobber!.RopeAttachment, Player.HeldLine!.RopeEnd);
                Drive("wait-for activity = none\nwait 0.1");
            }
        }
    }

    [Fact]
    public void A_bed_heals_up_to_the_maximum_and_a_click_or_a_step_restores_position_and_view()
    {
        EnterSurvival();
        Drive("teleport ~ ~ ~\ngive bedRed\naim ~ ~-1 ~2 top\nclick right\nwait 0.3");
        var (start, bed) = (Player.Transform.Position, PlayerCell + new Vector3Int(0, 0, 2));
        // One point below the maximum makes the healing visible, and the exact 20 expected later
        // shows that it stops there.
        State.health = 19;
        // The far half.
        Drive("aim ~ ~ ~3\nclick right\nwait-for activity = sleeping\nexpect view = ThirdForward\nwait-for health > 19\nexpect health = 20\nexpect animation-of me = sleep");
        Assert.Equal(bed, Player.Transform.Position);
        // The view on the screen has changed to ThirdForward, but the player's own setting must
        // stay as it was.
        Assert.Equal(0, SettingsManager.CameraView);

        Drive("click right\nwait 0.5\nexpect activity = none\nexpect view = First");
        Assert.Equal(0, Vector3.Distance(start, Player.Transform.Position), 0.05f);
        Assert.Equal(1, Local.regeneration.RegenPerSecond);
        // The bed was clicked with the view turned down to it, so a lowered view after rising is
        // the old one restored.
        Assert.True(Local.camera!.Transform.Forward.Y < -0.2f);

        Drive("aim ~ ~ ~3\nclick right\nwait-for activity = sleeping\nkey W\nwait 0.5\nexpect activity = none\nexpect view = First");

        // An enemy that can't come in disturbs nobody, also where a window is open.
        const string Walls = "~-1 ~ ~-1 ~-1 ~1 ~4 {0}\nfill ~1 ~ ~-1 ~1 ~1 ~4 {0}\nfill ~ ~ ~-1 ~ ~1 ~-1 {0}\nfill ~ ~ ~4 ~ ~1 ~4 {0}";
        // Walls starts without "fill" because the caller puts that in front. The four walls are
        // two blocks high, enclose player and bed, and have no roof. With stone the mad spider
        // disturbs nobody, and with air the same click is refused.
        Drive($"fill {string.Format(Walls, "stone")}\nspawn spider ~6 ~ ~\nwait-for creature-state spider = Mad\nclick right\nwait-for activity = sleeping\nclick right\nwait 0.5");
        Drive($"fill {string.Format(Walls, "air")}\nwait-for creature-state spider = Mad\nclick right\nexpect activity = none\nexpect \"You cant sleep when enemies near\"");
    }

    [Fact]
    public void Who_has_slept_in_a_bed_respawns_beside_it_as_long_as_it_stands()
    {
        // Dying far from the bed at 40, 40 makes sure that a respawn beside it can't be explained
        // by the place of death.
        const string DieFarAway = "teleport 200 ~ 200\nconsole \"suicide\"\nwait-for dead = true\nwait 1.5\nrespawn\nwait-for dead = false\nwait 0.5";
        EnterSurvival();
        Drive("teleport 40 ~ 40\ngive bedRed\naim ~ ~-1 ~2 top\nclick right\nwait 0.3\naim ~ ~ ~3\nclick right\nwait-for activity = sleeping\nclick right\nwait 0.5");
        var (bedside, feet) = (PlayerCell, Player.Transform.Position);
        // A house with a low roof.
        Drive($"fill ~-1 ~3 ~-1 ~1 ~3 ~5 plankOak\n{DieFarAway}");
        // The roof three blocks above the feet must not push the respawn up onto it or aside.
        Assert.Equal(0, Vector3.Distance(feet, Player.Transform.Position), 0.1f);

        // The player leaves the world far from the bed, so the later return to the bedside has to
        // come from the remembered bed and not from the saved position.
        Drive("teleport 200 ~ 200\nwait 0.5");
        LeaveWorld();
        EnterSurvival("name=Survival");
        Drive(DieFarAway);
        Assert.Equal(bedside, PlayerCell);

        // The last respawn left the player at the bedside, so two blocks ahead is the bed itself.
        Drive($"set-block ~ ~ ~2 air\n{DieFarAway}");
        Assert.True(Vector3.Distance(bedside, PlayerCell) > 10);
    }

    [Fact]
    public void A_chair_faces_its_way_and_is_left_by_moving_dying_or_breaking_it()
    {
        EnterSurvival();
        Drive($"teleport ~ ~ ~\nset-block ~ ~ ~2 chair 1\n{SitDown}");
        // The click was aimed along Z, so facing along X comes from the chair.
        Assert.Equal(1, Player.Transform.Forward.X, 0.01f);
        Drive($"key S\nwait 0.5\nexpect activity = none\n{SitDown}");
        // A seated player's cell is the chair's cell, so clearing it breaks the chair. The new
        // chair is placed relative to where the player stands afterwards.
        Drive($"set-block {PlayerCell.X} {PlayerCell.Y} {PlayerCell.Z} air\nwait 0.2\nexpect activity = none\nset-block ~ ~ ~2 chair 1\n{SitDown}");
        Player.DamageSelf(100);
        Drive("wait-for dead = true\nexpect activity = none");
        Assert.False(Local.MovementLocked);
    }

    [Fact]
    public void A_seated_player_who_is_moved_away_stands_up()
    {
        EnterSurvival();
        var start = PlayerCell;
        // A random respawn point can be right beside the chair.
        RespawnPointFinder.Generator = new Random(1);
        // Both ways move the player without any key press: the respawn for stuck players and a
        // teleport by eight blocks.
        foreach (var move in (Action[])[Local.StuckManualRespawn, () => Local.TeleportPlayerLPC(start + new Vector3Int(8, 0, 0))])
        {
            Drive($"teleport {start.X} {start.Y} {start.Z}\nset-block ~ ~ ~2 chair 1\n{SitDown}");
            move();
            Drive("wait 0.5\nexpect activity = none");
            // The chair is two blocks from the start, so a greater distance rules out standing
            // beside it. The measured speed shows that the legs are free again.
            Assert.True(Vector3.Distance(start, Player.Transform.Position) > 2 && MeasureSpeed() > 1);
        }
        // The generator is shared beyond this test, so the seeded one is replaced again.
        RespawnPointFinder.Generator = Random.Shared;
    }
}
