namespace Tamberlyn.Game;

/// <summary>
/// The free camera of both editors. Keys, the wheel and the joystick fly it; dragging turns it. The subclasses decide when the keys and
/// the mouse steer.
/// </summary>
public abstract class BuilderCamera : Component
{
    /// <summary>Per axis, in blocks per physics step.</summary>
    const float moveMaxVelocity = 0.3f;
    const float moveSpeed = 20;
    const float moveLerp = 0.2f;

    /// <summary>Degrees per pixel at a sensitivity of 1.</summary>
    const float rotateSpeed = 0.4f;
    const float JoystickScale = 0.1f;

    /// <summary>Blocks per notch.</summary>
    const float WheelStep = 1.5f;
    const float StartDistance = 33;

    readonly MobileInput _mobileInput = new();

    /// <summary>Pitch and yaw, in degrees.</summary>
    Vector2 currentRotation = new(32, 45);
    Vector3 inputMovement;
    Vector3 moveVelocity = Vector3.Zero;
    Vector2 oldMousePos;
    bool wasTurning;
    bool isDraggingView;

    protected BuilderInterface Interface { get; private set; } = null!;

    protected abstract bool IsMouseTurning { get; }

    /// <summary>Right, up and forward, each -1, 0 or 1.</summary>
    protected abstract Vector3 KeyMovement { get; }

    public static void Build<T>(BuilderInterface ui) where T : BuilderCamera, new()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.IsMain, camera.FieldOfView) = (true, 45);
        camera.SceneObject.Add<AudioListener>();
        BuilderCamera rig = camera.SceneObject.Add<T>();
        rig.Interface = ui;
        rig._mobileInput.Init();
        rig.SetRotation(0, 0);
        var size = ui.Spawner.Settings.GridSize;
        rig.Transform.Position = new(size.X / 2f, 3.5f, size.Z / 2f);
        rig.Move(new(1, 0, -StartDistance));
    }

    /// <summary>The first key wins if both are held.</summary>
    protected static float GetAxis(Key positive, Key negative) => Input.GetKey(positive) ? 1 : Input.GetKey(negative) ? -1 : 0;

    protected override void OnFrame()
    {
        _mobileInput.UpdateMobileInputState();
        if (!Interface.InteractionEnabled)
        {
            (inputMovement, wasTurning) = (Vector3.Zero, false);
            return;
        }
        inputMovement = KeyMovement + new Vector3(Interface.Joystick.Direction.X, 0, Interface.Joystick.Direction.Y) * JoystickScale;
        if (Input.MouseWheel.Y != 0 && !RaycastHighlighter.IsIgnoreRaycastUI())
            Move(Vector3.UnitZ * Input.MouseWheel.Y * WheelStep);
        if (Input.Touches.Count == 0)
            TurnWithMouse();
        else if (Interface.BuildMode == BuilderMode.Camera)
            // MobileInput reports tenths of the distance in pixels.
            _mobileInput.UpdateRotation((x, y) => SetRotation(x * 10, y * 10));
    }

    protected override void OnPhysicsStep()
    {
        for (var axis = 0; axis < 3; axis++)
        {
            var velocity = inputMovement[axis] != 0 ? moveVelocity[axis] + inputMovement[axis] * moveSpeed * Time.PhysicsDelta * moveLerp : moveVelocity[axis] * (1 - moveLerp);
            moveVelocity[axis] = Math.Clamp(velocity, -moveMaxVelocity, moveMaxVelocity);
        }
        Move(moveVelocity);
    }

    void Move(Vector3 localOffset) => Transform.Position += Vector3.Transform(localOffset, Transform.Rotation);

    /// <summary>Turns the view by a pointer movement in pixels.</summary>
    void SetRotation(float rotationX, float rotationY)
    {
        var yaw = currentRotation.Y + rotationX * rotateSpeed * SettingsManager.SensitivityX;
        var pitch = currentRotation.X - rotationY * rotateSpeed * SettingsManager.SensitivityY;
        currentRotation = new(Math.Clamp(pitch, -180, 180), yaw - 360 * MathF.Floor(yaw / 360));
        Transform.Euler = new(currentRotation, 0);
    }

    void TurnWithMouse()
    {
        isDraggingView = Input.MouseDown(0) ? !RaycastHighlighter.IsIgnoreRaycastUI() : isDraggingView && Input.GetMouse(0);
        var isTurning = IsMouseTurning || isDraggingView && Interface.BuildMode == BuilderMode.Camera;
        if (isTurning && wasTurning)
            SetRotation(Input.MousePosition.X - oldMousePos.X, Input.MousePosition.Y - oldMousePos.Y);
        (oldMousePos, wasTurning) = (Input.MousePosition, isTurning);
    }
}
