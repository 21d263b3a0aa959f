namespace Tamberlyn.Game;

public sealed partial class PlayerControllerSAP
{
    /// <summary>One tick of movement.</summary>
    public void Perform()
    {
        if (!Enabled || !IsMineCheck() || playerStateData.IsDead)
            return;
        ChangeStairMoveState();
        TryStandUp();
        ResetShape();
        if (playerStateData is { isAutoJump: true, isCrouched: false })
            TryAutoJump();
        UpdateVerticalVelocity();
        var displacement = TranslateVelocityXZ();
        if (playerMoveState == PlayerMoveState.Stair)
            Climb(ref displacement);
        displacement.Y = velocity.Y;
        BlockFenceJump(ref displacement);

        var position = Transform.Position;
        Sweep(displacement);
        displacement = playerBoxShape.posCenter - new Vector3(0, size.Y / 2, 0) - position;
        if (playerMoveState == PlayerMoveState.Walk && playerStateData.isCrouched)
            StopCrouchMoveFall(position, ref displacement);
        Transform.Position = position + CollideWithVehicles(position, displacement);
        if (playerStateData.isGrounded || playerMoveState == PlayerMoveState.Fly)
            velocity.Y = 0;
        // Landing ends a kick. A player who swims, flies or climbs may never land, and would accelerate without limit.
        if (playerMoveState is PlayerMoveState.Swim or PlayerMoveState.Fly or PlayerMoveState.Stair)
            kickVector = default;
        LimitBounds();
    }

    void UpdateVerticalVelocity()
    {
        velocity.Y += kickVector.Y * deltaPhys;
        kickVector.Y = 0;
        if (playerMoveState == PlayerMoveState.Stair)
            velocity.Y = Math.Clamp(velocity.Y, playerConfigData.stairMinY * deltaPhys, playerConfigData.stairMaxY * deltaPhys);
        else if (playerMoveState == PlayerMoveState.Swim && playerStateData.isSwim)
            ApplyWaterGravity();
        else if (playerMoveState != PlayerMoveState.Fly)
            velocity.Y += playerConfigData.gravity * deltaPhys * deltaPhys;
    }

    /// <summary>Water slows a fast fall and makes an idle player sink slowly.</summary>
    void ApplyWaterGravity()
    {
        var gravityStep = playerConfigData.swimGravity * deltaPhys * deltaPhys;
        var terminalVelocity = -playerConfigData.swimMaxY * deltaPhys;
        velocity.Y = velocity.Y < terminalVelocity ? MathF.Min(velocity.Y - gravityStep, terminalVelocity) : MathF.Max(velocity.Y + gravityStep, terminalVelocity);
    }

    /// <summary>Adds the kick to the velocity and returns the horizontal displacement of this tick, in world space.</summary>
    Vector3 TranslateVelocityXZ()
    {
        velocity += Transform.InverseTransformDirection(kickVector) * deltaPhys;
        var displacement = Transform.TransformDirection(velocity with { Y = 0 });
        displacement *= playerMoveState switch
        {
            PlayerMoveState.Swim => playerConfigData.swimSpeed,
            PlayerMoveState.Fly => playerConfigData.flySpeed,
            PlayerMoveState.Stair => playerConfigData.stairSpeed,
            _ => playerConfigData.walkSpeed,
        };
        if (playerStateData.isAccelerated)
            displacement *= playerConfigData.accelerationSpeedRation;
        if (playerStateData.isCrouched)
            displacement /= playerConfigData.crouchSpeedRation;
        return displacement with { Y = 0 };
    }

    /// <summary>Sweeps the player's box against the blocks and records the collisions.</summary>
    void Sweep(Vector3 displacement)
    {
        playerBoxShape.velocity = displacement;
        cachedColliders.Clear();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(cachedColliders, playerBoxShape, isAddDownCheck: true, isCalcPassable: false, defaultBlock: 7);
        calc.Set(playerBoxShape, cachedColliders, PhysicSap.CalcCollision.Slide);
        calc.GetCompleteCollisionPos();
        isHasHorizontalCollisionBefore = calc.isHitLeft || calc.isHitRight || calc.isHitBack || calc.isHitForward;
        horizontalSpeed = new Vector2(calc.resultVelocity.X, calc.resultVelocity.Z).Length();
        verticalSpeed = calc.resultVelocity.Y;
        if (calc.isHitTop)
            velocity.Y = MathF.Min(velocity.Y, 0);
        if (calc.isHitDown)
            Land();
        else
            playerStateData.isGrounded = false;
    }

    void Land()
    {
        playerStateData.isGrounded = true;
        playerStateData.isJumping = false;
        kickVector = default;
    }

    /// <summary>A vehicle's flat top counts as ground, its slopes push the player away, and its sides block movement.</summary>
    Vector3 CollideWithVehicles(Vector3 position, Vector3 displacement)
    {
        var length = displacement.Length();
        if (vehicleLayerMask == 0 || length < 1e-5f)
            return displacement;
        var count = Physics.CapsuleCast(position + new Vector3(0, 0.3f, 0), position + new Vector3(0, 1.3f, 0), 0.3f, displacement / length, cols, length, vehicleLayerMask);
        if (count == 0)
            return displacement;
        var push = Vector3.Zero;
        foreach (var hit in cols.AsSpan(0, count))
            push += hit.Normal;
        var slope = MathF.Acos(Math.Clamp(push.Y / MathF.Max(push.Length(), 1e-15f), -1, 1)) * Angles.ToDegrees;
        if (slope >= 85)
            return default;
        if (slope >= 10)
            return push * deltaPhys;
        Land();
        return displacement with { Y = 0 };
    }
}
