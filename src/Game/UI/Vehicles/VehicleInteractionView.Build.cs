/*
 * Creates the vehicle HUD in two parts: an inputs panel, with touch areas or key hints, and a
 * dashboard with gauges and buttons. Build makes the inputs object first, because both variants
 * attach to it, then the dashboard, and closes the finished view last. Along the way controlGroups
 * collects pairs of a control flag and the object that belongs to it, so a new control needs an
 * entry there to be tied to its flag. One flag may have several objects.
 */
namespace Tamberlyn.Game;

public sealed partial class VehicleInteractionView
{
    const float TouchButtonSize = 144;

    /// <summary>Builds the view, closed.</summary>
    /// <param name="host">Receives the component. It must stay active while the HUD is hidden, so that the keys keep working.</param>
    /// <param name="area">The panels are placed along its bottom.</param>
    /// <param name="isTouch">Touch areas instead of key hints.</param>
    public static VehicleInteractionView Build(SceneObject host, Transform area, bool isTouch)
    {
        var view = host.Add<VehicleInteractionView>();
        var inputs = Ui.Rect(area, "VehicleInputs");
        (view.inputs, inputs.Mirrors) = (inputs.SceneObject, false);
        if (isTouch)
            view.AddTouchAreas();
        else
            view.AddKeyHints();
        view.AddDashboard(area, isTouch);
        view.Close();
        return view;
    }

    /// <summary>
    /// Returns the fill rather than the track, so that the caller keeps the part whose filled share
    /// can change.
    /// </summary>
    static Image AddGauge(Transform plate, TextSource caption, float y, Color color)
    {
        var label = HudStyle.Label(plate, TextAnchor.MiddleLeft, size: 22).Localize(caption);
        label.AutoSize = true;
        // The label is 32 high and starts 6 below the track, which is 20 high, so both are
        // centered at y + 10.
        label.Rect.Pin(Vector2.Zero, new(18, y - 6), new(140, 32));
        // On the plate, which is 462 wide, the track runs from 164 to 444. The label ends at 158,
        // which leaves a gap of 6.
        var track = Ui.Image(plate, null, Theme.Current.textDark, "Gauge").Rect.Pin(Vector2.UnitX, new(-18, y), new(280, 20));
        var fill = Ui.Image(track, null, color, "Fill");
        (fill.Type, fill.FillMethod) = (ImageType.Filled, FillMethod.Horizontal);
        fill.Rect.Fill(3);
        return fill;
    }

    void AddDashboard(Transform area, bool isTouch)
    {
        var (keys, buttonSize) = (Keys.Instance, HudButton.GetSize(isTouch));
        var bottomCenter = new Vector2(0.5f, 0);
        var dashboard = Ui.Rect(area, "VehicleDashboard");
        (interaction, dashboard.Mirrors) = (dashboard.SceneObject, false);
        var row = Ui.Row(interaction.Transform, spacing: 6, name: "Buttons").Rect.Pin(bottomCenter, new(0, 12), default).FitContents(width: true);
        // With touch controls the gauges start at buttonSize + 20. The row starts at 12, so
        // buttons of that height leave a gap of 8 below the plate.
        var gauges = HudStyle.Plate(interaction.Transform, "Gauges").Rect;
        // The corner leaves the view of the vehicle free, but with touch controls it holds the pedals.
        gauges.Pin(isTouch ? bottomCenter : Vector2.UnitX, new(0, isTouch ? buttonSize + 20 : 0), new(462, 88));
        velocity = AddGauge(gauges, static texts => texts.vehicleSpeed, 50, Theme.Current.gold);
        durability = AddGauge(gauges, static texts => texts.vehicleDurability, 18, Theme.Current.green);

        // These four are tied to a flag because not every vehicle needs to have them.
        controlGroups.AddRange(
        [
            (EVehicleControl.Horn, AddButton("Horn", "hudHorn", static texts => texts.vehicleHorn, keys.horn, OnClick_Horn)),
            (EVehicleControl.Light, AddButton("Lights", "hudLights", static texts => texts.vehicleLights, keys.lights, OnClick_Light)),
            (EVehicleControl.Signal, AddButton("Signal", "hudSignal", static texts => texts.vehicleSignal, keys.turnSignal, OnClick_Signal)),
            (EVehicleControl.Alarm, AddButton("Alarm", "hudAlarm", static texts => texts.vehicleAlarm, keys.alarm, OnClick_Alarm)),
        ]);
        // Leaving and destroying get no flag: the returned objects are dropped here, and the two
        // buttons are reachable only through the buttons list.
        AddButton("LeaveVehicle", "hudLeaveVehicle", static texts => texts.vehicleLeave, keys.mount, OnClick_LeaveVehicle);
        AddButton("DestroyVehicle", "hudDestroyVehicle", static texts => texts.vehicleDestroy, keys.destroyVehicle, OnClick_Destroy);

        // Also appends to buttons, so the order of the calls is the order in that list.
        SceneObject AddButton(string name, string icon, TextSource caption, KeyBinding key, Action onClick)
        {
            buttons.Add(HudButton.Build(row, $"{name}Button", icon, caption, key, isTouch, onClick));
            return buttons[^1].SceneObject;
        }
    }

    /// <summary>
    /// Positions and sizes are multiples of the button size, so changing TouchButtonSize scales the
    /// whole layout. Each pair of buttons gets opposite directions: X steers, Y drives and Z
    /// climbs.
    /// </summary>
    void AddTouchAreas()
    {
        const float Size = TouchButtonSize;
        leftTrigger = VehicleTouchArea.Build(inputs.Transform, "SteeringArea", Vector2.Zero, new(Size * 2.75f, Size * 2.4f));
        rightTrigger = VehicleTouchArea.Build(inputs.Transform, "PedalArea", Vector2.UnitX, new(Size * 1.6f, Size * 2.4f));
        // The climbing buttons just fit between the steering ones: those are centered 0.87 from
        // the middle and reach inward to 0.37, which is half of the 0.74 scale. Enlarging either
        // pair makes them overlap.
        Add(leftTrigger, "SteerLeft", EVehicleControl.LeftRight, new(-0.87f, 0), -Vector3.UnitX, "leftButton");
        Add(leftTrigger, "SteerRight", EVehicleControl.LeftRight, new(0.87f, 0), Vector3.UnitX, "rightButton");
        Add(leftTrigger, "FlyUp", EVehicleControl.UpDown, new(0, 0.7f), Vector3.UnitZ, "upButton", scale: 0.74f);
        Add(leftTrigger, "FlyDown", EVehicleControl.UpDown, new(0, -0.7f), -Vector3.UnitZ, "downButton", scale: 0.74f);
        Add(rightTrigger, "Forward", EVehicleControl.ForwardBackward, new(0, 0.56f), Vector3.UnitY, "upButton");
        Add(rightTrigger, "Backward", EVehicleControl.ForwardBackward, new(0, -0.56f), -Vector3.UnitY, "downButton");

        void Add(VehicleTouchArea area, string name, EVehicleControl flag, Vector2 position, Vector3 direction, string sprite, float scale = 1) =>
            controlGroups.Add((flag, area.AddButton(name, sprite, position * Size, Size * scale, direction).SceneObject));
    }

    /// <summary>
    /// Adds one row per pair of keys, under the same flags as the touch buttons. A flag therefore
    /// has one object here but two with touch controls.
    /// </summary>
    void AddKeyHints()
    {
        var keys = Keys.Instance;
        var table = HudStyle.Plate(inputs.Transform, "VehicleKeys").Rect.Pin(Vector2.Zero, default, new(340, 0)).FitContents();
        var column = table.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Spacing, column.Padding) = (true, 6, new Padding(22, 14));
        AddRow(EVehicleControl.ForwardBackward, static texts => texts.vehicleDrive, keys.forward, keys.back);
        AddRow(EVehicleControl.LeftRight, static texts => texts.vehicleSteer, keys.left, keys.right);
        AddRow(EVehicleControl.UpDown, static texts => texts.vehicleClimb, keys.up, keys.down);

        void AddRow(EVehicleControl flag, TextSource action, KeyBinding first, KeyBinding second)
        {
            var row = Ui.Row(table, spacing: 4).Transform;
            Ui.Label(row, size: 22).Localize(action).Rect.Stretch(height: 0);
            var caps = HudStyle.KeyCapRow(row);
            // The name is passed as a function, so it is read from the binding when the cap asks
            // for it rather than fixed here.
            HudStyle.KeyCap(caps, _ => first.ShortName);
            HudStyle.KeyCap(caps, _ => second.ShortName);
            controlGroups.Add((flag, row.SceneObject));
        }
    }
}
