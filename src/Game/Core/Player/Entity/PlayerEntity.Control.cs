namespace Tamberlyn.Game;

/// <summary>What keys, buttons and other parts of the game have the local player do.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Off while a menu or the chat takes the input.</summary>
    public bool inputEnable = true;

    /// <summary>Told whenever the player wants to move.</summary>
    public Action? Moved;

    /// <summary>Keeps the player on the ground, whatever the world allows.</summary>
    public bool ForceDisableFly { get; set; }

    DefaultInput? _defaultInput;

    /// <summary>Set where the player steers on the screen.</summary>
    MobileInputV2? _mobileInput;
    Action<float, float>? controllerMoveAction;
    bool _movementLocked;

    public bool MovementLocked => _movementLocked;

    bool IsInputTaken => inputEnable && !_movementLocked && KeyboardInput.IsInputEnable();

    /// <summary>Holds the player in its place.</summary>
    public void LockMovement() => SetMovementLock(true);

    public void UnLockMovement() => SetMovementLock(false);

    /// <summary>Sprinting.</summary>
    public void SetAcceleration(bool value) => stateData.isAccelerated = value;

    public void SetCrouched(bool value)
    {
        if (!_movementLocked)
            controller.OrNull()?.SetCrouched(value);
    }

    public void Jump()
    {
        if (!_movementLocked)
            controller.OrNull()?.Jump();
    }

    /// <summary>1 is up, -1 down.</summary>
    public void Swim(float value) => controller.OrNull()?.Swim(value);

    /// <summary>1 is up, -1 down.</summary>
    public void Fly(float value) => controller.OrNull()?.Fly(value);

    public void OnMove() => Moved?.Invoke();

    /// <summary>The mouse looks around while the game has it. The player gives it back with a key and takes it with a click.</summary>
    void UseFrameKeys(Keys keys)
    {
        if (keys.freeMouse.IsDown)
            FreeMouse();
        else if (!Input.CursorLock && inputEnable && Input.MouseDown(0) && EventSystem.RaycastAll(Input.MousePosition).Count == 0)
            TakeMouse(true);
        if (keys.fly.IsDown && IsInputTaken)
            ToggleFly();
    }

    void FreeMouse()
    {
        if (playerInterface.OrNull()?.pauseMenu is { } menu)
            menu.SetActive(!menu.IsActive);
        else
            TakeMouse(false);
    }

    /// <summary>A mouse that serves as a finger stays free.</summary>
    internal void TakeMouse(bool value) => Input.CursorLock = value && !_mobileInput.Exists();

    /// <summary>Takes off, where the world allows it, and lands.</summary>
    internal void ToggleFly()
    {
        if (controller is { playerMoveState: PlayerMoveState.Fly })
            SetMoveState(stateData.isSwim ? PlayerMoveState.Swim : PlayerMoveState.Walk);
        else if (!ForceDisableFly && WorldEntity.Instance is not { modeData.noFly: true })
            SetMoveStateFly();
    }

    /// <summary>Takes in, for one tick, where the player wants to go.</summary>
    void GetMoveInput()
    {
        if (_defaultInput is null || !controller.Exists())
            return;
        controllerMoveAction ??= controller.Move;
        if (!IsInputTaken)
        {
            _defaultInput.ResetMovement(controllerMoveAction);
            SetAcceleration(false);
        }
        else if (_mobileInput.OrNull()?.inputView is { } screen)
        {
            _mobileInput!.UpdateMovement(controllerMoveAction);
            SetAcceleration(screen.isRunning);
            Rise(screen.height, isJumping: screen.height > 0, isSneaking: screen.height < 0);
        }
        else
        {
            var keys = Keys.Instance;
            _defaultInput.UpdateMovement(controllerMoveAction);
            SetAcceleration(keys.sprint.IsHeld);
            Rise(keys.Height, keys.jump.IsHeld, keys.crouch.IsHeld);
        }
    }

    /// <summary>Up and down in water and air; on the ground there are jumping and sneaking.</summary>
    void Rise(float height, bool isJumping, bool isSneaking)
    {
        if (controller!.playerMoveState is PlayerMoveState.Swim or PlayerMoveState.Fly)
        {
            Swim(height);
            Fly(height);
            return;
        }
        if (isSneaking != controller.IsCrouchWanted)
            SetCrouched(isSneaking);
        if (isJumping)
            Jump();
    }

    void SetMovementLock(bool value)
    {
        _movementLocked = value;
        controller.OrNull()?.Restrict(value);
    }
}
