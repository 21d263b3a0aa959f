namespace Tamberlyn.Game;

/// <summary>The interactions that take over the player's body for a while: bed, chair, fishing and dragging.</summary>
public sealed partial class LocalPlayer
{
    public RestInBedInteraction restInBedInteraction => field ??= new(this);

    public SitInChairInteraction sitInChairInteraction => field ??= new(this);

    public readonly DragInteraction dragInteraction = new();

    /// <summary>Ends the first of bed, chair, fishing and dragging that is active. False if none is.</summary>
    public bool ResetAnimatedInteraction()
    {
        if (restInBedInteraction.IsResting)
            restInBedInteraction.StandUp();
        else if (sitInChairInteraction.IsInChair)
            sitInChairInteraction.StandUp();
        else if (fishingInteraction.IsFishing)
            fishingInteraction.BreakLine();
        else if (dragInteraction.IsDragging)
            dragInteraction.BreakDragging();
        else
            return false;
        return true;
    }

    void InitAnimatedInteractions()
    {
        fishingInteraction.SetEntity(this);
        dragInteraction.SetEntity(this);
    }

    /// <summary>Once per frame.</summary>
    void UpdateAnimatedInteractions()
    {
        // The release of the button does not arrive while a menu is open or the pointer is free.
        if (!Actions.CanInteract)
            Actions.CancelCharge();
        restInBedInteraction.Update();
        sitInChairInteraction.Update();
        if (inputEnable && (restInBedInteraction.IsResting || sitInChairInteraction.IsInChair) && WantsToMove())
            ResetAnimatedInteraction();
    }

    bool WantsToMove()
    {
        if (_mobileInput.OrNull()?.inputView is { } touchControls)
            return touchControls.horizontal != 0 || touchControls.vertical != 0;
        var keys = Keys.Instance;
        return KeyboardInput.IsInputEnable() && (keys.forward.IsDown || keys.back.IsDown || keys.left.IsDown || keys.right.IsDown || keys.jump.IsDown);
    }

    /// <summary>Makes the body stand still on the ground, as the start of a pose.</summary>
    internal void ResetPose()
    {
        SetCrouched(false);
        StopMoving();
        (Entity.stateData.isJumping, Entity.stateData.isGrounded) = (false, true);
        controller.horizontalSpeed = 0;
    }

    /// <summary>Unlike <see cref="SetCameraMode"/>, it does not store the view in the settings.</summary>
    internal void SetTemporaryView(PlayerViewState state)
    {
        if (cameraRig.Exists())
            cameras.Activate(state);
    }

    /// <summary>Remembers the player's view and position, and keeps the body from moving and turning until it is restored.</summary>
    readonly struct BodyLock
    {
        readonly LocalPlayer player;
        readonly PlayerViewState _originalViewState;
        readonly Vector2 _originalRotation;
        readonly Vector3 _originalPosition;

        public BodyLock(LocalPlayer player, PlayerViewState view)
        {
            this.player = player;
            (_originalViewState, _originalRotation, _originalPosition) = (player.viewState, new(player._rotationX, player._rotationY), player.Entity.Transform.Position);
            player.SetTemporaryView(view);
            player.ResetPose();
            player.LockPlayerRotation();
            player.LockMovement();
        }

        public void Restore()
        {
            player.UnLockPlayerRotation();
            player.UnLockMovement();
            player.SetTemporaryView(_originalViewState);
            player.ForceRotateReliable(_originalRotation.X, _originalRotation.Y);
            player.PerformTeleport(_originalPosition, _originalRotation);
        }
    }
}
