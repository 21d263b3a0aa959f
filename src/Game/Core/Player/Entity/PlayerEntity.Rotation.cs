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

    /// <summary>Sets yaw and pitch, in degrees.</summary>
    public void ForceRotate(float rotationX, float rotationY)
    {
        (_rotationX, _rotationY) = (rotationX, rotationY);
        Rotate();
    }

    /// <summary>Adds look input: positive values turn right and up.</summary>
    public void SetRotation(float dx, float dy)
    {
        if (dx != 0 || dy != 0)
            RotationChanged?.Invoke();
        _rotationX += _sensitivityX * dx;
        _rotationY += _sensitivityY * dy;
    }

    public void Rotate()
    {
        if (_cameraRotationLocked)
            return;
        if (!_playerRotationLocked)
            RotatePlayer();
        RotateCamera();
    }

    void RotatePlayer()
    {
        _rotationX = MathUtil.ClampAngle(_rotationX, -maximumX, maximumX);
        Transform.LocalRotation = Angles.FromEuler(0, _rotationX, 0);
    }

    void RotateCamera()
    {
        _rotationY = Math.Clamp(_rotationY, -maximumY, maximumY);
        if (camera.Exists())
            camera.Transform.LocalRotation = Angles.FromEuler(-_rotationY, 0, 0);
    }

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
