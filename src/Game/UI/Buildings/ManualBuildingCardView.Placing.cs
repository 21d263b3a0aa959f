/*
 * Carries a block-by-block build from the ghost that follows the player to the reward.
 * OnBuildButton shows the ghost and subscribes to the player's position; from there the player
 * rotates, confirms, pays or cancels, and each way out passes through EndChoosing, which
 * unsubscribes and restores the HUD and the camera. The preview mesher holds the position,
 * rotation and progress, while data holds the chosen building and must be set before the position
 * and success handlers run. The same cancel and payment methods also serve a build that is already
 * under way.
 */
namespace Tamberlyn.Game;

/// <summary>Choosing the position of a block-by-block build, paying to finish it, and its reward.</summary>
public sealed partial class ManualBuildingCardView
{
    /// <summary>Shown while the ghost follows the player.</summary>
    public SceneObject manualButtons = null!;

    SceneObject cancelButton = null!;
    Text manualTitle = null!;
    BuildingButton instantBuildButton = null!;

    /// <summary>The view that the player gets back.</summary>
    PlayerViewState cachedViewState;

    static LocalPlayer Player => LocalPlayer.Instance!;

    public void Build(BuildingProductData building)
    {
        data = building;
        OnBuildButton();
    }

    /// <summary>Lets the player carry the ghost to its position.</summary>
    public void OnBuildButton()
    {
        // Nothing starts without a chosen building, its structure and a HUD to show the buttons
        // on.
        if (data is not { structure: { } structure } building || Hub is not { } hub)
            return;
        // The level counts only in worlds whose mode data sets noCreative. Without a world entity
        // the pattern doesn't match, and the build goes ahead.
        if (Player.Entity.GetLevel() < building.requiredLevel && WorldEntity.Instance is { modeData.noCreative: true })
        {
            ShowLevelRestriction(building);
            return;
        }
        // This must come before SetTemporaryView and ShowManualButtons(true): the view is recorded
        // only while the buttons are hidden, and it has to be the player's own view, not the
        // temporary one.
        RememberView();
        hub.templatePlacingView.ShowPreview(building, BuildingPlacement.GetPreviewPosition(structure, Player.Entity.Transform.Position, Player.Entity.Transform.Forward));
        hub.templatePlacingView.HidePreviewAsManual();
        Player.SetTemporaryView(PlayerViewState.ThirdBack);
        // Removing the handler first keeps it subscribed once when a new choice starts while
        // another is still open. Removing an absent handler does nothing.
        LocalPlayer.OnChangePosEvent -= HandleChangePos;
        LocalPlayer.OnChangePosEvent += HandleChangePos;
        Mesher.OnSuccessfulManualBuild += HandleSuccessfulBuild;
        manualTitle.Localize(_ => building.GetTitleText());
        instantBuildButton.SetPrice(building.currency);
        this.Hide();
        hub.manualShopMenu.Hide();
        ShowManualButtons(true);
        Player.BeginHoldingPreview();
        // Places the ghost by the player at once, instead of waiting for the first change of
        // position.
        FollowPlayer();
    }

    /// <summary>Takes over a build that was loaded from a save, so that it can be paid for and is rewarded.</summary>
    public void ResumeBuilding(BuildingProductData building)
    {
        // The building is stored before the subscription, because HandleSuccessfulBuild reads its
        // experience from data.
        SetData(building);
        Mesher.OnSuccessfulManualBuild += HandleSuccessfulBuild;
    }

    public void OnRotateButton()
    {
        // A turn can swap the building's width and depth, so the position is clamped to the world
        // again afterwards.
        Mesher.RotatePreview(Mesher.Rotation + 1);
        FollowPlayer();
    }

    public void ConfirmPlaceOfManualBuiling()
    {
        if (data is null || !Mesher.CheckCanBuildStructure())
            return;
        // Following ends first, so that the teleport below can't drag the confirmed position along
        // with the player.
        EndChoosing();
        Mesher.PrepareGround(Mesher.Rotation);
        Mesher.StartManualBuilding(data.GetTitleText(), data.currency);
        TeleportPlayerToSafePosition(data.structure!);
        Player.OnTeleported += static _ => Mesher.TurnPlayerToNextBlock();
    }

    /// <summary>Pays to finish the building, when the player has agreed. If the position or the payment is refused, nothing changes.</summary>
    public void OnBuildInstantButton()
    {
        // The payment itself runs in the callback, once the player has agreed. The error sound is
        // reached only when Ask returns false; a missing building or a refused position ends the
        // condition earlier, in silence.
        if (data is { } building && Mesher.CheckCanBuildStructure() && !PurchaseQuestion.Ask(building, () => BuildInstantly(building)))
            AudioManager.Instance.PlaySoundError();
    }

    public void OnCancelButton()
    {
        // Also reached from the progress panel, when no position is being chosen. EndChoosing then
        // records the current view and restores that same view, so the camera stays as it is.
        EndChoosing();
        Hub?.templatePlacingView.HidePreview();
        Hub?.manualProgressView.Hide();
        Mesher.ClearBuildingInfo();
    }

    /// <summary>Replaces the HUD with the completion view, for the camera orbit.</summary>
    public void ShowCompletion()
    {
        if (Hub is not { } hub)
            return;
        // OnOrbitOkClicked restores the view that is recorded here.
        RememberView();
        hub.manualProgressView.Hide();
        hub.ShowView(hub.manualCompletedView.SetTitle(data?.GetTitleText() ?? ""));
    }

    public void OnOrbitOkClicked()
    {
        Mesher.orbitExpose = false;
        Hub?.manualCompletedView.Hide();
        ResetCameraState();
    }

    /// <summary>The buttons take the place of the quickbar, the stats and the touch buttons for jumping.</summary>
    public void ShowManualButtons(bool value)
    {
        manualButtons.SetActive(value);
        // Escape skips the tutorial instead.
        cancelButton.SetActive(!TutorialManager.IsInWorldTutorialPending);
        Hub?.ShowQuickBar(!value);
        Hub?.ShowRightButtons(!value);
    }

    public void ResetCameraState() => Player.RestoreView(cachedViewState);

    static void TeleportPlayerToSafePosition(StructureData structure)
    {
        // Rotates two opposite corners of the building around its pivot and takes the larger X and
        // Z, because a rotation can swap which corner lies further out. The player lands two cells
        // beyond that corner. With size (5, 4, 7), pivot (2, 0, 3) and corners left unturned, near
        // is (-2, 0, -3) and far is (2, 3, 3), so the cell is the origin plus (4, 0, 5), before
        // validation.
        var origin = Mesher.GetBuildPos();
        var near = TemplateCell.Rotate(default(Vector3Int) - structure.PivotXYZ, Mesher.Rotation);
        var far = TemplateCell.Rotate(structure.SizeXYZ - new Vector3Int(1, 1, 1) - structure.PivotXYZ, Mesher.Rotation);
        var cell = BuildingPlacement.ValidateBuildingPos(origin + new Vector3Int(Math.Max(near.X, far.X) + 2, 0, Math.Max(near.Z, far.Z) + 2));
        // The height is read at the column that the first validation returned, and the higher of
        // the two values is used. The result is then validated again with its new height.
        cell = BuildingPlacement.ValidateBuildingPos(cell with { Y = Math.Max(TemplatePreviewMesher.GetSunHeight(cell.X, cell.Z), BuildingHeight.GetSurface(cell.X, cell.Z, out _)) });
        // The yaw turns the player back towards the building's origin. From an offset of (4, 5) it
        // is Atan2(-4, -5), about -141 degrees.
        Player.TeleportPlayerLPC(cell, new Vector2(MathF.Atan2(origin.X - cell.X, origin.Z - cell.Z) * Angles.ToDegrees, 0));
    }

    static int ClampToWorld(int coordinate, int size, int worldSize)
    {
        // Keeps half the building plus one cell inside each edge: size 10 in a world of 256 allows
        // 6 to 250. The margin stops at half the world, because Math.Clamp throws when the minimum
        // exceeds the maximum; size 300 would always give 128.
        var margin = Math.Min(size * 0.5f + 1, worldSize * 0.5f);
        return (int)Math.Clamp(coordinate, margin, worldSize - margin);
    }

    void AddManualButtons(Transform hud, bool isTouch)
    {
        // On touch devices keys is null, so each button below gets null in place of its key.
        var keys = isTouch ? null : Keys.Instance;
        var panel = BuildingPanel.AddAtBottom(hud, "ManualButtons", isTouch);
        manualButtons = panel.SceneObject;
        manualButtons.SetActive(false);
        manualButtons.Add<BackHandler>().OnBack = static () =>
        {
            if (!TutorialManager.IsInWorldTutorialPending)
                Instance?.OnCancelButton();
        };
        manualTitle = BuildingPanel.AddTitle(panel);
        BuildingPanel.AddHint(panel, static texts => texts.walkToMoveBuilding);
        var row = BuildingPanel.AddRow(panel);
        var cancel = BuildingButton.AddIcon(row, "CancelPlacing", "close", keys?.freeMouse, OnCancelButton);
        cancel.Enabled = false;
        cancelButton = cancel.SceneObject;
        BuildingButton.AddIcon(row, "RotatePlacing", "rotateRight", keys?.rotateBuilding, OnRotateButton);
        BuildingButton.AddText(row, "ConfirmPlacing", static texts => texts.buildHere, keys?.placeBuilding, ConfirmPlaceOfManualBuiling, ButtonKind.Primary, width: 240);
        instantBuildButton = BuildingButton.AddText(row, "BuildInstantly", static texts => texts.finish, keys?.finishBuilding, OnBuildInstantButton, ButtonKind.Special, width: 270);
    }

    /// <summary>
    /// Runs when the player agrees, possibly long after the question was asked. TryBuy stands last
    /// in the condition, so nothing is charged unless all other checks have passed.
    /// </summary>
    void BuildInstantly(BuildingProductData building)
    {
        // The building may have been given up or finished while the player was asked.
        if (building != data || !Mesher.isSpawned || Mesher.orbitExpose || !Mesher.CheckCanBuildStructure() || !WorldPurchase.TryBuy(building))
            return;
        // Stops the ghost from following before the teleport moves the player.
        EndChoosing();
        // Without a running block-by-block build, the blocks that already stand are counted here,
        // before BuildStructure places the structure.
        if (!Mesher.IsManualActive)
            Mesher.CountStandingBlocks();
        Mesher.BuildStructure(Mesher.Rotation);
        TeleportPlayerToSafePosition(building.structure!);
        Mesher.ConfirmCompleteBuilding();
        Mesher.DestroyVisualBlocks();
    }

    void RememberView()
    {
        // While the buttons are shown the player has the temporary view, which must not overwrite
        // the recorded one.
        if (!manualButtons.ActiveSelf)
            cachedViewState = Player.viewState;
    }

    void EndChoosing()
    {
        LocalPlayer.OnChangePosEvent -= HandleChangePos;
        // If the buttons are already hidden, this replaces an outdated record with the current
        // view. It has to run before ShowManualButtons(false), which would make the temporary view
        // look like the player's own.
        RememberView();
        ShowManualButtons(false);
        ResetCameraState();
    }

    void FollowPlayer() => HandleChangePos(Vector3Int.CellOf(Player.Entity.Transform.Position + Vector3.UnitY));

    void HandleChangePos(Vector3Int cell)
    {
        // The rotated size can have negative components, so its absolute values are used as width
        // and depth. Only X and Z of the cell matter; the height is left to MoveToGround.
        var size = TemplateCell.Rotate(data!.structure!.SizeXYZ, Mesher.Rotation);
        var (x, z) = (ClampToWorld(cell.X, Math.Abs(size.X), WorldConstants.WorldBlockSizeX), ClampToWorld(cell.Z, Math.Abs(size.Z), WorldConstants.WorldBlockSizeZ));
        Mesher.MoveToGround(x, z);
    }

    /// <summary>
    /// Grants the experience in proportion to the share that was built: 50 points at a share of 0.5
    /// give 25. The level is read before and after, and the buildings in between count as unlocked:
    /// going from level 3 to 5 finds those that require 4 or 5. Without a new level the list is
    /// empty.
    /// </summary>
    void HandleSuccessfulBuild()
    {
        var previousLevel = Player.Entity.GetLevel();
        Player.AddExpirience((int)MathF.Round(data!.expOnBuild * Mesher.BuiltShare));
        var level = Player.Entity.GetLevel();
        var unlocked = GameDataBase.Instance.GetBuildingsListIncludeActiveAddons()
            .FindAll(building => building.canBeBuildAsManual && building.requiredLevel > previousLevel && building.requiredLevel <= level);
        if (unlocked.Count == 0)
            return;
        AddMarkToBuildingsButton();
        if (!TutorialManager.IsInWorldTutorialPending)
            DialogView.Show(Transform.Parent!, texts => texts.reachLevelNotification.Replace("{0}", $"{level}"),
                texts => texts.unlockedManualBuildingsDescription.Replace("{0}", $"{unlocked.Count}")).SetImage(unlocked[0].icon);
    }
}
