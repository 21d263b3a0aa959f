using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Yaw rotates the body and pitch the camera. Both follow the look input every frame, not only on ticks.</summary>
public sealed partial class PlayerEntity
{
    const float maximumX = 360;
    const float maximumY = 89.99f;

    /// <summary>Raised whenever there is look input.</summary>
    public Action? RotationChanged;

    float _sensitivityX = 5;
    float _sensitivityY = 5;

    /// <summary>Yaw of the body in degrees.</summary>
    float _rotationX;

    /// <summary>Pitch of the camera in degrees; up is positive.</summary>
    float _rotationY;

    /// <summary>How far the third-person camera has orbited around the standing body, in degrees.</summary>
    float _rotationCameraX;
    Routine? smoothRotateCoroutine;
    bool _cameraRotationLocked;
    bool _playerRotationLocked;
    Action<float, float>? rotateAction;

    public void LockCameraRotation() => _cameraRotationLocked = true;

    /// <summary>Also resets the pitch to 0.</summary>
    public void UnLockCameraRotation()
    {
        _rotationY = 0;
        _cameraRotationLocked = false;
    }

    public void LockPlayerRotation() => _playerRotationLocked = true;

    public void UnLockPlayerRotation() => _playerRotationLocked = false;

    /// <summary>Sets yaw and pitch, in degrees. Unlike look input, it also turns a body that the camera orbits.</summary>
    public void ForceRotate(float rotationX, float rotationY)
    {
        (_rotationX, _rotationY, _rotationCameraX) = (rotationX, rotationY, 0);
        ApplyRotation(isOrbiting: false);
    }

    /// <summary>Like <see cref="ForceRotate"/>, but ignores the rotation locks.</summary>
    public void ForceRotateReliable(float rotationX, float rotationY)
    {
        (_rotationX, _rotationY, _rotationCameraX) = (rotationX, rotationY, 0);
        RotatePlayer();
        RotateCamera();
    }

    /// <summary>Pitches the view towards a cell without turning the body.</summary>
    public void RotateTo(Vector3Int target)
    {
        _rotationY = GetAngles((Vector3)target - (Transform.Position + new Vector3(0, 1.5f, 0))).Pitch;
        Rotate();
    }

    /// <summary>Turns the view towards a point over time. First person only.</summary>
    public void SmoothRotateTo(Vector3 target, float timeToRotate)
    {
        if (viewState != PlayerViewState.First || !camera.Exists())
            return;
        StopRoutine(smoothRotateCoroutine);
        smoothRotateCoroutine = StartRoutine(SmoothRotate(GetAngles(target - camera.Transform.Position), timeToRotate));
    }

    /// <summary>Adds look input: positive values turn right and up.</summary>
    public void SetRotation(float dx, float dy)
    {
        if (dx != 0 || dy != 0)
            RotationChanged?.Invoke();
        _rotationX += _sensitivityX * dx;
        _rotationCameraX = viewState == PlayerViewState.First ? 0 : _rotationCameraX + _sensitivityX * dx;
        _rotationY += _sensitivityY * (viewState == PlayerViewState.ThirdForward ? -dy : dy);
        if (viewState == PlayerViewState.ThirdBack && IsInVehicle)
            _rotationY = Math.Clamp(_rotationY, -90, 30);
    }

    /// <summary>Applies the angles. In third person, a player who stands still turns only the camera.</summary>
    public void Rotate() => ApplyRotation(isOrbiting: viewState != PlayerViewState.First && !isWalking);

    void ApplyRotation(bool isOrbiting)
    {
        if (_cameraRotationLocked)
            return;
        if (!isOrbiting)
        {
            _rotationCameraX = 0;
            if (!_playerRotationLocked)
                RotatePlayer();
        }
        RotateCamera();
    }

    void RotatePlayer()
    {
        _rotationX %= maximumX;
        Transform.LocalRotation = Angles.FromEuler(0, _rotationX, 0);
    }

    void RotateCamera()
    {
        _rotationCameraX %= maximumX;
        _rotationY = Math.Clamp(_rotationY, -maximumY, maximumY);
        if (camera.Exists() && float.IsFinite(_rotationY + _rotationCameraX))
            camera.Transform.LocalRotation = Angles.FromEuler(-_rotationY, _rotationCameraX, 0);
    }

    IEnumerator SmoothRotate((float Yaw, float Pitch) target, float seconds)
    {
        for (var (timer, progress) = (0f, 0f); progress < 1;)
        {
            timer += Time.Delta;
            progress = timer < seconds ? timer / seconds : 1;
            _rotationX += Angles.Difference(_rotationX, target.Yaw) * progress;
            _rotationY = float.Lerp(_rotationY, target.Pitch, progress);
            yield return null;
        }
    }

    static (float Yaw, float Pitch) GetAngles(Vector3 direction) =>
        (MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees, MathF.Atan2(direction.Y, float.Hypot(direction.X, direction.Z)) * Angles.ToDegrees);

    void GetRotateInput()
    {
        if (!inputEnable)
            return;
        rotateAction ??= SetRotation;
        if (_mobileInput.Exists())
        {
            _mobileInput.UpdateMobileInputState();
            _mobileInput.UpdateRotation(rotateAction);
        }
        else if (Input.CursorLock)
            _defaultInput?.UpdateRotation(rotateAction);
    }
}
