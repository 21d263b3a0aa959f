namespace Tamberlyn.Game.Tests;

public sealed class TutorialTests : RealGameTest
{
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

    public TutorialTests() => TutorialManager.IsEnabled = true;

    public override void Dispose()
    {
        TutorialManager.IsEnabled = DailyRewardDialog.OpensAutomatically = Keys.Instance.touchControls = false;
        base.Dispose();
    }

    [Fact]
    public void With_touch_controls_the_tutorial_builds_a_free_hut_pays_its_reward_and_starts_the_quests()
    {
        Keys.Instance.touchControls = true;
        StartInLobby();
        var gold = int.Parse(Read("gold"));
        PlayUntil("RewardVideoPackDialog");
        Drive($"""
            expect gold = {gold + 100}
            expect quest = none
            click object RewardVideoPackDialog/Close
            click object QuestsButton
            click object QuestsMenu/Close
            wait-for quest = 0
            """);
        Assert.True(TutorialManager.Instance.IsComplete());
        Assert.False(TutorialManager.IsInWorldTutorialPending);
    }

    [Fact]
    public void The_daily_reward_comes_between_the_introduction_and_the_nickname()
    {
        DailyRewardDialog.OpensAutomatically = true;
        StartInLobby();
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
        Drive("""
            wait 0.2
            click object SkipTutorial
            click object Yes
            wait-for no object SkipTutorial
            click object Play
            wait-for object Template_birch_island
            """);
        Assert.True(TutorialManager.Instance.IsComplete());
    }

    [Theory]
    [InlineData("TutorialWalk", "key W 0.1")]
    [InlineData("TutorialDestroyBlock", "wait 0.1")]
    [InlineData("TutorialPlaceBuilding", "wait 0.1")]
    [InlineData("BuildingCompletedOk", "wait 0.1")]
    public void Skipping_in_the_world_gives_back_every_control_and_no_later_step_appears(string step, string action)
    {
        StartInLobby();
        PlayUntil(step);
        var gold = Read("gold");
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
            """);
        Assert.False(TutorialManager.Instance.IsComplete());

        LeaveWorld();
        PlayUntil("TutorialCamera");
    }

    static void PlayUntil(string lastStep)
    {
        foreach (var (step, keys, touch) in script.TakeWhile(entry => entry.Step != lastStep))
            if ((Keys.Instance.touchControls ? touch ?? keys : keys) is { } lines)
                Drive($"wait-for object {step}\n{lines}");
        Drive($"wait-for object {lastStep}");
    }
}
