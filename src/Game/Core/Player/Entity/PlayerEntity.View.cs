namespace Tamberlyn.Game;

/// <summary>The eyes of the local player.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The camera at the player's eyes.</summary>
    public Camera? camera;

    /// <summary>Where the eyes of the resting body are.</summary>
    public Transform? headTransform;

    /// <summary>Carries the camera after the head.</summary>
    public Transform? cameraTransform;

    public Vector3 cameraLocalPositionStand = new(0, 1.62f, 0);
    public Vector3 cameraLocalPositionCrounch = new(0, 1.17f, 0);

    /// <summary>The part of its way to the head that the camera makes in a sixtieth of a second.</summary>
    const float headBobSmoothing = 0.2f;

    /// <summary>Degrees that sprinting widens the view by, and how many of them come in a second.</summary>
    const float maxFoV = 20;
    const float speedFoV = 5;
    float accumulatedFoV;
    float seenHeight;

    void UpdateView()
    {
        GetRotateInput();
        Rotate();
        UpdateFoV();
        var rise = Transform.Position.Y - seenHeight;
        seenHeight = Transform.Position.Y;
        if (headTransform is null || cameraTransform is null)
            return;
        headTransform.LocalPosition = stateData.isCrouched ? cameraLocalPositionCrounch : cameraLocalPositionStand;
        // Only steps lift a body that stands on the ground. The eyes stay where they were and follow.
        var eyes = cameraTransform.LocalPosition;
        if (stateData.isGrounded && rise is > 0 and < 1)
            eyes.Y -= rise;
        cameraTransform.LocalPosition = Vector3.Lerp(eyes, headTransform.LocalPosition, 1 - MathF.Pow(1 - headBobSmoothing, Time.Delta * 60));
    }

    void UpdateFoV()
    {
        var before = accumulatedFoV;
        var isSprinting = stateData.isAccelerated && controller is { horizontalSpeed: > 0 };
        accumulatedFoV = Math.Clamp(before + speedFoV * (isSprinting ? Time.Delta : -Time.Delta), 0, maxFoV);
        if (accumulatedFoV != before)
            ApplyCalculatedFoV();
    }

    void ApplyCalculatedFoV()
    {
        if (camera.Exists())
            camera.FieldOfView = SettingsManager.ViewAngle + accumulatedFoV;
    }
}
