/*
 * Turns one finger into the movement fields inherited from MobileInputView. OnPointerDown
 * remembers the finger's id, OnFrame looks up that touch and passes it to MoveHandle or
 * PressDirection, and EndDrag stops the movement when the finger lifts or the input is reset. The
 * settings choose between joystick and buttons, and also scale and fade the action buttons on the
 * other side. Build subscribes to SettingsManager.Applied, and OnDestroy unsubscribes.
 */
namespace Tamberlyn.Game;

/// <summary>The on-screen movement control: a joystick that runs when dragged beyond its ring, or four direction buttons.</summary>
public sealed class JoystickView : MobileInputView, IPointerDown, IPointerUp
{
    /// <summary>Radius of the run ring, in UI units.</summary>
    public const float RunRadius = 100;

    /// <summary>The last step at which the controls can still be seen.</summary>
    public const int MaxTransparency = 2;

    const int NoFinger = -1;
    const float Size = 288;
    const float ArrowSize = 104;

    /// <summary>
    /// An index into this table is also the index of the matching image in directionButtons.
    /// </summary>
    static readonly (string Name, string Icon, Vector2 Direction)[] directions =
        [("Forward", "arrowUp", Vector2.UnitY), ("Backward", "arrowDown", -Vector2.UnitY), ("Right", "arrowRight", Vector2.UnitX), ("Left", "arrowLeft", -Vector2.UnitX)];

    static readonly Color PressedColor = new(0.5f, 0.5f, 0.5f);

    public RectTransform joystickCenterTr = null!;
    public RectTransform handleTr = null!;
    public RectTransform buttonsContainer = null!;
    public RectTransform rightControlsContainer = null!;

    readonly Image[] directionButtons = new Image[directions.Length];
    CanvasGroup[] canvasGroups = [];
    /// <summary>
    /// NoFinger between drags, which keeps EndDrag from raising DragEnd when there is nothing to
    /// end.
    /// </summary>
    int controllFingerId = NoFinger;
    bool useJoystick;

    /// <summary>
    /// Static events outlive the world's objects, so their subscribers are dropped when it ends.
    /// </summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => DragBegin = DragEnd = null;

    public static event Action? DragBegin;

    public static event Action? DragEnd;

    /// <summary>Null without touch controls.</summary>
    public static JoystickView? Instance => LocalPlayer.Instance?.playerInterface.mobileInput.OrNull()?.inputView as JoystickView;

    /// <param name="rightControls">The action buttons, which follow the same size and transparency settings.</param>
    public static JoystickView Build(Transform parent, RectTransform rightControls)
    {
        var root = Ui.Rect(parent, "Joystick").Pin(Vector2.Zero, new(48, 40), new(Size));
        var view = root.SceneObject.Add<JoystickView>();
        var ring = Ui.Icon(root, Theme.Current.Sprite("joystickBase"), Size).Named("Ring");
        ring.RaycastTarget = true;
        view.joystickCenterTr = ring.Rect;
        view.handleTr = Ui.Icon(ring.Transform, Theme.Current.Sprite("joystickKnob"), Size * 0.42f).Rect;
        var pad = Ui.Image(root, null, Color.Clear, "DirectionButtons");
        // The clear pad also catches a finger that lands between the buttons. It can then slide
        // onto one, because OnFrame looks for the button anew in each frame.
        pad.RaycastTarget = true;
        view.buttonsContainer = pad.Rect;
        for (var i = 0; i < directions.Length; i++)
        {
            var button = view.directionButtons[i] = HudStyle.Plate(pad.Transform, directions[i].Name);
            // Each center lies (288 - 104) / 2 = 92 units from the middle and each side is 104 -
            // 12 = 92 long, so a button ends at 138, 6 units inside the edge at 144.
            button.Rect.Pin(new(0.5f), directions[i].Direction * (Size - ArrowSize) / 2, new(ArrowSize - 12));
            Ui.Icon(button.Transform, Theme.Current.Sprite(directions[i].Icon), 72);
        }
        view.rightControlsContainer = rightControls;
        view.canvasGroups = [root.SceneObject.Add<CanvasGroup>(), rightControls.SceneObject.Add<CanvasGroup>()];
        // Uses the containers and canvas groups, so it has to follow their assignment.
        view.ApplySettings();
        SettingsManager.Applied += view.ApplySettings;
        return view;
    }

    /// <param name="type">0 for the joystick, 1 for the buttons.</param>
    /// <param name="size">0 to 2.</param>
    /// <param name="transparency">0 to <see cref="MaxTransparency"/>.</param>
    public void SetSettings(int type, int size, int transparency)
    {
        useJoystick = type == 0;
        joystickCenterTr.SceneObject.SetActive(useJoystick);
        buttonsContainer.SceneObject.SetActive(!useJoystick);
        // Steps 0, 1 and 2 give 1.002, capped to 1, then 0.668 and 0.334. A higher step counts as
        // 2.
        foreach (var group in canvasGroups)
            group.Alpha = Math.Min((3 - Math.Min(transparency, MaxTransparency)) * 0.334f, 1);
        // Sizes 0, 1 and 2 give scales of 0.7, 1 and 1.3.
        Transform.LocalScale = rightControlsContainer.LocalScale = new(1 + (size - 1) * 0.3f);
    }

    /// <summary>
    /// A second finger takes over control; the release of the first then no longer matches the id
    /// and is ignored.
    /// </summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        controllFingerId = pointer.PointerId;
        SafeEvent.Raise(DragBegin);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (pointer.PointerId == controllFingerId)
            EndDrag();
    }

    public override void ResetInput()
    {
        // Zeroes the fields even when no finger is down, a case in which EndDrag returns at once.
        base.ResetInput();
        EndDrag();
    }

    protected override void OnFrame()
    {
        // If no touch has the remembered id, the last movement stays in force until EndDrag.
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            if (touch.Id != controllFingerId)
                continue;
            if (!useJoystick)
                PressDirection(FindDirection(touch.Position));
            else if (joystickCenterTr.ToLocal(touch.Position) is { } position)
                MoveHandle(position - joystickCenterTr.Area.Center);
        }
    }

    protected override void OnDisable() => ResetInput();

    protected override void OnDestroy() => SettingsManager.Applied -= ApplySettings;

    void ApplySettings() => SetSettings(SettingsManager.ControlsType, SettingsManager.ControlsSize, SettingsManager.ControlsTransparency);

    /// <summary>Leaves the action buttons alone, which another finger may be holding.</summary>
    void EndDrag()
    {
        if (controllFingerId == NoFinger)
            return;
        // Cleared before the event is raised, so a subscriber that calls ResetInput doesn't end
        // the same drag twice.
        controllFingerId = NoFinger;
        handleTr.AnchoredPosition = default;
        // Zeroes the movement fields for the joystick as well, not only for the buttons.
        PressDirection(-1);
        SafeEvent.Raise(DragEnd);
    }

    void MoveHandle(Vector2 offset)
    {
        // Distance decides only about running, not about the strength of the axes. An offset of
        // (60, 90) is about 108 long: the axes become about (0.55, 0.83) and the player runs. The
        // knob is clamped per axis, so it stays at (60, 90).
        var length = offset.Length();
        // At the very center there is no direction, and dividing by zero would put NaN into the
        // axes.
        var direction = length > 1e-5f ? offset / length : Vector2.Zero;
        (horizontal, vertical, isRunning) = (direction.X, direction.Y, length > RunRadius);
        handleTr.AnchoredPosition = Vector2.Clamp(offset, new(-RunRadius), new(RunRadius));
    }

    /// <summary>-1 if the point is on no button.</summary>
    int FindDirection(Vector2 screenPoint)
    {
        for (var i = 0; i < directionButtons.Length; i++)
            if (directionButtons[i].Rect.Contains(screenPoint))
                return i;
        return -1;
    }

    void PressDirection(int index)
    {
        // An index of -1 matches no button, so every button turns white and the movement stops. A
        // pressed button means running, as there is no ring to cross.
        for (var i = 0; i < directionButtons.Length; i++)
            directionButtons[i].Color = i == index ? PressedColor : Color.White;
        var direction = index < 0 ? Vector2.Zero : directions[index].Direction;
        (horizontal, vertical, isRunning) = (direction.X, direction.Y, index >= 0);
    }
}
