using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Where a player looks. Yaw rotates the body and pitch the camera, which in third person also orbits a body that stands still.</summary>
public sealed class PlayerRotation(LocalPlayer player)
{
    const float maximumX = 360;
    const float maximumY = 89.99f;

    float _sensitivityX = 5;
    float _sensitivityY = 5;

    /// <summary>How far the third-person camera has orbited around the standing body, in degrees.</summary>
    float _rotationCameraX;
    Routine? smoothRotateCoroutine;
    bool _cameraRotationLocked;
    bool _playerRotationLocked;

    /// <summary>Yaw of the body in degrees.</summary>
    public float Yaw { get; set; }

    /// <summary>Pitch of the camera in degrees; up is positive.</summary>
    public float Pitch { get; private set; }

    /// <summary>Degrees per unit of look input. Negative values invert an axis.</summary>
    public void SetSensitivity(float x, float y) => (_sensitivityX, _sensitivityY) = (x, y);

    public void SetBodyLocked(bool value) => _playerRotationLocked = value;

    public void LockCamera() => _cameraRotationLocked = true;

    /// <summary>Also resets the pitch to 0.</summary>
    public void UnlockCamera() => (Pitch, _cameraRotationLocked) = (0, false);

    /// <summary>Adds look input: positive values turn right and up.</summary>
    public void Add(float dx, float dy)
    {
        var view = player.viewState;
        Yaw += _sensitivityX * dx;
        _rotationCameraX = view == PlayerViewState.First ? 0 : _rotationCameraX + _sensitivityX * dx;
        Pitch += _sensitivityY * (view == PlayerViewState.ThirdForward ? -dy : dy);
        if (view == PlayerViewState.ThirdBack && player.Entity.IsInVehicle)
            Pitch = Math.Clamp(Pitch, -90, 30);
    }

    /// <summary>Sets both angles, and ends an orbit and a turn towards a point.</summary>
    public void Set(float yaw, float pitch, bool ignoresLocks = false)
    {
        player.Entity.StopRoutine(smoothRotateCoroutine);
        (Yaw, Pitch, _rotationCameraX) = (yaw, pitch, 0);
        if (!ignoresLocks)
        {
            Apply(isOrbiting: false);
            return;
        }
        RotatePlayer();
        RotateCamera();
    }

    /// <summary>Pitches the view towards a point without turning the body.</summary>
    public void PitchTowards(Vector3 target) => Pitch = GetAngles(target - (player.Entity.Transform.Position + new Vector3(0, 1.5f, 0))).Pitch;

    /// <summary>Turns the view towards a point over time. First person only.</summary>
    public void TurnTowards(Vector3 target, float seconds)
    {
        if (player.viewState != PlayerViewState.First || !player.camera.Exists())
            return;
        player.Entity.StopRoutine(smoothRotateCoroutine);
        smoothRotateCoroutine = player.Entity.StartRoutine(SmoothRotate(GetAngles(target - player.camera.Transform.Position), seconds));
    }

    /// <summary>Leaves the given part of the orbit around the body.</summary>
    public void ScaleOrbit(float factor) => _rotationCameraX = Angles.Difference(0, _rotationCameraX) * factor;

    /// <param name="isOrbiting">Turns only the camera.</param>
    public void Apply(bool isOrbiting)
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
        Yaw = ReplaceInvalid(Yaw % maximumX);
        player.Entity.Transform.LocalRotation = Angles.FromEuler(0, Yaw, 0);
    }

    void RotateCamera()
    {
        _rotationCameraX = ReplaceInvalid(_rotationCameraX % maximumX);
        Pitch = ReplaceInvalid(Math.Clamp(Pitch, -maximumY, maximumY));
        if (player.camera.Exists())
            player.camera.Transform.LocalRotation = Angles.FromEuler(-Pitch, _rotationCameraX, 0);
    }

    /// <summary>An angle that is not a number would stay one.</summary>
    static float ReplaceInvalid(float angle) => float.IsFinite(angle) ? angle : 0;

    IEnumerator SmoothRotate((float Yaw, float Pitch) target, float seconds)
    {
        for (var (timer, progress) = (0f, 0f); progress < 1;)
        {
            timer += Time.Delta;
            progress = timer < seconds ? timer / seconds : 1;
            Yaw += Angles.Difference(Yaw, target.Yaw) * progress;
            Pitch = float.Lerp(Pitch, target.Pitch, progress);
            yield return null;
        }
    }

    static (float Yaw, float Pitch) GetAngles(Vector3 direction) =>
        (MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees, MathF.Atan2(direction.Y, float.Hypot(direction.X, direction.Z)) * Angles.ToDegrees);
}
