namespace Tamberlyn.Game;

/// <summary>The on-screen controls of a player without a keyboard. A mouse can take the place of the finger.</summary>
static class TouchControls
{
    const float ButtonSize = 104;

    /// <summary>Builds the controls under everything else of the interface; their input reads the free area around them.</summary>
    public static MobileInputV2 Build(PlayerEntity player)
    {
        var canvas = Ui.Canvas("TouchControls", order: 5);
        var area = Ui.Image(canvas.Transform, null, new Color(0, 0, 0, 0), "Area");
        area.Rect.Fill();
        var input = area.SceneObject.Add<MobileInputV2>();
        input.inputView = AddJoystick(canvas.Transform);
        input.inputView.buttonPressedEvents =
        [
            AddButton(canvas.Transform, "jumpButton", new Vector2(-40, 40), player.Rise),
            AddButton(canvas.Transform, "sneakButton", new Vector2(-40, 160), player.Dive, player.StopDiving),
        ];
        AddButton(canvas.Transform, "flyButton", new Vector2(-160, 40), null).downEvent.AddListener(player.ToggleFly);
        return input;
    }

    static JoystickView AddJoystick(Transform parent)
    {
        var ring = Ui.Icon(parent, Theme.Current.Sprite("joystickBase"), 220);
        ring.RaycastTarget = true;
        ring.Rect.Pin(Vector2.Zero, new Vector2(40, 40), new Vector2(220));
        var knob = Ui.Icon(ring.Transform, Theme.Current.Sprite("joystickKnob"), 92);
        var joystick = ring.SceneObject.Add<JoystickView>();
        joystick.joystickCenterTr = ring.Rect;
        joystick.handleTr = knob.Rect;
        return joystick;
    }

    /// <summary>A button that acts in every frame while it is held.</summary>
    static ButtonPressedEvent AddButton(Transform parent, string picture, Vector2 place, Action? hold, Action? release = null)
    {
        var image = Ui.Icon(parent, Theme.Current.Sprite(picture), ButtonSize);
        image.RaycastTarget = true;
        image.Rect.Pin(Vector2.UnitX, place, new Vector2(ButtonSize));
        var button = image.SceneObject.Add<ButtonPressedEvent>();
        button.imageButton = image;
        button.normalSprite = image.Sprite;
        button.pressedSprite = Theme.Current.Sprite(picture + "Pressed");
        if (hold is not null)
            button.pressedEvent.AddListener(hold);
        if (release is not null)
            button.exitEvent.AddListener(release);
        return button;
    }
}
