namespace Tamberlyn.Game;

/// <summary>The motion of the first-person camera around the head, and the field of view.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Fraction of the distance to its target that the camera covers in 1/60 s.</summary>
    const float headBobSmoothing = 0.1f;

    /// <summary>Max extra field of view while sprinting, in degrees, and its rate of change per second.</summary>
    const float maxFoV = 20;
    const float speedFoV = 5;

    /// <summary>The eye position for the current stance.</summary>
    public Transform? headTransform;

    /// <summary>Follows the head smoothly, with the bob.</summary>
    public Transform? cameraTransform;

    /// <summary>Between <see cref="cameraTransform"/> and the camera, so that shakes and the bob don't overwrite each other.</summary>
    public Transform? cameraShakeTransform;

    public Vector3 cameraLocalPositionStand = new(0, 1.62f, 0);
    public Vector3 cameraLocalPositionCrounch = new(0, 1.17f, 0);

    readonly HeadBob headBob = new();

    /// <summary>Whether there is movement input.</summary>
    bool isWalking;
    float accumulatedFoV;
    float lastPositionY;

    void UpdateWalking() =>
        isWalking = AcceptsInput && !IsInVehicle && (_mobileInput.Exists() ? controller is { horizontalSpeed: > 0 } : Keys.Instance.Movement != default);

    void UpdateCameraBob()
    {
        var rise = Transform.Position.Y - lastPositionY;
        lastPositionY = Transform.Position.Y;
        var target = headTransform!.LocalPosition = (stateData.isCrouched ? cameraLocalPositionCrounch : cameraLocalPositionStand) + MountCameraOffset;
        var offset = headBob.CalcHeadBobOffset(isWalking, stateData.isAccelerated, Time.Delta) + headBob.CalcHeadBobJumpOffset(stateData.isGrounded, controller is { Velocity.Y: < 0 }, Time.Delta);
        if (controller is not { playerMoveState: PlayerMoveState.Fly })
            target += offset;
        var eyes = cameraTransform!.LocalPosition;
        // A grounded player only rises by stepping up. Cancel that rise for the camera and let it catch up smoothly.
        if (stateData.isGrounded && rise is > 0 and < 1)
            eyes.Y = Math.Max(eyes.Y - rise, cameraLocalPositionCrounch.Y / 2);
        eyes = Vector3.Lerp(eyes, target, 1 - MathF.Pow(1 - headBobSmoothing, Time.Delta * 60));
        cameraTransform.LocalPosition = Vector3.Distance(eyes, target) < 0.001f ? target : eyes;
    }

    void UpdateFoV()
    {
        var previous = accumulatedFoV;
        accumulatedFoV = Math.Clamp(previous + speedFoV * (stateData.isAccelerated && isWalking ? Time.Delta : -Time.Delta), 0, maxFoV);
        if (accumulatedFoV != previous)
            ApplyCalculatedFoV();
    }

    void ApplyCalculatedFoV()
    {
        if (cameraRig.Exists())
            camera!.FieldOfView = camera3rdView!.FieldOfView = SettingsManager.ViewAngle + accumulatedFoV;
    }
}
