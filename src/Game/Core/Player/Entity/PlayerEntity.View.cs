namespace Tamberlyn.Game;

/// <summary>The local player's camera.</summary>
public sealed partial class PlayerEntity
{
    public Camera? camera;

    /// <summary>The target eye position for the current stance.</summary>
    public Transform? headTransform;

    /// <summary>The camera's parent, which follows the head smoothly.</summary>
    public Transform? cameraTransform;

    public Vector3 cameraLocalPositionStand = new(0, 1.62f, 0);
    public Vector3 cameraLocalPositionCrounch = new(0, 1.17f, 0);

    /// <summary>Fraction of the distance to the head that the camera covers in 1/60 s.</summary>
    const float headBobSmoothing = 0.2f;

    /// <summary>Max extra field of view while sprinting, in degrees, and its rate of change per second.</summary>
    const float maxFoV = 20;
    const float speedFoV = 5;
    float accumulatedFoV;
    float lastPositionY;

    void UpdateView()
    {
        GetRotateInput();
        Rotate();
        UpdateFoV();
        var rise = Transform.Position.Y - lastPositionY;
        lastPositionY = Transform.Position.Y;
        if (headTransform is null || cameraTransform is null)
            return;
        headTransform.LocalPosition = stateData.isCrouched ? cameraLocalPositionCrounch : cameraLocalPositionStand;
        // A grounded player only rises by stepping up. Cancel that rise for the camera and let it catch up smoothly.
        var eyes = cameraTransform.LocalPosition;
        if (stateData.isGrounded && rise is > 0 and < 1)
            eyes.Y -= rise;
        cameraTransform.LocalPosition = Vector3.Lerp(eyes, headTransform.LocalPosition, 1 - MathF.Pow(1 - headBobSmoothing, Time.Delta * 60));
    }

    void UpdateFoV()
    {
        var previous = accumulatedFoV;
        var isSprinting = stateData.isAccelerated && controller is { horizontalSpeed: > 0 };
        accumulatedFoV = Math.Clamp(previous + speedFoV * (isSprinting ? Time.Delta : -Time.Delta), 0, maxFoV);
        if (accumulatedFoV != previous)
            ApplyCalculatedFoV();
    }

    void ApplyCalculatedFoV()
    {
        if (camera.Exists())
            camera.FieldOfView = SettingsManager.ViewAngle + accumulatedFoV;
    }
}
