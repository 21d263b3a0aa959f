namespace Tamberlyn.Game;

/// <summary>Placement of the third-person camera, and aiming with it.</summary>
public sealed partial class PlayerEntity
{
    const float ZoomStepsPerSecond = 25;

    /// <summary>The player's own model is hidden while the camera is closer than this.</summary>
    const float selfHideDistance = 0.85f;

    readonly ThirdPersonArm thirdPersonArm = new();
    float _camera3rdOffset;

    bool IsCameraInsideBody => is3DCameraActive && thirdPersonArm.Distance < selfHideDistance;

    /// <summary>Lengthens the arm by the offset's length, for vehicles and building views. A mount adds its own.</summary>
    public void Set3rdCameraOffset(Vector3 offset) => _camera3rdOffset = offset.Length();

    void UpdateCamera3D() => thirdPersonArm.Place(camera3rdView!, GetCameraPivot(), camera!.Transform, isFront, _camera3rdOffset + MountCameraOffset.Length(),
        isCentered: IsHoldingManualPreview, isChasing: IsInVehicle);

    Vector3 GetCameraPivot()
    {
        var pivot = Transform.Position;
        var column = Vector3Int.CellOf(pivot) with { Y = 0 };
        if (IsHoldingManualPreview && !stateData.isGrounded && !BlockUtil.IsOutsideWorld(column))
            pivot.Y = LightGeneration.sunMap![LightGeneration.GetColumnIndex(column.X, column.Z)];
        return pivot + new Vector3(0, stateData.isCrouched ? 1.27f : 1.57f, 0);
    }

    /// <summary>Makes reach count from the player instead of the camera. Seen from the front, the player aims where the body looks.</summary>
    Ray ToAimRay(Ray cameraRay)
    {
        if (!is3DCameraActive)
            return cameraRay;
        var eyes = camera!.Transform;
        if (isFront)
            return new Ray(eyes.Position, eyes.Forward);
        return new Ray(cameraRay.Origin + cameraRay.Direction * Math.Max(Vector3.Dot(eyes.Position - cameraRay.Origin, cameraRay.Direction), 0), cameraRay.Direction);
    }
}
