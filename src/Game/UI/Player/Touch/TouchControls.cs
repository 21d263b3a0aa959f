namespace Tamberlyn.Game;

/// <summary>Builds the on-screen touch controls. The mouse can emulate touch.</summary>
static class TouchControls
{
    /// <summary>UI added to the parent later is drawn on top. The returned component receives the touches that miss the controls.</summary>
    public static MobileInputV2 Build(Transform parent)
    {
        Input.MouseAsTouch = true;
        var area = Ui.Image(parent, null, Color.Clear, "TouchArea");
        area.RaycastTarget = true;
        var input = area.SceneObject.Add<MobileInputV2>();
        // A finger wobbles by more than a millimeter during a tap.
        input.holdThresholdBase = 8;
        // Every short touch is then either a tap or a hold.
        input.normalTouchMaxTime = input.holdStartTime;
        var actions = ActionButtons.Build(Ui.Rect(parent, "RightControls").Pin(Vector2.UnitX, default, default));
        input.inputView = JoystickView.Build(Ui.Rect(parent, "LeftControls").Pin(Vector2.Zero, default, default), (RectTransform)actions.Transform);
        actions.Bind(input.inputView);
        return input;
    }
}
