/*
 * Plugs vehicles into the game: a start step for the database, sample screens of the vehicle
 * controls, the asset and template registrations, and the commands and values for scripted drives.
 * The drive methods register delegates, which look up the player and the active vehicles only when
 * they run. The nearest vehicle is therefore chosen anew on each call, and may change between two
 * commands as things move. Without a vehicle, the commands that need one throw, while the
 * per-vehicle values read as null.
 */
namespace Tamberlyn.Game;

sealed class VehicleArea : GameArea
{
    /// <summary>
    /// The step reads Instance only for the effect of the access and discards the value.
    /// </summary>
    public override IEnumerable<StartStep> StartSteps => [new(StartOrder.Vehicles, "VehicleDatabase.Load", static () => _ = VehicleDatabase.Instance)];

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("vehicle", static canvas => OpenControls(canvas, "offroader", isTouch: false)),
        new("vehicle-touch", static canvas => OpenControls(canvas, "scoutHelicopter", isTouch: true)),
    ];

    public override void RegisterContent()
    {
        Assets.Register(VehicleDatabase.AssetPath, VehicleDatabase.Load);
        VehicleEntity.RegisterTemplate();
        VehicleEffect.RegisterTemplate();
    }

    /// <summary>tools/drives/README.md lists them. They refer to the vehicle that is nearest to the player.</summary>
    public override void RegisterDriveCommands()
    {
        DriveCommands.RegisterAction("vehicle KIND X Y Z", static line =>
        {
            // The words are parsed at once, but the cell and the product are resolved in the
            // returned action, so an unknown kind only throws when that runs. The vehicle is
            // placed half a block below the cell's coordinates: cell (10, 5, 3) gives (10, 4.5,
            // 3).
            var (kind, getCell) = (line.Word(1), line.Cell(2));
            return () => DriveArguments.Local.SpawnVehicle(VehicleDatabase.Get(kind) ?? throw new DriveException($"there is no vehicle '{kind}'"), (Vector3)getCell() - new Vector3(0, 0.5f, 0));
        });
        DriveCommands.RegisterAction("enter-vehicle", static _ => static () => DriveArguments.Local.Actions.InteractVehicle(new HitInfo { vehicleCollider = GetNearest().visual?.collider }));
        DriveCommands.RegisterAction("set-vehicle-durability VALUE", static line =>
        {
            var value = line.Integer(1);
            return () => GetNearest().SetDurability(value);
        });

        DriveValues.Register("vehicles", static () => WorldEntity.activeVehicles.Count);
        DriveValues.Register("driving", static () => PlayerEntity.Instance?.vehicleInteraction.Vehicle?.Name);
        DriveValues.Register("explosions", static () => SceneObject.FindAll<DynamiteExplosionRenderingHelper>().Count);
        RegisterValue("vehicle-position", static vehicle => vehicle.Transform.Position);
        RegisterValue("vehicle-y", static vehicle => vehicle.Transform.Position.Y);
        RegisterValue("vehicle-speed", static vehicle => vehicle.State.accumulatedVelocity);
        RegisterValue("vehicle-grounded", static vehicle => vehicle.State.isGrounded);
        RegisterValue("vehicle-durability", static vehicle => vehicle.State.durability);
        RegisterValue("vehicle-authority", static vehicle => vehicle.HasStateAuthority);
        RegisterValue("vehicle-horn", static vehicle => vehicle.IsHornPlaying);
        RegisterValue("vehicle-lights", static vehicle => vehicle.visual?.lights.ActiveSelf);
        RegisterValue("vehicle-signal", static vehicle => vehicle.State.bSignal);
        RegisterValue("vehicle-alarm", static vehicle => vehicle.State.bAlarm);
    }

    static void RegisterValue(string name, Func<VehicleEntity, object?> read) => DriveValues.Register(name, () => FindNearest() is { } vehicle ? read(vehicle) : null);

    static VehicleEntity GetNearest() => FindNearest() ?? throw new DriveException("there is no vehicle");

    /// <summary>
    /// Squared distances give the same order as real ones without a square root. MinBy returns null
    /// for an empty list of a reference type, which the two callers above rely on.
    /// </summary>
    static VehicleEntity? FindNearest() =>
        WorldEntity.activeVehicles.MinBy(static vehicle => Vector3.DistanceSquared(vehicle.Transform.Position, DriveArguments.Player.Transform.Position));

    static void OpenControls(Transform canvas, string vehicleId, bool isTouch)
    {
        var area = Ui.Rect(canvas).Fill(HudStyle.Margin);
        var view = VehicleInteractionView.Build(area.SceneObject, area, isTouch);
        // The ids passed by Screens must exist in the database, as the lookup's result is used
        // unchecked.
        view.ShowInputs(VehicleDatabase.Get(vehicleId)!.controls);
        view.ShowGauges(durabilityRatio: 0.8f, velocityRatio: 0.45f);
    }
}
