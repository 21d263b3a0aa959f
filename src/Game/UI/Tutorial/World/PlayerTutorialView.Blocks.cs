namespace Tamberlyn.Game;

/// <summary>The steps that teach crafting, placing and breaking a block.</summary>
public sealed partial class PlayerTutorialView
{
    const float BlockAreaSize = 300;

    public Vector3Int placeBlockPos = new(128, 77, 130);

    /// <summary>The pitch at which the crosshair is on the ground of <see cref="placeBlockPos"/>.</summary>
    public float placeBlockYRotation = -38;

    /// <summary>The middle of the screen, where the locked camera shows <see cref="placeBlockPos"/>.</summary>
    Image blockArea = null!;
    bool isViewLocked;

    static CraftData PlankRecipe => CraftDataBase.PlayerCraftDB.First(static recipe => recipe.Name.Contains("PlankBirch", StringComparison.OrdinalIgnoreCase));

    static BaseData Planks => PlankRecipe.outputItem!;

    static bool IsCraftMenuOpen => Hub.playerCraftMenu.SceneObject.ActiveSelf;

    static bool IsRecipeSelected => Hub.playerCraftMenu.GetSelectedEntry()?.GetOutput() == Planks;

    static bool HasPlanks => PlankCount > 0;

    static int PlankCount => Player.QuickBar.Stacks.Where(static slot => slot.Holds(Planks)).Sum(static slot => slot.count);

    /// <summary>A step that asks for one HUD button, which is the only one unlocked.</summary>
    static TutorialStep CreateButtonStep(string name, HudButtonId id, TextSource touchText, TextSource keysText)
    {
        Hub.RestrictButtons(other => other == id);
        var button = Hub.GetButton(id)!;
        return new TutorialStep(name, ChooseText(touchText, keysText)) { Target = () => button, Keys = KeysUnlessTouch(button.Key!) };
    }

    /// <summary>Puts planks into the hand again if the player has dropped them or selected another cell.</summary>
    static void KeepPlanksInHand(int count)
    {
        if (!HasPlanks)
            Player.PickUpBlock(SlotProvider.Create(Planks, count));
        var quickbar = Hub.quickbarView!;
        if (quickbar.GetActiveEntry().slot.baseData != Planks && quickbar.GetSlotEntryById([Planks.GetID()]) is { } entry)
            quickbar.SetActiveEntry(entry.index);
    }

    /// <summary>The tutorial lends planks, and takes no more back than those: what the player has made stays theirs.</summary>
    static void SetPlankCount(int count)
    {
        while (Player.QuickBar.Remove(Planks, int.MaxValue)) { }
        if (count > 0)
            Player.TryAddSlot(SlotProvider.Create(Planks, count));
    }

    void ShowCraftView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_craft_menu");
        Hub.SetOnFootControlsVisible(true);
        overlay.Show(CreateButtonStep("TutorialOpenCraft", HudButtonId.Craft, static texts => texts.openCraftTutorial, static texts => texts.openCraftTutorialKeys)
            .When(static () => IsCraftMenuOpen, ShowChooseRecipeView));
    }

    void ShowChooseRecipeView()
    {
        // The player may have been here before, and closed the window.
        foreach (var (ingredient, count) in PlankRecipe.inputs[0].Ingredients)
            if (!Player.QuickBar.Stacks.Any(slot => slot.Holds(ingredient) && slot.count >= count))
                Player.PickUpBlock(SlotProvider.Create(ingredient, count));
        Hub.playerCraftMenu.UpdateMenu();
        overlay.Show(new TutorialStep("TutorialChooseRecipe", static texts => texts.chooseRecipeTutorial)
        {
            IsModal = true,
            Target = static () => Hub.playerCraftMenu.AvailableCraftEntries.Find(static entry => entry.GetOutput() == Planks),
        }
        .When(static () => !IsCraftMenuOpen, ShowCraftView)
        .When(static () => IsRecipeSelected, ShowCraftRecipeView));
    }

    void ShowCraftRecipeView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_craft_block");
        overlay.Show(new TutorialStep("TutorialCraft", static texts => texts.pressCraftTutorial) { IsModal = true, Target = static () => Hub.playerCraftMenu.data.createButton }
            .When(static () => HasPlanks, ShowPlaceBlockView)
            .When(static () => !IsCraftMenuOpen, ShowCraftView)
            .When(static () => !IsRecipeSelected, ShowChooseRecipeView));
    }

    void ShowPlaceBlockView()
    {
        Hub.HidePlayerCraft();
        Hub.RestrictButtons(static _ => false);
        Player.SetCameraMode((int)PlayerViewState.First);
        Player.SetFlyRestriction(true);
        Player.Actions.RestrictBuild(placeBlockPos);
        var isTeleported = false;
        Player.OnTeleported += _ => isTeleported = true;
        Player.TeleportPlayerLPC(spawnPoint - new Vector3(0, 0.5f, 0), new(spawnRotation, placeBlockYRotation));
        Player.LockMovement();
        isViewLocked = true;
        overlay.Show(new TutorialStep("TutorialTeleport").When(() => isTeleported, PlaceBlockOnTeleported));
    }

    void PlaceBlockOnTeleported()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_build_block");
        Player.LockCameraRotation();
        Player.ForceRotateReliable(spawnRotation, placeBlockYRotation);
        BlockOverlay.Spawn(BlockOverlay.OverlayType.TutorialPlaceBlock, 5, placeBlockPos, requireBlock: false);
        overlay.Show(new TutorialStep("TutorialPlaceBlock", ChooseText(static texts => texts.tutorialBuildBlock, static texts => texts.tutorialBuildBlockKeys))
        {
            Target = () => IsTouch ? blockArea : null,
            Keys = KeysUnlessTouch(Keys.Instance.use),
            OnFrame = static () => KeepPlanksInHand(PlankRecipe.outputCount),
        }
        .When(IsBlockPlaced, ShowDestroyBlockView)
        .When(() => IsTouch ? Input.MouseUp(0) && blockArea.Rect.Contains(Input.MousePosition) : Keys.Instance.use.IsUp && Input.CursorLock, HidePlaceBlockView));
    }

    /// <summary>Places the block for a player whose click failed, as when an animal is in the way: the player can't step aside.</summary>
    void HidePlaceBlockView()
    {
        NetworkManager.SendUpdateBlockOthers(placeBlockPos, 0, (ushort)Planks.GetID(), dropReplaced: false);
        Player.Entity.Audio_PlaceBlock((BlockData)Planks);
        overlay.Show(new TutorialStep("TutorialPlacing").When(IsBlockPlaced, ShowDestroyBlockView));
    }

    void ShowDestroyBlockView()
    {
        AnalyticsManager.LogEvent("tutorial_show_player_destroy_block");
        SetPlankCount(PlankRecipe.outputCount - 1);
        Player.Actions.MiningCoefficient = 3;
        Player.Actions.RestrictBuild(unreachableCell);
        Player.Actions.RestrictDestroy(placeBlockPos);
        BlockOverlay.Spawn(BlockOverlay.OverlayType.TutorialDestroyBlock, 10, placeBlockPos, requireBlock: false);
        if (IsTouch)
        {
            blockArea.RaycastTarget = true;
            blockArea.SceneObject.Add<DestroyBlockButton>().Init(placeBlockPos);
        }
        overlay.Show(new TutorialStep("TutorialDestroyBlock", ChooseText(static texts => texts.tutorialDestroyBlockNoCreative, static texts => texts.tutorialDestroyBlockKeys))
        {
            Target = () => IsTouch ? blockArea : null,
            Keys = KeysUnlessTouch(Keys.Instance.hit),
        }.When(() => !IsBlockPlaced(), HideDestroyBlockView));
    }

    void HideDestroyBlockView()
    {
        Player.Actions.MiningCoefficient = 1;
        // The button is still held, and would go on to dig a hole where the building is to stand.
        Player.Actions.RestrictDestroy(unreachableCell);
        BlockOverlay.Delete(placeBlockPos);
        blockArea.SceneObject.SetActive(false);
        Hub.ForceResetAllInputs();
        UnlockView();
        ShowBuildingsView();
    }

    bool IsBlockPlaced() => BlockProvider.Get(placeBlockPos) == Planks.GetID();

    void UnlockView()
    {
        if (!isViewLocked)
            return;
        isViewLocked = false;
        Player.UnLockMovement();
        Player.UnLockCameraRotation();
        // Look input has been accumulating while the camera was locked.
        Player.ForceRotate(spawnRotation, placeBlockYRotation);
    }
}
