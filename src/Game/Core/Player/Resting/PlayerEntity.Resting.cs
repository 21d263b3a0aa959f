namespace Tamberlyn.Game;

/// <summary>Who lies in bed or sits, and where the model is then.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Where the model of a seated player is, relative to the center of the chair's cell.</summary>
    static readonly Vector3 seatedModelOffset = new(0, -0.45f, -0.15f);

    public DriveVehicleInteraction vehicleInteraction => field ??= new(this);

    /// <summary>Whether all living players lie in bed, and there is at least one.</summary>
    public static bool IsEveryoneAsleep => CountAwake() == 0 && CountAsleep() > 0;

    bool IsAsleep => !isNetDied && HasNetworkPose(ModelBool.IsSleeping);

    /// <summary>The living players who are not in bed.</summary>
    internal static int CountAwake() => spawnedPlayers.Count(static player => !player.isNetDied && !player.PermaInvisible && !player.IsAsleep);

    internal static int CountAsleep() => spawnedPlayers.Count(static player => player.IsAsleep);

    bool IsOnFurniture => animator.GetModelBool(ModelBool.IsSleeping) || animator.GetModelBool(ModelBool.IsSitingInChair);

    void UpdateSeatedOffset()
    {
        if (!IsMounted && vehicleInteraction.Vehicle is null)
            model!.Transform.LocalPosition = animator.GetModelBool(ModelBool.IsSitingInChair) ? seatedModelOffset : default;
    }
}
