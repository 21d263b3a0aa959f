/*
 * Plays the tutorial from the first lobby screen to the final reward, and checks what happens when
 * it is skipped, interrupted or resumed from saved files. The script table is the shared backbone:
 * its entries are in playing order, and PlayUntil works through them from the top, waiting for
 * each step's object before sending the lines that complete it. A test therefore calls PlayUntil
 * while the tutorial stands at its beginning. The constructor switches the tutorial on and Dispose
 * switches it off again, together with the daily reward and touch flags, because these outlive a
 * single test.
 */
namespace Tamberlyn.Game.Tests.UI.Tutorial;

public sealed class TutorialTests : RealGameTest
{
    /// <summary>
    /// Waiting for the button to vanish makes sure that the lines after these run once the tutorial
    /// has ended.
    /// </summary>
    const string SkipLines = "wait 0.2\nclick object SkipTutorial\nclick object Yes\nwait-for no object SkipTutorial";

    /// <summary>The object that marks each step, and the drive lines that complete it with keys and mouse, and with touch if that differs.</summary>
    static readonly (string Step, string? Keys, string? Touch)[] script =
    [
        ("LoadingTutorialView", "click object Next\nclick object Next\nclick object Next\nclick object Next\nclick object Next\nwait-for no object LoadingTutorialView", null),
        ("NicknameDialog", "click object ConfirmNickname", null),
        ("TutorialCharacter", "click object Character", null),
        // The default entries, which need no applying.
        ("TutorialSelectSkin", "wait 0.2\nclick object skin_fair", null),
        ("TutorialEyesCategory", "click object EyesTab", null),
        ("TutorialSelectEyes", "click object eyes_brown", null),
        ("TutorialCloseCharacter", "click object CharacterMenu/Close", null),
        ("TutorialPlay", "click object Play", null),
        ("TutorialSelectWorld", "wait 0.2\nclick object Template_birch_island", null),
        ("TutorialStartWorld", "click object Start", null),
        ("TutorialCamera", "look 40 0 0.2", "drag 700 400 760 400 0.3"),
        ("TutorialSelectInput", null, "click object SelectJoystick"),
        ("TutorialWalk", "key W 0.2", "click object Ring"),
        ("TutorialJump", "key Space 0.1", "mouse object JumpButton\nhold left 0.2"),
        ("TutorialOpenCraft", "key J", "click object CraftButton"),
        ("TutorialChooseRecipe", "click object RecipePlankBirch", null),
        ("TutorialCraft", "click object Create", null),
        ("TutorialPlaceBlock", "click right", "click 640 360"),
        ("TutorialDestroyBlock", "press left\nwait-for object TutorialOpenBuildings\nrelease left", "mouse 640 360\npress left\nwait-for object TutorialOpenBuildings\nrelease left"),
        ("TutorialOpenBuildings", "key N", "click object ConstructionButton"),
        ("TutorialChooseBuilding", "wait 0.2\nclick object starterHut_action", null),
        ("TutorialPlaceBuilding", "wait 0.1\nkey Enter", "click object ConfirmPlacing"),
        ("TutorialBuild", "press right\nwait-for object TutorialFinishBuilding\nrelease right", "wait 0.5\nmouse 640 360\npress left\nwait-for object TutorialFinishBuilding\nrelease left"),
        ("TutorialFinishBuilding", "key End", "click object FinishBuilding"),
        ("BuildingCompletedOk", "click object BuildingCompletedOk", null),
        ("TutorialEnd", "click object FinishTutorial", null),
        ("Claim", "click object Claim", null),
    ];

    /// <summary>
    /// Set before the test body runs, so the tutorial is already on when a test starts the lobby.
    /// </summary>
    public TutorialTests() => TutorialManager.IsEnabled = true;

    public override void Dispose()
    {
        // All three flags are shared with other tests, which expect neither the tutorial, nor the
        // daily reward, nor touch controls.
        TutorialManager.IsEnabled = DailyRewardDialog.OpensAutomatically = Keys.Instance.touchControls = false;
        base.Dispose();
    }

    [Fact]
    public void With_touch_controls_the_tutorial_builds_a_free_hut_pays_its_reward_and_starts_the_quests()
    {
        // Set before the lobby starts. PlayUntil also reads it to choose between the key and touch
        // lines.
        Keys.Instance.touchControls = true;
        StartInLobby();
        // The starting balance is read because the reward of 100 comes on top of it.
        var gold = int.Parse(Read("gold"));
        // No script entry has this name, so the whole script is played and the message awaited at
        // the end.
        PlayUntil("QuestMessage");
        // Crafting yields 4 planks, placing one leaves 3, and breaking it brings back the fourth.
        // Finding 4 here shows that the hut used none.
        Drive($"""
            expect gold = {gold + 100}
            expect quest = 0
            expect item-count plankBirch = 4
            wait 2
            expect no object RewardVideoPackDialog
            expect no object BonusPackButton/Highlight
            """);
        // The quests don't wait until the player has looked at their list.
        Local.PickUpBlock(SlotProvider.Create(DriveArguments.FindItemOrBlock("woodBirch"), 5));
        // The planks made in the tutorial count for the next quest.
        Drive("wait-for quest > 0");
        // Passes 310 seconds of game time in 1000 frames, after which the bonus pack that was
        // absent above has to be highlighted.
        RunFrames(1000, 0.31);
        Drive("click object BonusPackButton/Highlight\nclick object RewardVideoPackDialog/Close\nexpect no object BonusPackButton/Highlight");
        Assert.True(TutorialManager.Instance.IsComplete());
        Assert.False(TutorialManager.IsInWorldTutorialPending);
        // The island lies where generation has put sea and fish.
        Assert.NotEmpty(CreatureSystem.AllActiveCreatures);
        // This would also pass with no creatures at all, hence the check before it. Each fish is
        // tested by the block in its own cell.
        Assert.DoesNotContain(CreatureSystem.AllActiveCreatures, static creature => creature.IsFish && BlockProvider.Get(creature.Cell) != BlockDataBase.WaterID);
    }

    [Fact]
    public void The_daily_reward_comes_between_the_introduction_and_the_nickname()
    {
        // Has to be set before the lobby starts, since the dialog opens by itself. Dispose clears
        // it.
        DailyRewardDialog.OpensAutomatically = true;
        StartInLobby();
        // Only the introduction's lines are taken from the script, because the daily reward comes
        // where the script goes straight on to the nickname. The order of the clicks is what is
        // tested.
        Drive($"{script[0].Keys}\nclick object ClaimOnce\nclick object Claim\nclick object ConfirmNickname\nwait-for object TutorialCharacter");
    }

    [Theory]
    [InlineData("LoadingTutorialView")]
    [InlineData("NicknameDialog")]
    [InlineData("TutorialPlay")]
    public void Skipping_in_the_lobby_frees_the_menu_and_ends_all_tutorials(string step)
    {
        StartInLobby();
        PlayUntil(step);
        // Answering No must leave the tutorial running, as SkipLines then needs its skip button.
        // Afterwards Play has to lead to the world templates without further guidance.
        Drive($"""
            wait 0.2
            key Escape
            wait-for object YesNoDialogView
            click object No
            {SkipLines}
            click object Play
            wait-for object Template_birch_island
            """);
        Assert.True(TutorialManager.Instance.IsComplete());
    }

    [Fact]
    public void A_player_who_skips_in_the_lobby_gets_the_quests_on_the_island()
    {
        StartInLobby();
        // The skip made in the lobby must still hold in the world: the first quest begins and no
        // skip button appears.
        Drive($"""
            {SkipLines}
            click object Play
            click object Template_birch_island
            click object Start
            wait-for quest = 0
            expect no object SkipTutorial
            """);
    }

    [Fact]
    public void The_settings_open_during_the_tutorial_and_stay_usable_after_it()
    {
        StartInLobby();
        // Opens and saves the settings over the introduction, which must still be there
        // afterwards, because PlayUntil begins with it.
        Drive("""
            wait-for object LoadingTutorialView
            wait 0.2
            click object TutorialSettings
            click object AudioTab
            click object SaveSettings
            wait-for no object SettingsMenu
            """);
        PlayUntil("TutorialJump");
        // During the tutorial Escape opens the skip question, which also leads to the settings.
        // Closing them must return to the same step. Once the tutorial has been skipped, Escape
        // must lead to the usual menu and its Settings button.
        Drive("""
            wait 0.2
            key Escape
            click object OpenSettings
            wait-for object SettingsMenu
            wait 0.2
            key Escape
            wait-for no object SettingsMenu
            expect object TutorialJump
            wait 0.1
            key Escape
            click object Yes
            wait-for no object SkipTutorial
            key Escape
            click object Settings
            wait-for object SettingsMenu
            """);
    }

    /// <summary>Plays once and copies the data folder at each step, as a kill right after an autosave leaves it. A new game then starts on each copy.</summary>
    [Fact]
    public void After_a_kill_at_any_step_the_tutorial_can_be_replayed_or_skipped()
    {
        // The copies are kept in memory with a note of whether a world was loaded, which decides
        // how each one is resumed.
        var copies = new List<(string Step, bool HasWorld, Dictionary<string, byte[]> Files)>();
        StartInLobby();
        // Steps without key lines appear only with touch controls, so there is nothing to copy for
        // them here.
        foreach (var (step, keys, _) in script.Where(static entry => entry.Keys is not null))
        {
            Drive($"wait-for object {step}");
            // In the lobby there is no world to save, so the files are taken as they are.
            if (WorldEntity.IsGameReady)
                Drive("save");
            // Copied before the step's own lines run, so that each copy holds a game in which the
            // step has begun but is not completed.
            copies.Add((step, WorldEntity.IsGameReady, ReadDataFolder()));
            Drive(keys!);
        }

        foreach (var (step, hasWorld, files) in copies)
        {
            try
            {
                // Copies from the lobby must play through the introduction again. Copies with a
                // world must offer to continue it, after a skip unless the tutorial had already
                // reached Claim.
                Restart(files);
                if (hasWorld)
                    ContinueWithoutTutorial(wasCompleted: step == "Claim");
                else
                    PlayUntil("TutorialStartWorld");
            }
            catch (Exception error)
            {
                // Names the step, because one test covers them all. The first error is kept as the
                // inner exception.
                throw new InvalidOperationException($"Killed at {step}", error);
            }
        }

        // This copy was taken with a building in progress. Replaying must replace the island: no
        // building is left over, and one world remains under the plain name.
        Restart(copies.Single(static copy => copy.Step == "TutorialFinishBuilding").Files);
        PlayUntil("TutorialCamera");
        Drive("expect building = none\nsave");
        Assert.Equal(["Birch Island"], WorldSaveUtil.GetInfFileNamesList().Select(static world => world.name));
    }

    [Fact]
    public void An_island_that_was_played_without_the_tutorial_is_not_replaced()
    {
        StartInLobby();
        PlayUntil("TutorialCamera");
        // Continuing the island while the tutorial is off makes it a world the player has used.
        // The next tutorial must then leave it alone and create one with a number added to its
        // name.
        TutorialManager.IsEnabled = false;
        LeaveWorld();
        Drive("click object Continue\nwait-for loaded = true");
        TutorialManager.IsEnabled = true;
        LeaveWorld();
        PlayUntil("TutorialCamera");
        Assert.Equal("Birch Island 2", Read("world-name"));
    }

    /// <summary>
    /// The action leaves the step unfinished. Walking, for instance, gets 0.1 seconds where the
    /// script uses 0.2 to complete it.
    /// </summary>
    [Theory]
    [InlineData("TutorialWalk", "key W 0.1")]
    [InlineData("TutorialDestroyBlock", "wait 0.1")]
    [InlineData("TutorialPlaceBuilding", "wait 0.1")]
    [InlineData("BuildingCompletedOk", "wait 0.1")]
    public void Skipping_in_the_world_gives_back_every_control_and_no_later_step_appears(string step, string action)
    {
        StartInLobby();
        PlayUntil(step);
        // The island's animals wander, and one could stand where the block is placed.
        foreach (var animal in CreatureSystem.AllActiveCreatures.ToArray())
            animal.Despawn();
        // Compared again after the skip, which must not pay the reward.
        var gold = Read("gold");
        // Tries the controls one after another: a stone placed on top of 122 76 124 must appear
        // one higher at y = 77, is mined again, and walking must change x. The wait of 6 seconds
        // gives a late step or reward time to show itself.
        Drive($"""
            {action}
            key Escape
            click object Yes
            wait-for quest = 0
            wait-for building = none
            teleport 122 77 122
            give stone 2
            aim 122 76 124 top
            click right
            wait-for block 122 77 124 = stone
            give pickTitanium
            mine 122 77 124
            key D 0.4
            expect x > 122.5
            wait 6
            expect no object SkipTutorial
            expect gold = {gold}
            key I
            wait-for object InventoryMenu
            """);
        Assert.True(TutorialManager.Instance.IsComplete());
    }

    [Fact]
    public void A_closed_window_an_animal_in_the_way_or_an_interruption_never_blocks_the_tutorial()
    {
        StartInLobby();
        PlayUntil("TutorialCraft");
        // Closing the craft window must bring back the step that opens it. The cow stands close to
        // where the block goes, yet the block must still be placed, which leaves 3 of the 4
        // planks.
        Drive("""
            key J
            wait-for object TutorialOpenCraft
            key J
            click object RecipePlankBirch
            click object Create
            wait-for object TutorialPlaceBlock
            spawn cow 128 77 129
            wait-for creature-distance cow < 2
            click right
            wait-for object TutorialDestroyBlock
            expect item-count plankBirch = 3
            """);
        // Leaving the world tests an interruption only while the tutorial is still incomplete.
        Assert.False(TutorialManager.Instance.IsComplete());

        LeaveWorld();
        PlayUntil("TutorialCamera");
    }

    /// <summary>
    /// Completes the steps before the given one and then waits for that one without carrying it
    /// out. It starts at the first entry on each call.
    /// </summary>
    static void PlayUntil(string lastStep)
    {
        // Touch lines fall back to the key lines when a step has none of its own. A step left with
        // neither, such as TutorialSelectInput with keys, is passed over.
        foreach (var (step, keys, touch) in script.TakeWhile(entry => entry.Step != lastStep))
            if ((Keys.Instance.touchControls ? touch ?? keys : keys) is { } lines)
                Drive($"wait-for object {step}\n{lines}");
        Drive($"wait-for object {lastStep}");
    }

    /// <summary>
    /// Paths are stored relative to the data folder, so that Restart can write the files under a
    /// different one.
    /// </summary>
    static Dictionary<string, byte[]> ReadDataFolder() => Directory.EnumerateFiles(App.PersistentPath, "*", SearchOption.AllDirectories)
        .Where(static path => Path.GetExtension(path) is ".json" or ".inf" or ".dat")
        .ToDictionary(static path => Path.GetRelativePath(App.PersistentPath, path), File.ReadAllBytes);

    /// <summary>Stops the running game, and starts another on a new data folder with these files.</summary>
    void Restart(Dictionary<string, byte[]> files)
    {
        // Runs on the same instance at each restart and once more when xUnit ends the test, so
        // Dispose has to tolerate repeated calls.
        Dispose();
        // The constructor must run before the files are written, as it sets up the new data
        // folder. It also switches the tutorial back on, which Dispose has just switched off.
        var game = new TutorialTests();
        foreach (var (name, content) in files)
        {
            var path = Path.Combine(App.PersistentPath, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, content);
        }
        // The order matters: the files are in place first, then the preferences are closed, and
        // only then does the lobby start on them.
        PlayerPrefs.Close();
        game.StartInLobby();
    }

    /// <summary>
    /// A completed tutorial has no skip button, so clicking it would fail. Opening the inventory at
    /// the end shows that the controls are free.
    /// </summary>
    static void ContinueWithoutTutorial(bool wasCompleted)
    {
        if (!wasCompleted)
            Drive(SkipLines);
        Drive("click object Continue\nwait-for quest = 0\nwait-for object QuestMessage\nkey I\nwait-for object InventoryMenu");
    }
}
