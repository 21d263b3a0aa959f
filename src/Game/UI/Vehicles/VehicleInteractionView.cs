namespace Tamberlyn.Game;

/// <summary>The driver's gauges, buttons and touch areas. It passes the touch and keyboard controls to the local player's vehicle.</summary>
public sealed partial class VehicleInteractionView : Component
{
    /// <summary>The gauges and buttons.</summary>
    SceneObject interaction = null!;

    /// <summary>The touch areas, or the key hints.</summary>
    SceneObject inputs = null!;

    readonly List<(EVehicleControl Flag, SceneObject Group)> controlGroups = [];
    readonly List<HudButton> buttons = [];
    Image durability = null!, velocity = null!;

    /// <summary>Null without touch controls.</summary>
    VehicleTouchArea? leftTrigger, rightTrigger;

    static VehicleEntity? Vehicle => PlayerEntity.Instance?.vehicleInteraction.Vehicle;

    /// <summary>Whether the player can use any content pack with vehicles in this world.</summary>
    public static bool CheckForAddonInit() => VehicleDatabase.GetInitializedVehicles().Count > 0;

    public static void ShowSelectMenu() => LocalPlayer.Instance?.playerInterface.inGameShop?.FillVehicles();

    public void ShowInputs(EVehicleControl control)
    {
        interaction.SetActive(true);
        inputs.SetActive(true);
        foreach (var (flag, group) in controlGroups)
            group.SetActive(control.HasFlag(flag));
    }

    public void Close()
    {
        interaction.SetActive(false);
        inputs.SetActive(false);
    }

    public void ShowGauges(float durabilityRatio, float velocityRatio)
    {
        (durability.FillAmount, velocity.FillAmount) = (durabilityRatio, velocityRatio);
        durability.Color = durabilityRatio > VehicleVisual.MidDamageRatio ? Theme.Current.green : Theme.Current.red;
    }

    protected override void OnFrame()
    {
        if (!inputs.ActiveSelf || Vehicle is not { } vehicle)
            return;
        ShowGauges(vehicle.DurabilityRatio, vehicle.VelocityRatio);
        if (InputLock.Player.IsLocked)
            return;
        var direction = (leftTrigger?.Direction ?? default) + (rightTrigger?.Direction ?? default);
        var acceptsKeys = KeyboardInput.IsInputEnable() && !PlayerActions.IsDeveloperModifierHeld;
        if (acceptsKeys)
            direction += new Vector3(Keys.Instance.Movement, Keys.Instance.VerticalAxis);
        direction = Vector3.Clamp(direction, -Vector3.One, Vector3.One);
        vehicle.CacheInput(direction.X, direction.Y, direction.Z);
        if (acceptsKeys)
            buttons.Find(static button => button.IsKeyDown)?.Press();
    }

    static void OnClick_Horn() => Vehicle?.HornRPC();

    static void OnClick_Signal() => Vehicle?.SetSignalLPC();

    static void OnClick_Alarm() => Vehicle?.SetAlarmLPC();

    static void OnClick_Light() => Vehicle?.SetLightLPC();

    static void OnClick_LeaveVehicle() => PlayerEntity.Instance?.LeaveVehicleRpc();

    static void OnClick_Destroy() => Vehicle?.DespawnSelf();
}
