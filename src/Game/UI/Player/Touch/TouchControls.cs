namespace Tamberlyn.Game;

/// <summary>Builds the on-screen touch controls. The mouse can emulate touch.</summary>
static class TouchControls
{
    const float JoystickSize = 200;
    const float ButtonSize = 96;
    const float Gap = 28;

    /// <summary>UI added to the parent later is drawn on top. The returned component receives the touches that miss the controls.</summary>
    public static MobileInputV2 Build(Transform parent)
    {
        Input.MouseAsTouch = true;
        var area = Ui.Image(parent, null, new Color(0, 0, 0, 0), "Area");
        area.RaycastTarget = true;
        area.Rect.Fill();
        var input = area.SceneObject.Add<MobileInputV2>();
        var joystick = AddJoystick(parent);
        input.inputView = joystick;
        var up = AddButton(parent, "jumpButton", 0, 0);
        var down = AddButton(parent, "sneakButton", 0, 1);
        var fly = AddButton(parent, "flyButton", 1, 0);
        joystick.buttonPressedEvents = [up, down, fly];
        BindHeight(up, 1);
        BindHeight(down, -1);
        fly.downEvent.AddListener(static () => PlayerEntity.Instance.OrNull()?.ToggleFly());
        return input;

        void BindHeight(ButtonPressedEvent button, float height)
        {
            button.enterEvent.AddListener(() => joystick.height = height);
            button.exitEvent.AddListener(() => joystick.height = 0);
        }
    }

    static JoystickView AddJoystick(Transform parent)
    {
        var ring = Ui.Icon(parent, "joystickBase").Named("Joystick");
        ring.RaycastTarget = true;
        ring.Rect.Pin(Vector2.Zero, new Vector2(Gap), new Vector2(JoystickSize));
        var joystick = ring.SceneObject.Add<JoystickView>();
        joystick.joystickCenterTr = ring.Rect;
        joystick.handleTr = Ui.Icon(ring.Transform, "joystickKnob").Rect;
        joystick.handleTr.SizeDelta = new Vector2(JoystickSize * 0.4f);
        return joystick;
    }

    /// <summary>Columns count from the right, rows from the bottom.</summary>
    static ButtonPressedEvent AddButton(Transform parent, string spriteName, int column, int row)
    {
        var image = Ui.Icon(parent, spriteName).Named(char.ToUpperInvariant(spriteName[0]) + spriteName[1..]);
        image.RaycastTarget = true;
        image.Rect.Pin(Vector2.UnitX, new Vector2(-Gap - column * (ButtonSize + Gap), Gap + row * (ButtonSize + Gap)), new Vector2(ButtonSize));
        var button = image.SceneObject.Add<ButtonPressedEvent>();
        button.imageButton = image;
        button.normalSprite = image.Sprite;
        button.pressedSprite = Theme.Current.Sprite(spriteName + "Pressed");
        return button;
    }
}
