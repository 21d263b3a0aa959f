namespace Tamberlyn.Game;

/// <summary>Movement input and commands for the local player.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>False while a menu or the chat captures input. The setter counts as one owner of <see cref="InputLock.Player"/>.</summary>
    public bool inputEnable
    {
        get => !InputLock.Player.IsLocked;
        set => InputLock.Player.SetHeld(Entity, !value);
    }

    /// <summary>Raised whenever there is movement input.</summary>
    Action? Moved;

    /// <summary>Disables flying even if the game mode allows it.</summary>
    bool ForceDisableFly { get; set; }

    internal DefaultInput? _defaultInput;

    /// <summary>Set only when touch controls are in use.</summary>
    internal MobileInputV2? _mobileInput;
    Action<float, float>? controllerMoveAction;
    Action? jumpAction;
    bool _movementLocked;

    public bool MovementLocked => _movementLocked;

    public bool CanFly => !ForceDisableFly && IsFlightAllowed;

    bool AcceptsInput => inputEnable && !_movementLocked && KeyboardInput.IsInputEnable();

    bool IsFlightAllowed => WorldEntity.Instance is not { modeData.noFly: true } || Entity.isGodMode || IsEffectActive(ItemPotionData.PotionType.Levitation);

    public void LockMovement() => SetMovementLock(true);

    public void UnLockMovement() => SetMovementLock(false);

    public void SetFlyRestriction(bool state) => ForceDisableFly = state;

    /// <summary>Sprinting.</summary>
    void SetAcceleration(bool value) => Entity.stateData.isAccelerated = value;

    public void SetCrouched(bool value)
    {
        if (!_movementLocked && !(value && Entity.IsMounted))
            controller.SetCrouched(value);
    }

    public void Jump()
    {
        if (!_movementLocked)
            controller.Jump();
    }

    /// <summary>1 is up, -1 down.</summary>
    void Swim(float value) => controller.Swim(value);

    /// <summary>1 is up, -1 down.</summary>
    void Fly(float value) => controller.Fly(value);

    public void OnMove() => Moved?.Invoke();

    /// <summary>Handles the per-frame keys: going back, freeing and locking the cursor, and flying.</summary>
    void HandleFrameKeys(Keys keys)
    {
        // The event system has already dispatched Escape itself.
        if (keys.freeMouse.IsDown && !Input.KeyDown(Key.Escape) && KeyboardInput.IsInputEnable())
            BackHandler.Dispatch();
        else if (keys.freePointer.IsDown || keys.freePointer.IsUp && App.Window.HasFocus)
            SetCursorLocked(inputEnable);
        else if (!Input.CursorLock && inputEnable && Input.MouseDown(0) && EventSystem.RaycastAll(Input.MousePosition).Count == 0)
            SetCursorLocked(true);
        if (keys.fly.IsDown && AcceptsInput && !Entity.IsInVehicle)
            ToggleFly();
    }

    void ApplyInputLock()
    {
        SetCursorLocked(inputEnable);
        if (!inputEnable)
            _mobileInput.OrNull()?.inputView.OrNull()?.ResetInput();
    }

    /// <summary>The cursor is never locked while the mouse emulates touch, or while the key that frees it is held.</summary>
    internal void SetCursorLocked(bool value) => Input.CursorLock = value && !_mobileInput.Exists() && !Keys.Instance.freePointer.IsHeld;

    /// <summary>Starts flying, if that is allowed, or stops.</summary>
    internal void ToggleFly()
    {
        if (controller.playerMoveState == PlayerMoveState.Fly)
            SetFlying(false);
        else if (CanFly)
            SetFlying(true);
    }

    /// <summary>Ignores the world's mode, but not <see cref="ForceDisableFly"/>.</summary>
    internal void SetFlying(bool value)
    {
        if (value && !ForceDisableFly)
        {
            SetCrouched(false);
            SetMoveStateFly();
        }
        else if (controller.playerMoveState == PlayerMoveState.Fly)
            SetMoveState(GroundMoveState);
    }

    /// <summary>Ends a flight that only god mode or levitation allowed.</summary>
    internal void StopForbiddenFlight()
    {
        if (controller.playerMoveState == PlayerMoveState.Fly && !IsFlightAllowed)
            SetMoveState(GroundMoveState);
    }

    /// <summary>Reads the movement input for one tick.</summary>
    void GetMoveInput()
    {
        if (_defaultInput is null)
            return;
        controllerMoveAction ??= controller.Move;
        if (!AcceptsInput)
        {
            if (_mobileInput.Exists())
                _mobileInput.ResetMovement(controllerMoveAction);
            else
                _defaultInput.ResetMovement(controllerMoveAction);
            SetAcceleration(false);
        }
        else if (_mobileInput.OrNull()?.inputView is { } touchControls)
        {
            _mobileInput!.UpdateMovement(controllerMoveAction);
            SetAcceleration(touchControls.isRunning);
            if (ApplyVerticalInput(touchControls.height, isCrouching: controller.IsCrouchRequested) && touchControls.isJumping)
                Jump();
        }
        else
        {
            var keys = Keys.Instance;
            _defaultInput.UpdateMovement(controllerMoveAction);
            SetAcceleration(keys.sprint.IsHeld);
            if (ApplyVerticalInput(keys.VerticalAxis, keys.crouch.IsHeld))
                _defaultInput.Jump(jumpAction ??= Jump);
        }
    }

    /// <summary>Ascends or descends while swimming or flying. Otherwise crouches, and returns true: the player may jump.</summary>
    bool ApplyVerticalInput(float vertical, bool isCrouching)
    {
        if (controller.playerMoveState is PlayerMoveState.Swim or PlayerMoveState.Fly)
        {
            Swim(vertical);
            Fly(vertical);
            return false;
        }
        if (isCrouching != controller.IsCrouchRequested)
            SetCrouched(isCrouching);
        return true;
    }

    void SetMovementLock(bool value)
    {
        _movementLocked = value;
        controller.Restrict(value);
    }
}
