namespace Tamberlyn.Game;

/// <summary>The look input, which rotates the local player every frame, not only on ticks.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Raised whenever there is look input.</summary>
    public Action? RotationChanged;

    Action<float, float>? rotateAction;

    public PlayerRotation rotation => field ??= new(this);

    internal float _rotationX => rotation.Yaw;
    internal float _rotationY => rotation.Pitch;

    public void LockCameraRotation() => rotation.LockCamera();

    public void UnLockCameraRotation() => rotation.UnlockCamera();

    public void LockPlayerRotation() => rotation.SetBodyLocked(true);

    public void UnLockPlayerRotation() => rotation.SetBodyLocked(false);

    /// <summary>Sets yaw and pitch, in degrees. Unlike look input, it also turns a body that the camera orbits.</summary>
    public void ForceRotate(float rotationX, float rotationY) => rotation.Set(rotationX, rotationY);

    /// <summary>Like <see cref="ForceRotate"/>, but ignores the rotation locks.</summary>
    public void ForceRotateReliable(float rotationX, float rotationY) => rotation.Set(rotationX, rotationY, ignoresLocks: true);

    public void SmoothRotateTo(Vector3 target, float timeToRotate) => rotation.TurnTowards(target, timeToRotate);

    /// <summary>Adds look input: positive values turn right and up.</summary>
    public void SetRotation(float dx, float dy)
    {
        if (dx != 0 || dy != 0)
            RotationChanged?.Invoke();
        rotation.Add(dx, dy);
    }

    /// <summary>Applies the angles. In third person, a player who stands still turns only the camera.</summary>
    void Rotate() => rotation.Apply(isOrbiting: viewState != PlayerViewState.First && !isWalking);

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
