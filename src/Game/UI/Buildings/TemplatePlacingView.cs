/*
 * Lets the player shift, turn and raise the ghost of a building, then confirm or cancel. Both
 * ShowPreview overloads go through Prepare, which removes an earlier ghost, resets the state and
 * takes camera and movement from the player, before the mesher shows the new ghost. The direction,
 * height and rotation buttons all end in Move, which passes the step and the current rotation to
 * the mesher. BuildStructure, HidePreview and HidePreviewAsManual end the placement through Close,
 * which returns the controls to the player.
 */
namespace Tamberlyn.Game;

/// <summary>Moves and rotates the ghost of a building, seen through the preview camera, and builds it at once.</summary>
public sealed class TemplatePlacingView : Component
{
    /// <summary>
    /// Counted in quarter turns. Prepare and HidePreview set it back to 0, while
    /// HidePreviewAsManual leaves it as it is.
    /// </summary>
    int _rotation;

    /// <summary>Until the player raises or lowers the ghost.</summary>
    bool followsGround;

    Text titleText = null!;
    BuildingButton buildButton = null!;

    /// <summary>Takes the price when the position is confirmed; null if there is nothing to pay.</summary>
    Func<bool>? tryPay;

    public bool IsManualBuildActive => Mesher.IsManualActive;

    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    static LocalPlayer Player => LocalPlayer.Instance!;

    public static TemplatePlacingView Build(Transform parent, bool isTouch)
    {
        var view = Ui.Rect(parent, nameof(TemplatePlacingView)).SceneObject.Add<TemplatePlacingView>();
        // Null on touch, so each keys?. below yields null and the buttons get no key.
        var keys = isTouch ? null : Keys.Instance;
        var pad = BuildingPanel.Add(view.Transform, "Move", Vector2.Zero, new(HudStyle.Margin), isTouch);
        ((RectTransform)view.Transform).Mirrors = ((RectTransform)pad).Mirrors = false;
        pad.SceneObject.Get<VerticalLayout>()!.Spacing += isTouch ? 0 : BuildingPanel.KeyCapSpace;
        var (top, bottom) = (BuildingPanel.AddRow(pad), BuildingPanel.AddRow(pad));
        BuildingButton.AddIcon(top, "RotateCCW", "rotateLeft", keys?.rotateBuildingBack, view.RotateCCW);
        BuildingButton.AddIcon(top, "MoveForward", "arrowUp", keys?.forward, view.MoveForward).Repeats = true;
        BuildingButton.AddIcon(top, "RotateCW", "rotateRight", keys?.rotateBuilding, view.RotateCW);
        BuildingButton.AddIcon(bottom, "MoveLeft", "arrowLeft", keys?.left, view.MoveLeft).Repeats = true;
        BuildingButton.AddIcon(bottom, "MoveBackward", "arrowDown", keys?.back, view.MoveBackward).Repeats = true;
        BuildingButton.AddIcon(bottom, "MoveRight", "arrowRight", keys?.right, view.MoveRight).Repeats = true;

        var height = BuildingPanel.Add(view.Transform, "Height", Vector2.UnitX, new(-HudStyle.Margin, HudStyle.Margin), isTouch);
        height.SceneObject.Get<VerticalLayout>()!.Spacing += isTouch ? 0 : BuildingPanel.KeyCapSpace;
        BuildingButton.AddText(height, "MoveUp", static texts => texts.raiseBuilding, keys?.up, view.MoveUp, width: 190);
        BuildingButton.AddText(height, "MoveDown", static texts => texts.lowerBuilding, keys?.down, view.MoveDown, width: 190);

        var panel = BuildingPanel.AddAtBottom(view.Transform, "Confirm", isTouch);
        view.titleText = BuildingPanel.AddTitle(panel);
        var row = BuildingPanel.AddRow(panel);
        BuildingButton.AddText(row, "ClosePlacement", static texts => texts.cancel, keys?.freeMouse, view.HidePreview).Enabled = false;
        view.buildButton = BuildingButton.AddText(row, "BuildStructure", static texts => texts.build, keys?.placeBuilding, view.BuildStructure, ButtonKind.Primary, width: 300);
        return view;
    }

    /// <param name="tryPay">Called when the position is confirmed and allowed. False refuses the placement.</param>
    public void ShowPreview(BuildingProductData building, Vector3Int position, Func<bool>? tryPay = null)
    {
        // Without tryPay the button gets a null price, even if the building has a currency.
        Prepare(building.GetTitleText(), tryPay is null ? null : building.currency, tryPay);
        Mesher.ShowPreview(building, position, placementMode: true);
        // A step of zero still runs TryMoveOnGround, because Prepare has just set followsGround.
        // The ghost thus passes the ground step before the first key press.
        Move(Vector3.Zero);
    }

    public void ShowPreview(StructureData structure, Vector3Int position)
    {
        Prepare(structure.Name, price: null, payment: null);
        Mesher.ShowPreview(structure, position, placementMode: true);
        Move(Vector3.Zero);
    }

    /// <summary>
    /// Labels and shows the view, but neither locks the player nor creates a ghost. Prepare does
    /// the locking before it calls this.
    /// </summary>
    public void ShowControls(string title, Currency? price)
    {
        titleText.Value = title;
        buildButton.SetPrice(price);
        this.Show();
    }

    public void MoveUp() => MoveVertically(1);

    public void MoveDown() => MoveVertically(-1);

    public void MoveLeft() => Move(-Vector3.UnitX);

    public void MoveRight() => Move(Vector3.UnitX);

    public void MoveForward() => Move(Vector3.UnitZ);

    public void MoveBackward() => Move(-Vector3.UnitZ);

    public void RotateCW() => Rotate(1);

    public void RotateCCW() => Rotate(-1);

    /// <summary>If the position or the payment is refused, the view stays open.</summary>
    public void BuildStructure()
    {
        // The position is checked first, so nothing is paid for a place that is refused. With no
        // tryPay the comparison is null == false, which is false, so a free building passes.
        if (!Mesher.CheckCanBuildStructure() || tryPay?.Invoke() == false)
            return;
        // Must come before HidePreview, which removes the ghost and sets the rotation to 0.
        Mesher.BuildStructure(_rotation);
        // Closing the view applies it.
        Player.viewState = PlayerViewState.First;
        HidePreview();
    }

    public void HidePreview()
    {
        Close();
        Mesher.HidePreview();
        _rotation = 0;
    }

    /// <summary>Hands the ghost over to a block-by-block build.</summary>
    public void HidePreviewAsManual()
    {
        Close();
        Mesher.HidePreviewManual();
    }

    void MoveVertically(int distance)
    {
        // Cleared before Move, or this very step would still go to TryMoveOnGround. It stays
        // cleared until the next Prepare, so later sideways steps use TryMove as well.
        followsGround = false;
        Move(Vector3.UnitY * distance);
    }

    void Move(Vector3 translation)
    {
        if (followsGround)
            TemplatePreviewMesher.instance?.TryMoveOnGround(translation, _rotation);
        else
            TemplatePreviewMesher.instance?.TryMove(translation, _rotation);
    }

    void Rotate(int turns)
    {
        _rotation = CellState.GetQuarterTurns(_rotation + turns);
        TemplatePreviewMesher.instance?.RotatePreview(_rotation);
        // Puts the turned ghost through the position step again, now with the new rotation.
        Move(Vector3.Zero);
    }

    void Prepare(string title, Currency? price, Func<bool>? payment)
    {
        // Clears only the mesher. The view's own HidePreview would also close the view and unlock
        // the player.
        Mesher.HidePreview();
        Player.ResetAnimatedInteraction();
        (_rotation, followsGround, tryPay) = (0, true, payment);
        Player.LockCameraRotation();
        Player.LockMovement();
        Player.DisableCamera();
        Player.playerInterface.ShowView(this);
        ShowControls(title, price);
    }

    void Close()
    {
        // Dropped even when the view is already hidden, so that an old payment cannot be charged
        // for a later placement.
        tryPay = null;
        // HidePreview serves the cancel button, the window's close handler and BuildStructure, so
        // it can run on a closed view. Returning here keeps a second call from unlocking the
        // player again.
        if (!SceneObject.ActiveSelf)
            return;
        Player.UnLockCameraRotation();
        Player.UnLockMovement();
        Player.EnableCamera();
        this.Hide();
    }
}
