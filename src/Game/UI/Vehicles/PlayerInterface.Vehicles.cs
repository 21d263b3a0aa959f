namespace Tamberlyn.Game;

public sealed partial class PlayerInterface
{
    /// <summary>Null in a HUD that is not bound to a player.</summary>
    VehicleInteractionView? vehicleView;

    /// <summary>Replaces the controls for walking with those of a vehicle.</summary>
    public void ShowVehicleView(EVehicleControl controls)
    {
        SetOnFootControlsVisible(false);
        vehicleView?.ShowInputs(controls);
    }

    public void HideVehicleView()
    {
        SetOnFootControlsVisible(true);
        vehicleView?.Close();
    }

    void AddVehicleControls()
    {
        vehicleView = VehicleInteractionView.Build(SceneObject, vehicleArea, isTouch);
        if (VehicleInteractionView.CheckForAddonInit())
            AddButton(HudButtonId.Transport, "hudVehicle", static texts => texts.transport, Keys.Instance.vehicles, VehicleInteractionView.ShowSelectMenu);
    }
}
